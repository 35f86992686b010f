using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>The merchant, who sells two things for diamonds. He comes about once a week, together with the shop's free pack.</summary>
public static class Merchant
{
    public const string RewardName = "merchant";
    public const int FromLevel = 5;

    /// <summary>The first day on which the merchant comes. By then, a player can have saved some diamonds.</summary>
    private const int FirstDay = 3;

    /// <summary>The merchant's usual price in diamonds. A player with more diamonds pays more and gets more, one with fewer less.</summary>
    public const int UsualPrice = 8;
    private const int ChestPrice = 15;

    /// <summary>The lowest price of the merchant's usual goods. The free pack that brings him contains as many diamonds.</summary>
    private const int LeastPrice = FreePacks.Diamonds;

    public static void Register(Rulebook rules)
    {
        rules.Post<MerchantPurchaseBody>("merchant/{offerId}/pay", 1, Pay);
        // The reward itself adds nothing. The merchant's offers are part of the reply when it is collected.
        rules.Reward(RewardName, static (_, _, _) => { });
        rules.OnInit += (turn, init) => init.Player.MerchantOffers = turn.Player.Shop.MerchantOffers.ConvertAll(offer => offer.Id);
        rules.OnCollected += (turn, bundle, result) =>
        {
            if (bundle.ContainsReward(RewardName)) result.Merchants = Unpack(turn);
        };
    }

    public static bool ComesOn(Turn turn, int day) =>
        turn.Level >= FromLevel && day >= Math.Max(FirstDay, turn.Player.Shop.NextMerchantDay);

    public static void Call(Turn turn) => turn.Player.Shop.NextMerchantDay = turn.Today + turn.Chance.Next(6, 9);

    private static List<MerchantDto> Unpack(Turn turn)
    {
        int price = PriceFor(turn.Player.Wallet.Diamond);
        double share = (double)price / UsualPrice;
        var goods = turn.Chance.Next(2) == 0 ? Catalogue.EnergyFor(turn, 0.99, share) : Catalogue.CoinsFor(turn, 0.99, share);
        List<MerchantDto> offers = [Ware(price, goods), Ware(ChestPrice, new("chest", turn.Chance.Next(ChestTypes.Sapphire, ChestTypes.Onyx + 1)))];
        // He may come several times at once, if several rewards are collected together. Only the last offers are kept.
        turn.Player.Shop.MerchantOffers = [.. turn.Player.Shop.MerchantOffers.TakeLast(6), .. offers];
        return offers;

        static MerchantDto Ware(int diamonds, RewardDataObject reward) =>
            new() { Id = Guid.NewGuid().ToString("N"), Price = new("diamond", diamonds), Reward = reward };
    }

    /// <summary>
    /// Returns the price of the merchant's usual goods: all the player's diamonds, but without those for the chest if he can pay for both.
    /// </summary>
    private static int PriceFor(int diamonds) =>
        Math.Max(LeastPrice, diamonds >= UsualPrice + ChestPrice ? diamonds - ChestPrice : diamonds);

    private static PurchaseMerchantResponseDto Pay(Turn turn, string offerId, MerchantPurchaseBody body)
    {
        var (offers, wallet) = (turn.Player.Shop.MerchantOffers, turn.Player.Wallet);
        var offer = offers.Find(candidate => candidate.Id == offerId && candidate.Id == body.MerchantId);
        if (offer == null || !(wallet.Diamond >= offer.Price.Value)) return new(false, States.Of(turn));
        offers.Remove(offer);
        wallet.Diamond -= (int)offer.Price.Value;
        turn.Count(PlayerAction.SpendDiamond, offer.Price.Value);
        PendingRewards.Grant(turn, Trigger.Merchant, offer.Reward);
        return new(true, States.Of(turn));
    }
}
