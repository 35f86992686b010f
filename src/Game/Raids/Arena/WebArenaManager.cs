using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>Sends the arena's requests: for the season, the pick of a restaurant, its buildings and the final result.</summary>
public sealed class WebArenaManager : HttpClientBase
{
    private const string PickedInKey = "OldArenaId.Value";

    public PlayerStateHandler PlayerStateHandler = null!;
    public ArenaConfig ArenaConfig = null!;
    public ArenaFloatingIconConfig ArenaFloatingIconConfig = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public KitchenConfig KitchenConfig = null!;
    public RestaurantAnalytics RestaurantAnalytics = null!;
    public StringVariable OldArenaId = null!;
    public IntVariable SelectedMapIndexToOpen = null!, MetaIndexToUpgrade = null!, PlayerLastArenaResult = null!;
    public GameEvent ResponseGrandChefArena = null!, ResponseGrandChefArenaPick = null!, ResponseGrandChefArenaPlayerOldResult = null!;
    public GameEvent ResponseRestaurantBuild = null!, BuildActionAchievementTrack = null!;
    public GameEvent RequestKitchenConfig = null!, RequestWildPayTableConfig = null!;

    [Hears("RequestGrandChefArena")]
    public void RequestArenaGet() => SendGetRequest("arena/get", 2, isSequential: true, Locked<ArenaGetV2Dto>(arena =>
    {
        (ArenaConfig.IsActive, ArenaFloatingIconConfig.FloatingIconOrder) = (arena.IsActive, arena.FloatingIconOrder);
        ArenaConfig.ParseArenaRewards(arena.ArenaRewards);
        PlayerStateHandler.ArenaStateHandler.ParseArenaConfig(arena);
    }, ResponseGrandChefArena));

    /// <summary>Stores the id of the arena season on this device. The player's final rank is later requested with this id.</summary>
    [Hears("ResponseInitialConfig")]
    public void RememberSeason()
    {
        if (FeatureUnlockController.IsOnArena()) Game.Preferences.Set(PickedInKey, OldArenaId.Value);
    }

    [Hears("RequestArenaPick")]
    public void RequestArenaPick()
    {
        Game.Preferences.Set(PickedInKey, OldArenaId.Value);
        Game.Preferences.Save();
        SendPostRequest("arena/pick", 3, WireJson.Write(new ArenaPickRequest(SelectedMapIndexToOpen.Value)), isSequential: true,
            Locked<PickArenaResultV4Dto>(TakePick, ResponseGrandChefArenaPick));
    }

    [Hears("RequestMetaUpgrade")]
    public void RequestArenaBuild()
    {
        if (!FeatureUnlockController.IsOnArena()) return;
        string body = WireJson.Write(new RestaurantBuildV2Request { Structure = MetaData.KitchenItems[MetaIndexToUpgrade.Value] });
        SendPostRequest("arena/build", 3, body, isSequential: true, Locked<RestaurantBuildV2Response>(TakeBuild, ResponseRestaurantBuild));
    }

    /// <summary>Requests the player's final rank in the arena. If no season is stored on this device, the prize has no rank.</summary>
    [Hears("RequestGrandChefArenaPlayerOldResult")]
    public void RequestArenaPlayerOldResult()
    {
        if (!int.TryParse(Game.Preferences.Get(PickedInKey, ""), out int arenaId))
        {
            ResponseGrandChefArenaPlayerOldResult.Raise();
            return;
        }
        SendGetRequest($"arena/{arenaId}/result", 1, isSequential: true,
            ThenRaise<ArenaResult>(result => PlayerLastArenaResult.Value =
                result.Player?.Rank ?? 0, ResponseGrandChefArenaPlayerOldResult));
    }

    private void TakePick(PickArenaResultV4Dto reply)
    {
        if (!reply.IsSuccess) return;
        RestaurantAnalytics.LevelUp();
        PlayerStateHandler.Apply(reply.State);
        RememberSeason();
        if (reply.Prices != null) KitchenConfig.SetPrices(new() { Prices = reply.Prices, IsLastLevel = true });
        // The reply's prices leave out discounts, so the full price list is requested as well.
        RequestKitchenConfig.Raise();
        RequestWildPayTableConfig.Raise();
    }

    private void TakeBuild(RestaurantBuildV2Response reply)
    {
        bool isRepair = PlayerMetaData.IsItemConditionDamaged(MetaIndexToUpgrade.Value);
        PlayerStateHandler.Apply(reply.State);
        if (!reply.IsSuccess) return;
        BuildActionAchievementTrack.Raise();
        RestaurantAnalytics.Build(reply.Structure ?? "", isOnArena: true, isRepair);
    }

    private Action<ServerReply> Locked<T>(Action<T> take, GameEvent response) =>
        LockUntilTaken(LockTypes.WebRequestUpgrade, take, response);
}
