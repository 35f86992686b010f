using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>After some purchases, the player can pay the same price again for a turn of a wheel that multiplies the goods.</summary>
public static class LuckySpins
{
    private const string Placement = "LuckySpin";

    /// <summary>The factors on the slices of the wheel. There is no 6, as it would look like a 9 upside down.</summary>
    private static readonly int[] Wheel = [10, 2, 3, 2, 5, 2, 5, 2, 3, 2, 5, 3];

    /// <summary>Describes the wheel. The game needs it again with the result, in case it was restarted since the order.</summary>
    public static LuckySpinDto Described => new(Placement, [.. Wheel]);

    public static void Register(Rulebook rules) =>
        rules.Sell("lucky_spin", turn => turn.Player.Shop.LuckySpin is { } spin ? [spin] : [], Spin);

    /// <summary>Offers a turn of the lucky wheel after the player's first purchase, and after every third.</summary>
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
