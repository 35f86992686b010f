namespace Bistro.GameServer.Shop;

/// <summary>
/// What the shop's rows hold beyond their plain goods: the share of a coupon, and half as much again in the player's first order.
/// A pack for what he lacks holds no less, and uses both up as a row does.
/// </summary>
public static class RowBonuses
{
    private const int FirstOrderPercent = 50;

    public static bool IsFirstOrder(Turn turn) => turn.Player.Shop is { RowPurchases: 0, HasBoughtPack: false } && !AreHeld(turn);

    public static long OfFirstOrder(long goods) => goods * FirstOrderPercent / 100;

    /// <summary>By how much both raise a row for this player now.</summary>
    public static double Factor(Turn turn) => 1 + (Coupons.Percent(turn) + (IsFirstOrder(turn) ? FirstOrderPercent : 0)) / 100.0;

    /// <summary>An order that waits for its money keeps them, so that each brings what it has promised, and only one brings more.</summary>
    public static bool AreHeld(Turn turn) => turn.Shared.Find<StoreAccount>(turn.Player.Id) is { } account
        && account.Orders.Exists(order => order.Offers.Exists(product => product.HoldsBonuses));
}
