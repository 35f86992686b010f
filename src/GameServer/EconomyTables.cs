using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>The tables that the game only shows: what the wild game pays, and what left-over tokens are worth.</summary>
public static class EconomyTables
{
    private static readonly (int Dishes, int SpinsOfCoins)[] WildPrizes = [(2, 2), (5, 5), (8, 9), (11, 15), (14, 25), (17, 45), (21, 100)];

    public static void Offer(Rulebook rules)
    {
        rules.Get("wild/table", 2, WildTable);
        rules.OnInit += (turn, init) => (init.Config.WildTable, init.Config.ConversionRates) = (WildTable(turn), ConversionRates());
    }

    /// <summary>For a bet of 1.</summary>
    public static List<WildTableItemInit> WildTable(Turn turn) =>
    [
        .. WildPrizes.Select(row => new WildTableItemInit { Counter = row.Dishes,
            RewardCoin = Prizes.Coins(turn, row.SpinsOfCoins).Value }),
    ];

    private static CurrencyConversions ConversionRates() => new()
    {
        ArcadeToken = RateOf("arcade_token"), EgyptKey = RateOf("egypt_key"), Trident = RateOf("trident"),
        TrailItem = RateOf("trail_item"), WheelToken = RateOf("wheel_token"), Crown = 1,
    };

    private static int RateOf(string name) => GameTokens.All.Single(token => token.Name == name).Energy;
}
