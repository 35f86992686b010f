using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.World;

/// <summary>What building costs. Prices are counted in spins, so that they grow with the coins that a spin wins.</summary>
public static class RestaurantPrices
{
    public const int SpinsOnLevel10 = 1100;

    /// <summary>Which part of an item's whole price each of its five stars costs.</summary>
    private static readonly double[] StarShares = [0.10, 0.14, 0.19, 0.25, 0.32];

    /// <summary>
    /// How many spins pay for the restaurant of this level. The first three take half an hour. With all events and gifts, a player who pays
    /// nothing wins the coins of 2,000 spins a day. He is on level 10 after five days, and then gains one or two a day.
    /// </summary>
    public static int SpinsFor(int level) => level switch
    {
        < 4 => 20 + 10 * level * level,
        < 9 => 160 + 225 * (level - 4),
        _ => SpinsOnLevel10 + 40 * (Math.Min(level, 60) - 10),
    };

    /// <summary>
    /// Returns the prices of a restaurant. On the arena, a player builds several restaurants in a season. From the fifth on, the stars of
    /// each one cost a quarter more than those of the one before, but repairs cost the same.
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

    /// <summary>Returns the price of the next star or repair of an item with that value. Null if there is none.</summary>
    public static long? OfNextStep(this StructurePrices prices, string item, int value)
    {
        var cost = item switch { "building" => prices.Building, "farm" => prices.Farm, "vehicle" => prices.Vehicle, _ => prices.Statue };
        return cost.TryGetValue(value == 0 ? "0" : $"{value / 10}2{value % 10}", out long price) ? price : null;
    }

    /// <summary>Returns the price of each star and repair. A repair costs half of the lost star, and a crater three quarters.</summary>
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
