using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.World;

/// The restaurant that the player builds now.
public sealed class RestaurantRecord
{
    // New players start here because the bets open on level 3 and no restaurant can be finished yet. Back to 1 once it can.
    public int Level { get; set; } = 3;

    public StructuresDto Structures { get; set; } = new();
}

/// What restaurants cost, and how the coins grow with them.
public static class Restaurants
{
    public const int LevelCount = 60;

    /// Four items of five stars.
    public const int StarsPerLevel = 20;

    private const int Finished = 52;

    public static void Offer(Rulebook rules)
    {
        rules.Get("kitchen/prices", 2, Prices);
        rules.OnInit += (turn, init) => init.Config.Restaurant = Prices(turn);
    }

    /// Moves the player to the next restaurant and its events, and grants the prize that the features put together.
    public static void LevelUp(Turn turn)
    {
        turn.Player.Restaurant.Level++;
        turn.Player.Restaurant.Structures = new();
        EventCalendar.Settle(turn);
        var prize = new List<RewardDataObject>();
        turn.Rules.OnLevelUp?.Invoke(turn, prize);
        if (prize.Count > 0) PendingRewards.Grant(turn, EnumVariablesRewardTriggers.Enums.LevelUpReward, prize);
    }

    public static GetPlayerRestaurantV2Dto State(Turn turn)
    {
        var restaurant = turn.Player.Restaurant;
        return new()
        {
            Level = restaurant.Level,
            Structures = restaurant.Structures,
            IsLastRestaurant = restaurant.Level >= LevelCount,
            IsRestaurantCompleted = restaurant.Structures is { Building: Finished, Farm: Finished, Statue: Finished, Vehicle: Finished },
        };
    }

    /// What a spin with a bet of 1 wins on average on this level.
    public static long CoinsPerSpin(int level) => 5_000 + 5_000L * level;

    public static PlayerRestaurantPrices Prices(Turn turn)
    {
        var state = State(turn);
        var cost = Cost(FirstStar(state.Level));
        return new()
        {
            Prices = new() { Building = cost, Farm = cost, Vehicle = cost, Statue = cost },
            IsLevelCompleted = state.IsRestaurantCompleted,
            IsLastLevel = state.IsLastRestaurant,
            MinAppVersionNext = "",
        };
    }

    /// A level takes about 60 spins at first and 20 more each time. Its four items cost 31 first stars each.
    private static long FirstStar(int level) => CoinsPerSpin(level) * (40 + 20 * level) / (4 * 31) / 100 * 100;

    /// Every star costs twice the one before, a repair half of its star.
    private static StructureCost Cost(long first) => new()
    {
        ["0"] = first,
        ["120"] = first * 3 / 4,
        ["121"] = first / 2,
        ["122"] = first * 2,
        ["221"] = first,
        ["222"] = first * 4,
        ["321"] = first * 2,
        ["322"] = first * 8,
        ["421"] = first * 4,
        ["422"] = first * 16,
        ["521"] = first * 8,
    };
}
