using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Shop;

public sealed class WebPiggyBankManager : HttpClientBase
{
    public PiggyBankConfig PiggyBankConfig = null!;
    public GameEvent RequestConfigShopPrices = null!;

    /// <summary>Asks for the piggy bank, and also for the catalogue, which has the price of a new one.</summary>
    [Hears("RequestPiggyBankConfig")]
    public void RequestPiggyBankConfig()
    {
        RequestConfigShopPrices.Raise();
        SendGetRequest("piggy-bank/get", 1, isSequential: true, ResponseHandlerPiggyBankConfig);
    }

    private void ResponseHandlerPiggyBankConfig(ServerReply reply) =>
        PiggyBankConfig.ParsePlayerPiggyBankConfig(reply.Read<PiggyBankDto>());
}
