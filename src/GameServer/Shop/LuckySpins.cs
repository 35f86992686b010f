using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>
/// After some purchases the same money buys a turn of a wheel that multiplies the same goods. Every slice is as likely as it looks.
/// </summary>
public static class LuckySpins
{
    private const string Placement = "LuckySpin";

    /// <summary>Without a 6, which reads as a 9 upside down.</summary>
    private static readonly int[] Wheel = [10, 2, 3, 2, 5, 2, 5, 2, 3, 2, 5, 3];

    /// <summary>Who is told how a turn ended may have forgotten the wheel since he ordered it.</summary>
    public static LuckySpinDto Described => new(Placement, [.. Wheel]);

    public static void Register(Rulebook rules) =>
        rules.Sell("lucky_spin", turn => turn.Player.Shop.LuckySpin is { } spin ? [spin] : [], Spin);

    /// <summary>The first purchase brings one, and every third.</summary>
    public static void AfterPurchase(Turn turn, Sale sale, int purchases)
    {
        if (purchases != 1 && purchases % 3 != 0) return;
        turn.Player.Shop.LuckySpin = new($"{Placement}{purchases}", Placement, sale.Product.Price)
        {
            Content = sale.Product.Content, Limit = 1, EndsAt = turn.Now + Millis.Hour,
        };
        sale.LuckySpin = Described;
    }

    private static bool Spin(Turn turn, Sale sale)
    {
        int slice = turn.Chance.Next(Wheel.Length);
        sale.LuckySpinResult = new(slice, Wheel[slice]);
        sale.Rewards.Clear();
        sale.Rewards.AddRange(sale.Product.Content.Select(goods => new RewardDataObject(goods.Name!, goods.Value * Wheel[slice])));
        if (turn.Player.Shop.LuckySpin?.Id == sale.Product.Id) turn.Player.Shop.LuckySpin = null;
        return Purchases.GrantRewards(turn, sale);
    }
}
