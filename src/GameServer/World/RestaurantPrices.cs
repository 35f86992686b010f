using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.World;

/// <summary>What building costs. Prices are reckoned in the spins that pay for them, so they grow with the coins.</summary>
public static class RestaurantPrices
{
    public const int SpinsOnLevel10 = 1100;

    /// <summary>An item's five stars, as shares of its whole price.</summary>
    private static readonly double[] StarShares = [0.10, 0.14, 0.19, 0.25, 0.32];

    /// <summary>
    /// The first three fill the first half hour. With all that events and gifts add, a free player then wins some 2,000 spins' coins a day:
    /// he is on level 10 after five days, and from there on gains one or two a day. From level 60 on each takes him as long as the last.
    /// </summary>
    public static int SpinsFor(int level) => level switch
    {
        < 4 => 20 + 10 * level * level,
        < 9 => 160 + 225 * (level - 4),
        _ => SpinsOnLevel10 + 40 * (Math.Min(level, 60) - 10),
    };

    /// <summary>
    /// On the arena each restaurant after a season's fourth costs a quarter more than the last: a player who pays has coins for many,
    /// and one who doesn't builds no more than six. Repairs never cost more than in the first.
    /// </summary>
    public static StructurePrices Of(int level, int discount = 0, int builtInSeason = 0)
    {
        double spins = SpinsFor(level) * (100 - discount) / 100.0, growth = Math.Pow(1.25, Math.Max(0, builtInSeason - 3));
        return new()
        {
            Building = Cost(level, spins * 0.33, growth), Vehicle = Cost(level, spins * 0.27, growth),
            Farm = Cost(level, spins * 0.22, growth), Statue = Cost(level, spins * 0.18, growth),
        };
    }

    /// <summary>The price of the next step on an item of that value. Null when there is none.</summary>
    public static long? OfNextStep(this StructurePrices prices, string item, int value)
    {
        var cost = item switch { "building" => prices.Building, "farm" => prices.Farm, "vehicle" => prices.Vehicle, _ => prices.Statue };
        return cost.TryGetValue(value == 0 ? "0" : $"{value / 10}2{value % 10}", out long price) ? price : null;
    }

    /// <summary>A repair costs half of the star that it brings back, filling a crater three quarters.</summary>
    private static StructureCost Cost(int level, double spins, double growth)
    {
        var cost = new StructureCost { ["0"] = Price(star: 1, growth), ["120"] = Price(star: 1, 0.75) };
        for (int star = 1; star <= StarShares.Length; star++)
        {
            cost[$"{star}21"] = Price(star, 0.5);
            if (star < StarShares.Length) cost[$"{star}22"] = Price(star + 1, growth);
        }
        return cost;

        long Price(int star, double share) => Prizes.Coins(level, spins * StarShares[star - 1] * share).Value;
    }
}
