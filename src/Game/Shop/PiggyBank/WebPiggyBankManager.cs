using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Shop;

public sealed class WebPiggyBankManager : HttpClientBase
{
    public PiggyBankConfig PiggyBankConfig = null!;
    public GameEvent RequestConfigShopPrices = null!;

    /// <summary>The catalogue comes first: a new piggy finds its price there.</summary>
    [Hears("RequestPiggyBankConfig"), Hears("DayEnded"), Hears("StartLevelUpPendingRewardsQueue")]
    public void RequestPiggyBankConfig()
    {
        RequestConfigShopPrices.Raise();
        SendGetRequest("piggy-bank/get", 1, isSequential: true, ResponseHandlerPiggyBankConfig);
    }

    private void ResponseHandlerPiggyBankConfig(ServerReply reply) =>
        PiggyBankConfig.ParsePlayerPiggyBankConfig(reply.Read<PiggyBankDto>());
}
