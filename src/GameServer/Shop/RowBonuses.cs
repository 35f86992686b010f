namespace Bistro.GameServer.Shop;

/// <summary>
/// What the shop's rows hold beyond their plain goods: the share of a coupon, and half as much again in the player's first order.
/// A pack for what he lacks holds no less, and uses both up as a row does.
/// </summary>
public static class RowBonuses
{
    private const int FirstOrderPercent = 50;

    public static bool IsFirstOrder(Turn turn) => turn.Player.Shop is { RowPurchases: 0, HasBoughtPack: false };

    public static long OfFirstOrder(long goods) => goods * FirstOrderPercent / 100;

    /// <summary>By how much both raise a row for this player now.</summary>
    public static double Factor(Turn turn) => 1 + (Coupons.Percent(turn) + (IsFirstOrder(turn) ? FirstOrderPercent : 0)) / 100.0;

    /// <summary>Of orders that were open together, only the first that is paid has them.</summary>
    public static Product LeftOf(Turn turn, Product product, long orderedAt)
    {
        if (!IsFirstOrder(turn)) product = product with { FirstPurchaseBonus = null };
        return turn.Player.Shop.BonusesUsedAt < orderedAt ? product : product with
        {
            Content = product.WithoutBonuses ?? product.Content, WithoutBonuses = null, WithCoupon = null, FirstPurchaseBonus = null,
        };
    }

    /// <summary>Does nothing for an order that held none.</summary>
    public static void Use(Turn turn, Sale sale)
    {
        if (sale.Product is { WithoutBonuses: null, WithCoupon: null, FirstPurchaseBonus: null }) return;
        Coupons.Use(turn, sale.OrderedAt);
        turn.Player.Shop.BonusesUsedAt = turn.Now;
    }
}
