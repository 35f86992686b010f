using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>Asks the server again what it sells: when an offer has ended, or the player's energy is gone.</summary>
public sealed class WebShopConfigManager : HttpClientBase
{
    private const string ApiPath = "shop/items";
    private const int ApiVersion = 7;

    public ShopConfigReader ShopConfigReader = null!;
    public RemoteConfigReader RemoteConfigReader = null!;
    public GameEvent ResponseShopConfigOutOfEnergy = null!;
    public IntVariable PlayerEnergy = null!;

    private long lastAskedInFrame = -1;

    /// <summary>Offers that end together ask once.</summary>
    [Hears("RequestConfigShopPrices")]
    public void RequestShopPricesConfig()
    {
        if (lastAskedInFrame == Game.Time.FrameCount) return;
        lastAskedInFrame = Game.Time.FrameCount;
        SendGetRequest(ApiPath, ApiVersion, isSequential: true, ResponseShopPricesConfig);
    }

    /// <summary>Who can still spin with a lower bet is told so, and is offered nothing.</summary>
    [Hears("OutOfEnergy")]
    public void RequestShopPricesConfigOutOfEnergy()
    {
        if (PlayerEnergy.Value > 0) return;
        SendGetRequest($"{ApiPath}?isFromOutOfEnergy", ApiVersion, isSequential: true,
            LockUntilReply<IapConfigV7Dto>(LockTypes.WebRequest, config =>
            {
                ShopConfigReader.ParseShopConfig(config.IapProducts);
                ShopConfigReader.CheckAndParseCouponConfig(config.ShopCoupon);
                RemoteConfigReader.SetOutOfEnergyQueue(config.QueueOutOfEnergy);
            }, ResponseShopConfigOutOfEnergy));
    }

    private void ResponseShopPricesConfig(ServerReply reply)
    {
        var config = reply.Read<IapConfigV7Dto>();
        ShopConfigReader.CheckAndParseShopConfig(config.IapProducts);
        ShopConfigReader.CheckAndParseCouponConfig(config.ShopCoupon);
    }
}
