using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>All that a player can buy with money just now, from every feature that sells; and what money is worth.</summary>
public static class Catalogue
{
    /// <summary>The client ends an offer five minutes early, and asks again when one ends.</summary>
    public const long LeastTimeLeft = Millis.ClientBuffer + Millis.Second;

    public static void Offer(Rulebook rules)
    {
        rules.Get("shop/items", 7, turn => new IapConfigV7Dto { IapProducts = Describe(turn), ShopCoupon = Coupons.Describe(turn) });
        rules.OnInit += (turn, init) => init.Config.IapProducts = Describe(turn);
    }

    public static IEnumerable<Product> Of(Turn turn) => turn.Rules.Sellers
        .SelectMany(seller => seller.Value.Products(turn).Select(product => product with { Kind = seller.Key }))
        .Where(product => product.EndsAt == 0 || product.EndsAt > turn.Now);

    public static List<IapProductDto> Describe(Turn turn) =>
    [
        .. Of(turn).Where(product => product.EndsAt == 0 || product.EndsAt >= turn.Now + LeastTimeLeft)
            .Select(product => Describe(turn, product)),
    ];

    /// <summary>
    /// What the shop's plain rows give for that money: more for each dollar the higher the price, and more on every level.
    /// Five dollars buy about a third of what a free player spins on a busy day.
    /// </summary>
    public static double SpinsFor(Turn turn, double price) => 42 * Math.Pow(price, 1.16) * (1 + 0.02 * (turn.Level - 1));

    /// <summary>"Times" is how much better than the shop's row an offer is, or its share of a mixed pack.</summary>
    public static RewardDataObject EnergyFor(Turn turn, double price, double times = 1) =>
        new("energy", Rounded(SpinsFor(turn, price) * times));

    /// <summary>A spin brings more than its coins, so coins come cheaper.</summary>
    public static RewardDataObject CoinsFor(Turn turn, double price, double times = 1) =>
        Prizes.Coins(turn, SpinsFor(turn, price) * 1.5 * times);

    /// <summary>As amounts are written on a price list: in fives, and with two digits at most.</summary>
    public static long Rounded(double amount)
    {
        long unit = amount < 100 ? 5 : (long)Math.Pow(10, Math.Floor(Math.Log10(amount)) - 1);
        return Math.Max(1, (long)Math.Round(amount / unit)) * unit;
    }

    private static IapProductDto Describe(Turn turn, Product product) => new()
    {
        Id = product.Id,
        PlacementId = product.Placement,
        Type = product.Kind,
        ProductIdGoogle = StoreTiers.IdOf(product.Price),
        ProductIdApple = StoreTiers.IdOf(product.Price),
        Price = product.Price,
        Order = product.Order,
        IsLimited = product.Limit > 0,
        Limit = product.Limit,
        Purchased = Purchases.TimesBought(turn, product),
        EndTime = product.EndsAt,
        Content = product.Content,
        ExtraContent = product.Extra,
        CouponContent = product.WithCoupon,
        FirstPurchaseOffer = product.FirstPurchaseBonus,
        OfferId = product.OfferId,
        // An absent bonus would leave the one before it showing.
        Offer = product.Bonus ?? new(),
        CustomOffer = product.Choices == null ? null : new(product.Choices.ConvertAll(cell => new CellDto(cell))),
    };
}
