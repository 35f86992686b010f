using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Slot;

/// <summary>
/// The wild game: five free spins, which the player wins with three dishes on the reels. The server draws and pays them at once, and the
/// game only shows them.
/// </summary>
public static class WildGame
{
    private const int Places = WildRules.Spins * WildRules.Reels;

    /// <summary>How many spins' worth of coins the wild game pays for its number of dishes. The last rows can't be reached.</summary>
    private static readonly (int Dishes, int SpinsOfCoins)[] PayTable = [(2, 2), (5, 5), (8, 9), (11, 15), (14, 25), (17, 45), (21, 100)];

    /// <summary>What each coin and each sack on the wild game's reels pays, in tenths of what a spin is worth.</summary>
    private const int CoinPays = 2, SackPays = 4;

    /// <summary>How many of 200 wild games reach each row of PayTable. With random reels, nobody would reach the highest.</summary>
    private static readonly int[] RowWeights = [72, 76, 36, 13, 3];

    public static void Register(Rulebook rules)
    {
        rules.Get("wild/table", 2, ShowPayTable);
        rules.OnInit += (turn, init) => init.Config.WildTable = ShowPayTable(turn);
    }

    /// <summary>Returns the pay table for a bet of 1.</summary>
    public static List<WildTableItemInit> ShowPayTable(Turn turn) =>
        [.. PayTable.Select(row => new WildTableItemInit { Counter = row.Dishes, RewardCoin = Prizes.Coins(turn, row.SpinsOfCoins).Value })];

    public static void Play(Turn turn, int bet, SpinPlayResponseV6 reply)
    {
        int dishes = DrawDishes(turn.Chance), row = WildRules.RowOf(dishes);
        var wild = reply.Wild = new WildResultDto
        {
            Reels = DrawReels(dishes, turn.Chance), TotalFood = dishes, FoodBonusLevel = row,
            FoodBonusCoin = ShowPayTable(turn)[row].RewardCoin, BetMultiplier = bet,
        };
        long tenth = Restaurants.CoinsPerSpin(turn.Level) / 10;
        wild.ReelCoins = Array.ConvertAll(wild.Reels, reels => tenth * reels.Sum(Pays));
        long coins = wild.MultipliedWildReward = (wild.ReelCoins.Sum() + wild.FoodBonusCoin) * bet;
        if (Boosters.CoinCraze(turn, coins) is { } craze)
        {
            wild.Boosters = [new() { Trigger = craze.Trigger, Type = craze.Type, Before = craze.Before, After = craze.After }];
            coins = craze.After;
        }
        wild.TotalCoin = wild.MultipliedTotalCoin = coins;
        Prizes.AddCoins(turn, coins);
        reply.Rewards = [new("coin", coins)];
    }

    private static int DrawDishes(Random chance)
    {
        int ticket = chance.Next(RowWeights.Sum()), row = 0;
        while (ticket >= RowWeights[row]) ticket -= RowWeights[row++];
        int[] from = WildRules.RowThresholds;
        return chance.Next(from[row], row + 1 < from.Length ? from[row + 1] : Places + 1);
    }

    private static int[][] DrawReels(int dishes, Random chance)
    {
        int[] symbols = new int[Places];
        for (int i = 0; i < Places; i++) symbols[i] = i < dishes ? Symbol.Food : chance.Next(3) == 0 ? Symbol.Sack : Symbol.Coin;
        chance.Shuffle(symbols);
        return [.. symbols.Chunk(WildRules.Reels)];
    }

    private static int Pays(int symbol) => symbol switch { Symbol.Coin => CoinPays, Symbol.Sack => SackPays, _ => 0 };
}
