using System.Globalization;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Raids;

public sealed class ArenaRecord
{
    /// <summary>The level of the restaurant that the player builds on the arena. 0 before he picks the season's first.</summary>
    public int Level { get; set; }

    /// <summary>
    /// The items of the player's restaurant on the arena. If the season ends before it is finished, the next season's first one begins with
    /// them.
    /// </summary>
    public StructuresDto Structures { get; set; } = new();
    public List<int> Completed { get; set; } = [];

    /// <summary>The levels of all restaurants that the player has ever picked on the arena, the latest last.</summary>
    public List<int> Picked { get; set; } = [];
    public int Crowns { get; set; }

    /// <summary>When the player picked his first restaurant on the arena.</summary>
    public long ArrivedAt { get; set; }

    /// <summary>The player's rank in the last season in which he played on the arena.</summary>
    public SeasonRank? LastResult { get; set; }
}

public sealed record SeasonRank(int ArenaId, int Rank);

/// <summary>The week's race for crowns after the last restaurant. Each star in a restaurant of the player's choice brings one.</summary>
public static class Arena
{
    private const int RestaurantsASeason = 12;

    /// <summary>The lowest level whose restaurant the arena offers. On lower ones, features that open later would be closed.</summary>
    private const int LowestLevel = 25;

    /// <summary>How many of the places that the player saw last aren't offered to him on the arena.</summary>
    private const int PlacesToRest = 20;

    /// <summary>How many rivals a player has on the arena. With him they are 99, because the badge shows ranks of two digits.</summary>
    private const int RivalCount = 98;

    /// <summary>How many crowns a player who comes once a day and pays nothing wins in a week on the arena.</summary>
    private const int UsualCrowns = 100;

    private static readonly int[] Levels = [.. Enumerable.Range(LowestLevel, Restaurants.LevelCount - LowestLevel + 1)];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.ArenaSeason, ended: End);
        rules.Get("arena/get", 2, Describe);
        rules.Get("arena/leaderboard", 2, Ranking);
        rules.Get("arena/{arenaId}/result", 1, Result);
        rules.Post<ArenaPickRequest>("arena/pick", 3, Pick);
        rules.Post<RestaurantBuildV2Request>("arena/build", 3, Build);
        rules.OnInit += (turn, init) => init.Config.Arena = SeasonOf(turn) == null ? null : new(EndPrizes());
        rules.OnState += (turn, state) => state.Arena = SeasonOf(turn) == null ? null : Standing(turn);
        rules.OnNewPlayer += GiveHeadStart;
    }

    public static bool GreetsAtLogin(Turn turn) => turn.World.Scenario.HasWholeCalendar && turn.Player.Arena.Crowns > 0;

    /// <summary>Whether the player has played on the arena, in this season or an earlier one.</summary>
    public static bool HasJoined(Turn turn) => turn.Player.Restaurant.IsOnArena || turn.Player.Arena.LastResult != null;

    /// <summary>Returns the restaurant that the player builds on the arena. Null if he isn't there.</summary>
    public static GetPlayerRestaurantV2Dto? RestaurantOf(Turn turn) => !turn.Player.Restaurant.IsOnArena ? null : new()
    {
        Level = turn.Player.Arena.Level,
        Structures = turn.Player.Arena.Structures,
        IsLastRestaurant = true,
        IsRestaurantCompleted = IsCompleted(turn.Player.Arena),
    };

    /// <summary>How many restaurants the player has completed in this season, besides the one that he is in.</summary>
    public static int CountOthersBuilt(Turn turn) =>
        turn.Player.Arena.Completed.Count(level => level != turn.Player.Arena.Level);

    private static bool IsCompleted(ArenaRecord record) => record.Structures.CountStars() == Restaurants.StarsPerLevel;

    /// <summary>Whether the player has built all restaurants of the arena's season, and waits for the next one.</summary>
    private static bool HasBuiltAll(ArenaRecord record) => IsCompleted(record) && record.Completed.Count >= RestaurantsASeason;

    private static void GiveHeadStart(Turn turn)
    {
        var (scenario, player) = (turn.World.Scenario, turn.Player);
        if (scenario.Level <= Restaurants.LevelCount) return;
        player.Restaurant.Structures = new() { Building = 52, Farm = 52, Statue = 52, Vehicle = 52 };
        player.Wallet.Star += Restaurants.StarsPerLevel;
        if (scenario.IsOnArena) Enter(turn, Rested(player.Arena)[0]);
    }

    private static void Enter(Turn turn, int level)
    {
        var player = turn.Player;
        if (IsCompleted(player.Arena)) player.Arena.Structures = new();
        if (player.Arena.Picked.Count == 0) player.Arena.ArrivedAt = turn.Now;
        (player.Arena.Level, player.Restaurant.IsOnArena) = (level, true);
        player.Arena.Picked.Add(level);
    }

    /// <summary>
    /// Returns a rival of this season with the restaurant that he builds on the arena. Null for everybody else. His crowns are the stars of
    /// that restaurant and of those before it.
    /// </summary>
    public static Rival? FindRival(Turn turn, string id)
    {
        if (!turn.Player.Restaurant.IsOnArena || SeasonOf(turn) is not { } season) return null;
        if (RoomOf(turn, season).Members.Find(member => SimulatedPlayers.IdOf(member.Index) == id) is not { } rival) return null;
        var (people, crowns) = (new SimulatedPlayers(turn.World), (int)rival.ScoreAt(turn.Now));
        int built = Math.Max(0, crowns - 1) / Restaurants.StarsPerLevel;
        int level = Levels[turn.World.DiceFor($"arena {season.Id}", rival.Index, built).Next(Levels.Length)];
        return people[rival.Index] with
        {
            RestaurantLevel = level,
            Structures = people.Build(rival.Index, level, crowns - built * Restaurants.StarsPerLevel),
        };
    }

    private static ScheduledEvent? SeasonOf(Turn turn) => turn.Running(EventKind.ArenaSeason);

    private static int IdOf(ScheduledEvent season) => (int)(season.StartsAt / Millis.Day);

    /// <summary>
    /// Returns the player's rivals on the arena, who are always on the last level. In his first season, they begin when he does and win
    /// fewer crowns, but at least a day's. Otherwise, he could win the first prize in a few minutes.
    /// </summary>
    private static Room RoomOf(Turn turn, ScheduledEvent season)
    {
        var race = season with { Level = Restaurants.LevelCount, StartsAt = Math.Max(season.StartsAt, turn.Player.Arena.ArrivedAt) };
        long usualCrowns = UsualCrowns * Math.Max(Millis.Day, race.EndsAt - race.StartsAt) / (season.EndsAt - season.StartsAt);
        return new(turn, race, RivalCount, usualCrowns, RestaurantsASeason * Restaurants.StarsPerLevel);
    }

    /// <summary>Returns the prizes for the ranks at the end of the arena's season.</summary>
    private static EndRewards EndPrizes() => new()
    {
        Top =
        [
            new(1, [new("energy", 3000), new("chest", ChestTypes.Onyx)]), new(3, [new("energy", 1500), new("chest", ChestTypes.Rose)]),
            new(10, [new("energy", 800), new("chest", ChestTypes.Violet)]), new(25, [new("energy", 500), new("chest", ChestTypes.Magical)]),
            new(50, [new("energy", 300), new("chest", ChestTypes.Deluxe)]), new(90, [new("energy", 150), new("chest", ChestTypes.Common)]),
        ],
        Rest = [new("energy", 75)],
    };

    private static List<int> Choices(Turn turn)
    {
        var (record, present) = (turn.Player.Arena, RestaurantOf(turn) ?? Restaurants.State(turn));
        bool canPick = SeasonOf(turn) != null && present is { IsLastRestaurant: true, IsRestaurantCompleted: true } && !HasBuiltAll(record);
        return canPick ? Rested(record) : [];
    }

    /// <summary>Returns the levels of restaurants whose places the player hasn't seen lately, so that he can pick one.</summary>
    private static List<int> Rested(ArenaRecord record)
    {
        var seen = Enumerable.Range(1, Restaurants.LevelCount).Concat(record.Picked).TakeLast(PlacesToRest)
            .Select(Restaurants.PlaceOf).ToHashSet();
        return [.. Levels.Where(level => !seen.Contains(Restaurants.PlaceOf(level)))];
    }

    private static ArenaGetV2Dto Standing(Turn turn)
    {
        var (record, season, choices, restaurant) = (turn.Player.Arena, SeasonOf(turn)!, Choices(turn), RestaurantOf(turn));
        return new()
        {
            ArenaId = IdOf(season),
            NextSeason = season.EndsAt,
            Status = HasBuiltAll(record) ? PlayerArenaStatus.Completed
                : restaurant != null ? PlayerArenaStatus.OnCurrentArena
                : record.LastResult != null ? PlayerArenaStatus.OnPastArena : PlayerArenaStatus.NotStarted,
            CanPick = choices.Count > 0,
            AvailableRestaurants = choices,
            CompletedRestaurants = record.Completed,
            Restaurant = restaurant,
            Score = record.Crowns,
            Rank = restaurant == null ? 0 : RoomOf(turn, season).RankOf(record.Crowns, turn.Now),
        };
    }

    private static ArenaGetV2Dto Describe(Turn turn)
    {
        if (SeasonOf(turn) == null) return new();
        var arena = Standing(turn);
        (arena.IsActive, arena.ArenaRewards, arena.FloatingIconOrder) = (true, EndPrizes(), IconOrders.Arena);
        return arena;
    }

    private static PickArenaResultV4Dto Pick(Turn turn, ArenaPickRequest request)
    {
        if (!Choices(turn).Contains(request.PickedRestaurant)) return new(false, null, States.Of(turn));
        Enter(turn, request.PickedRestaurant);
        return new(true, Restaurants.PricesOf(turn), States.Of(turn));
    }

    private static RestaurantBuildV2Response Build(Turn turn, RestaurantBuildV2Request request)
    {
        bool isBuilt = turn.Player.Restaurant.IsOnArena
            && Restaurants.TryBuild(turn, turn.Player.Arena.Structures, request.Structure,
                Restaurants.PricesOf(turn, Boosters.BuildDiscount(turn)));
        if (isBuilt) Restaurants.Earn(turn, stars: 1);
        return new() { IsSuccess = isBuilt, Structure = request.Structure, State = States.Of(turn) };
    }

    private static ArenaLeaderboardV2Response Ranking(Turn turn)
    {
        if (!turn.Player.Restaurant.IsOnArena || SeasonOf(turn) is not { } season) return new();
        var rows = Rankings.OfRoom(turn, RoomOf(turn, season), turn.Player.Arena.Crowns, static (row, crowns) => row.Crown = crowns);
        return new() { Leaderboard = rows, Player = rows.First(row => row.Id == turn.Player.Id) };
    }

    private static ArenaResult Result(Turn turn, string arenaId) =>
        turn.Player.Arena.LastResult is { } last && last.ArenaId.ToString(CultureInfo.InvariantCulture) == arenaId
            ? new(true, new(last.Rank))
            : new(false, null);

    private static void End(Turn turn, ScheduledEvent season)
    {
        if (!turn.Player.Restaurant.IsOnArena) return;
        var record = turn.Player.Arena;
        int rank = RoomOf(turn, season).RankOf(record.Crowns, season.EndsAt);
        turn.Player.Arena = new() { LastResult = new(IdOf(season), rank), Picked = record.Picked, Structures = record.Structures };
        turn.Player.Restaurant.IsOnArena = false;
        PendingRewards.PayUncollected(turn, Trigger.ArenaEndReward);
        PendingRewards.Grant(turn, Trigger.ArenaEndReward, EndPrizes().Of(rank));
    }
}
