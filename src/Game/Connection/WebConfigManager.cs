using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// Fetches all that the server sets for this player and hands each section to the feature it belongs to, in one fixed order.
public sealed class WebConfigManager : HttpClientBase
{
    private const string InitApiPath = "init";
    private const int InitApiVersion = 5;

    public PlayerStateHandler PlayerStateHandler = null!;
    public RemoteConfigReader RemoteConfigReader = null!;
    public LongVariable ServerTime = null!;
    public IntVariable BetMultiplier = null!;
    public KitchenConfig KitchenConfig = null!;
    public ChefSkinConfig ChefSkinConfig = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public GameEvent ResponseInitialConfig = null!;

    protected override void Start() => RequestInitialConfig();

    public void RequestInitialConfig() => SendGetRequest(InitApiPath, InitApiVersion, isSequential: true,
        reply => TakeEssential<InitV5Dto>(reply, Apply));

    /// The order counts: whatever has an end time needs the clock, and the player's state comes when all is set that it is shown with.
    private void Apply(InitV5Dto init)
    {
        if (init.State.ServerTime != 0) ServerTime.Value = init.State.ServerTime;
        if (init.Config.RemoteConfig != null) RemoteConfigReader.Apply(init.Config.RemoteConfig);
        BetMultiplier.Value = init.State.BetMultiplier?.LastBetMultiplier ?? 1;
        KitchenConfig.SetPrices(init.Config.Restaurant);
        if (init is { Config.Chef: { } chefs, Player.Chef: { } playerChefs })
        {
            ChefSkinConfig.ParseChefConfig(chefs);
            ChefSkinPlayer.ParseChefPlayer(playerChefs);
        }
        PlayerEnergyConfig.Set(init.Player.Energy);
        PlayerShieldConfig.Set(init.Player.Shield);
        PlayerStateHandler.Apply(init.State);
        ResponseInitialConfig.Raise();
    }
}
