namespace Bistro.GameServer.Shop;

/// <summary>
/// The two bonuses on energy, coins and diamonds in the shop: that of a coupon, and half as much again for the player's first order. They
/// can also make the packs larger that the game offers when the player lacks something. Buying such a pack uses up the bonuses.
/// </summary>
public static class RowBonuses
{
    private const int FirstOrderPercent = 50;

    public static bool IsFirstOrder(Turn turn) => turn.Player.Shop is { RowPurchases: 0, HasBoughtPack: false } && !AreHeld(turn);

    public static long OfFirstOrder(long goods) => goods * FirstOrderPercent / 100;

    /// <summary>Returns the factor by which coupon and first order now raise the energy, coins or diamonds that the player buys.</summary>
    public static double Factor(Turn turn) => 1 + (Coupons.Percent(turn) + (IsFirstOrder(turn) ? FirstOrderPercent : 0)) / 100.0;

    /// <summary>Whether an unfinished order already contains the shop's bonuses. Then no other product gets them.</summary>
    public static bool AreHeld(Turn turn) => turn.Shared.Find<StoreAccount>(turn.Player.Id) is { } account
        && account.Orders.Exists(order => order.Offers.Exists(product => product.HoldsBonuses));
}
