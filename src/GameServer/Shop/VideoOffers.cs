using Bistro.GameServer.Platform;
using Bistro.GameServer.Rewards;
using Bistro.Wire;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.GameServer.Shop;

/// What the shop gives for an ad: the video pack, and the first row of its coins.
public static class VideoOffers
{
    public static void Offer(Rulebook rules)
    {
        rules.Ad(AdPlacements.VideoPack, new AdOffer
        {
            Describe = (_, config) => config.VideoPackConfig.Rewards = Pack(),
            Pay = (turn, _) => Grant(turn, Trigger.RewardedAdVideoPack, Pack()),
        });
        rules.Ad(AdPlacements.CoinShop, new AdOffer
        {
            Describe = (turn, config) => config.CoinShopPlacementConfig.Rewards = Coins(turn),
            Pay = (turn, _) => Grant(turn, Trigger.WatchAdCoinShop1, Coins(turn)),
        });
    }

    private static List<RewardDataObject> Pack() => [new("energy", 10)];

    private static List<RewardDataObject> Coins(Turn turn) => [Prizes.Coins(turn, spins: 10)];

    private static AdWatchResponse Grant(Turn turn, Trigger trigger, List<RewardDataObject> rewards)
    {
        PendingRewards.Grant(turn, trigger, rewards);
        return new();
    }
}
