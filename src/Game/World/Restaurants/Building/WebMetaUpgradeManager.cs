using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>Asks the server to build, to move on to the next restaurant, and for the prices. The arena has its own manager.</summary>
public sealed class WebMetaUpgradeManager : HttpClientBase
{
    private const string PricesApiPath = "kitchen/prices";
    private const int ApiVersion = 2;

    public PlayerStateHandler PlayerStateHandler = null!;
    public IntVariable MetaIndexToUpgrade = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public KitchenConfig KitchenConfig = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public RestaurantAnalytics RestaurantAnalytics = null!;
    public GameEvent ResponseRestaurantBuild = null!, ResponseRestaurantLevelUp = null!, ResponseRestaurantPrices = null!;
    public GameEvent ResponseConfigKitchenEvent = null!, ResponseRestaurantConfig = null!, BuildActionAchievementTrack = null!;
    public GameEvent RequestAdConfig = null!;

    [Hears("RequestMetaUpgrade")]
    public void RequestRestaurantBuild()
    {
        if (FeatureUnlockController.IsOnArena()) return;
        string body = WireJson.Write(new RestaurantBuildV2Request { Structure = MetaData.KitchenItems[MetaIndexToUpgrade.Value] });
        SendPostRequest("restaurant/build", ApiVersion, body, isSequential: true,
            LockUntilTaken(LockTypes.WebRequestUpgrade, RestaurantBuildResponseHandler, ResponseRestaurantBuild));
    }

    [Hears("RequestRestaurantLevelUp")]
    public void RequestRestaurantLevelUp()
    {
        if (FeatureUnlockController.IsOnArena()) return;
        SendGetRequest("restaurant/level-up", ApiVersion, isSequential: true,
            LockUntilTaken(LockTypes.WebRequestUpgrade, RestaurantLevelUpResponseHandler, ResponseRestaurantLevelUp));
    }

    [Hears("RequestRestaurantPrices"), Hears("ResponseRestaurantLevelUp")]
    public void RequestRestaurantPrices() => SendGetRequest(PricesApiPath, ApiVersion, isSequential: true,
        LockUntilTaken<PlayerRestaurantPrices>(LockTypes.WebRequest, KitchenConfig.SetPrices, ResponseRestaurantPrices));

    /// <summary>Asks the server for the prices of building, without locking the screen, when a discount begins or ends.</summary>
    [Hears("RequestKitchenConfig")]
    public void RequestKitchenConfig() =>
        SendGetRequest(PricesApiPath, ApiVersion, isSequential: true, reply => ParseKitchenConfig(reply.Read<PlayerRestaurantPrices>()));

    /// <summary>
    /// Asks the server for the prices of building when the player has won a discount. This locks the screen for a moment.
    /// </summary>
    [Hears("RequestRestaurantConfig")]
    public void RequestRestaurantConfig() => SendGetRequest(PricesApiPath, ApiVersion, isSequential: true,
        LockUntilTaken<PlayerRestaurantPrices>(LockTypes.WebRequest, ParseKitchenConfig, ResponseRestaurantConfig));

    public void ParseKitchenConfig(PlayerRestaurantPrices prices)
    {
        KitchenConfig.SetPrices(prices);
        ResponseConfigKitchenEvent.Raise();
    }

    private void RestaurantBuildResponseHandler(ServerReply reply)
    {
        var response = reply.Read<RestaurantBuildV2Response>();
        bool isRepair = PlayerMetaData.IsItemConditionDamaged(MetaIndexToUpgrade.Value);
        PlayerStateHandler.Apply(response.State);
        if (!response.IsSuccess) return;
        RestaurantAnalytics.Build(response.Structure ?? "", isOnArena: false, isRepair);
        BuildActionAchievementTrack.Raise();
        // The offer to repair an item for an ad moves on to the next damaged item.
        if (isRepair) RequestAdConfig.Raise();
    }

    private void RestaurantLevelUpResponseHandler(ServerReply reply)
    {
        var response = reply.Read<RestaurantLevelUpV2Response>();
        if (response.IsSuccess)
        {
            RestaurantAnalytics.LevelUp();
            PlayerEnergyConfig.Set(response.Energy);
            PlayerShieldConfig.Set(response.Shield);
        }
        PlayerStateHandler.Apply(response.State, keepRestaurantIsLevelCompletedStatus: true);
    }
}
