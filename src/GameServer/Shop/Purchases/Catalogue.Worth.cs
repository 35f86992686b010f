using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>What money is worth. All that is sold is sized by it, whatever form it has.</summary>
public static partial class Catalogue
{
    /// <summary>What the price of one spin buys of it.</summary>
    private const double CoinSpins = 1.5, ChefExp = 100 / 3.0;

    /// <summary>What a dollar buys of it, on every level.</summary>
    private const double Diamonds = 8, ChefFood = 1.85;

    /// <summary>
    /// What the shop's plain rows give for that money: more for each dollar the higher the price, and more on every level.
    /// Five dollars buy about a third of what a free player spins on a busy day.
    /// </summary>
    public static double SpinsFor(int level, double price) => 42 * Scale(price) * (1 + 0.02 * (level - 1));

    /// <summary>"Times" is how much better than the shop's row an offer is, or its share of a mixed pack.</summary>
    public static RewardDataObject EnergyFor(int level, double price, double times = 1) =>
        new("energy", Rounded(SpinsFor(level, price) * times));

    public static RewardDataObject EnergyFor(Turn turn, double price, double times = 1) => EnergyFor(turn.Level, price, times);

    /// <summary>A spin brings more than its coins, so coins come cheaper.</summary>
    public static RewardDataObject CoinsFor(int level, double price, double times = 1) =>
        Prizes.Coins(level, SpinsFor(level, price) * CoinSpins * times);

    public static RewardDataObject CoinsFor(Turn turn, double price, double times = 1) => CoinsFor(turn.Level, price, times);

    public static RewardDataObject DiamondsFor(double price, double times = 1) => new("diamond", Rounded(Diamonds * Scale(price) * times));

    public static RewardDataObject ChefFoodFor(double price, double times = 1) =>
        new("chef_food", (long)Math.Round(ChefFood * Scale(price) * times));

    public static RewardDataObject ChefExpFor(Turn turn, double price, double times = 1) =>
        new("chef_exp", Rounded(SpinsFor(turn.Level, price) * ChefExp * times));

    /// <summary>
    /// The other way round: the energy that the plain rows give for the money for which they give these goods.
    /// Only what is sure counts. Cards, games and boosters come on top.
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

    /// <summary>How much more than the plain row these goods are, as an offer prints it: in whole tens, and never too many.</summary>
    public static int PercentMore(int level, double price, params IEnumerable<RewardDataObject> goods) =>
        (int)(WorthOf(level, goods) / SpinsFor(level, price) * 10 - 10) * 10;

    /// <summary>As amounts are written on a price list: in fives, and with two digits at most.</summary>
    public static long Rounded(double amount)
    {
        long unit = amount < 100 ? 5 : (long)Math.Pow(10, Math.Floor(Math.Log10(amount)) - 1);
        return Math.Max(1, (long)Math.Round(amount / unit)) * unit;
    }

    private static double Scale(double price) => Math.Pow(price, 1.16);
}
