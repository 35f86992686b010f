/*
 * Offers two rewarded ads through the rulebook: one callback writes the rewards into the config,
 * the other grants them once the offer pays out. Both callbacks of an offer call the same list
 * method, so the shown and the paid rewards stay equal.
 */
using Bistro.GameServer.Platform;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>Gives rewards for ads that the player watches in the shop: a pack of energy, and a chest.</summary>
public static class VideoOffers
{
    public static void Register(Rulebook rules)
    {
        rules.Ad(AdPlacements.VideoPack, new AdOffer
        {
            IsOnOffer = turn => turn.HasOpened(OpensAt.VideoPack),
            Describe = (_, config) => (config.VideoPackConfig.Rewards, config.VideoPackConfig.Order) = (Pack(), Ui.IconOrders.VideoPack),
            Pay = (turn, _) => Grant(turn, Trigger.RewardedAdVideoPack, Pack()),
        });
        // Unlike the video pack, this offer sets no IsOnOffer condition of its own.
        rules.Ad(AdPlacements.CoinShop, new AdOffer
        {
            Describe = (_, config) => config.CoinShopPlacementConfig.Rewards = Chest(),
            Pay = (turn, _) => Grant(turn, Trigger.WatchAdCoinShop1, Chest()),
        });
    }

    /// <summary>
    /// Builds a new list on each call, so the config and the grant don't share one.
    /// </summary>
    private static List<RewardDataObject> Pack() => [new("energy", 10)];

    private static List<RewardDataObject> Chest() => [new("chest", ChestTypes.Common)];

    private static AdWatchResponse Grant(Turn turn, Trigger trigger, List<RewardDataObject> rewards)
    {
        PendingRewards.Grant(turn, trigger, rewards);
        return new();
    }
}
