using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>This part calculates what a price is worth in goods. All offers get their amounts from it.</summary>
public static partial class Catalogue
{
    /// <summary>How many spins' worth of coins, and how much chef experience, cost as much as the energy for one spin.</summary>
    private const double CoinSpins = 1.5, ChefExp = 100 / 3.0;

    /// <summary>How many diamonds and how much chef food a dollar buys, on every level.</summary>
    private const double Diamonds = 8, ChefFood = 1.85;

    /// <summary>
    /// Returns for how many spins the energy is enough that the shop normally sells at this price. A higher price brings more for each
    /// dollar, and so does a higher level. Five dollars buy about a third of what a player spins on a busy day without paying.
    /// </summary>
    public static double SpinsFor(int level, double price) => 42 * Scale(price) * (1 + 0.02 * (level - 1));

    /// <summary>Returns the energy that a price in dollars buys. "times" multiplies it, for example for a better offer.</summary>
    public static RewardDataObject EnergyFor(int level, double price, double times = 1) =>
        new("energy", Rounded(SpinsFor(level, price) * times));

    public static RewardDataObject EnergyFor(Turn turn, double price, double times = 1) => EnergyFor(turn.Level, price, times);

    /// <summary>Returns the coins that a price in dollars buys. They are cheaper than energy, as a spin wins more than coins.</summary>
    public static RewardDataObject CoinsFor(int level, double price, double times = 1) =>
        Prizes.Coins(level, SpinsFor(level, price) * CoinSpins * times);

    public static RewardDataObject CoinsFor(Turn turn, double price, double times = 1) => CoinsFor(turn.Level, price, times);

    public static RewardDataObject DiamondsFor(double price, double times = 1) => new("diamond", Rounded(Diamonds * Scale(price) * times));

    public static RewardDataObject ChefFoodFor(double price, double times = 1) =>
        new("chef_food", (long)Math.Round(ChefFood * Scale(price) * times));

    public static RewardDataObject ChefExpFor(Turn turn, double price, double times = 1) =>
        new("chef_exp", Rounded(SpinsFor(turn.Level, price) * ChefExp * times));

    /// <summary>
    /// Returns what goods are worth, as an amount of energy. Only what is certain counts, so cards, games and boosters are left out.
    /// </summary>
    public static double WorthOf(int level, params IEnumerable<RewardDataObject> goods) => goods.Sum(item => item.Name switch
    {
        "energy" => item.Value,
        "coin" => item.Value / (CoinSpins * Restaurants.CoinsPerSpin(level)),
        "diamond" => item.Value * SpinsFor(level, 1) / Diamonds,
        "chef_food" => item.Value * SpinsFor(level, 1) / ChefFood,
        "chef_exp" => item.Value / ChefExp,
        "chest" when ChestTypes.Find(item.Value) is { } chest =>
            (chest.Energy.From + chest.Energy.To + (chest.Spins.From + chest.Spins.To) / CoinSpins) / 2,
        _ => item.Value * (Array.Find(GameTokens.All, token => token.Name == item.Name)?.Energy ?? 0),
    });

    /// <summary>Returns by how many percent the goods exceed what the shop normally gives for the price, in whole tens.</summary>
    public static int PercentMore(int level, double price, params IEnumerable<RewardDataObject> goods) =>
        (int)(WorthOf(level, goods) / SpinsFor(level, price) * 10 - 10) * 10;

    /// <summary>Rounds an amount for a price list: below 100 to a multiple of five, above to two leading digits.</summary>
    public static long Rounded(double amount)
    {
        long unit = amount < 100 ? 5 : (long)Math.Pow(10, Math.Floor(Math.Log10(amount)) - 1);
        return Math.Max(1, (long)Math.Round(amount / unit)) * unit;
    }

    private static double Scale(double price) => Math.Pow(price, 1.16);
}
