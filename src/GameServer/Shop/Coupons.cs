using Bistro.GameServer.Calendar;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>The coupons of the shop, which run on two days a week. One purchase of energy, coins or diamonds then brings more.</summary>
public static class Coupons
{
    private static readonly int[] Percents = [30, 50, 40];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.Coupon);
        rules.OnInit += (turn, init) => init.Config.ShopCoupon = Describe(turn);
    }

    /// <summary>Returns by how many percent the current coupon raises what the player buys in the shop, or 0 without a coupon.</summary>
    public static int Percent(Turn turn) => OnOffer(turn)?.InTurn(Percents) ?? 0;

    /// <summary>Uses up the coupon that ran when the player made his order. A newer coupon stays.</summary>
    public static void Use(Turn turn, long orderedAt)
    {
        if (Unused(turn) is { } coupon && coupon.StartsAt <= orderedAt) turn.Player.Shop.UsedCoupon = coupon.Id;
    }

    public static ShopCouponDto? Describe(Turn turn) => OnOffer(turn) is not { } coupon ? null : new()
    {
        IsAvailable = true, LiveEventId = coupon.Id, EventEndsAt = coupon.EndsAt, CouponId = coupon.Round, Percent = Percent(turn),
        Limit = 1,
    };

    private static ScheduledEvent? OnOffer(Turn turn) => RowBonuses.AreHeld(turn) ? null : Unused(turn);

    private static ScheduledEvent? Unused(Turn turn) =>
        turn.Running(EventKind.Coupon) is { } coupon && coupon.Id != turn.Player.Shop.UsedCoupon ? coupon : null;
}
