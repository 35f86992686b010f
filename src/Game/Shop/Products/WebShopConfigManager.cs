using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>Asks the server for its catalogue again, when an offer has ended or the player has no energy left.</summary>
public sealed class WebShopConfigManager : HttpClientBase
{
    private const string ApiPath = "shop/items";
    private const int ApiVersion = 7;

    public ShopConfigReader ShopConfigReader = null!;
    public RemoteConfigReader RemoteConfigReader = null!;
    public GameEvent ResponseShopConfigOutOfEnergy = null!;
    public IntVariable PlayerEnergy = null!;

    private long lastAskedInFrame = -1;

    /// <summary>Asks for the catalogue. If several offers end in the same frame, this happens only once.</summary>
    [Hears("RequestConfigShopPrices")]
    public void RequestShopPricesConfig()
    {
        if (lastAskedInFrame == Game.Time.FrameCount) return;
        lastAskedInFrame = Game.Time.FrameCount;
        SendGetRequest(ApiPath, ApiVersion, isSequential: true, ResponseShopPricesConfig);
    }

    /// <summary>Asks for the catalogue when the player has no energy left. If a lower bet is still possible, nothing is offered.</summary>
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
