using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.Wire;
using Xunit.Abstractions;

namespace Bistro.Tests.WholeGame;

/// <summary>
/// Plays as a new player who comes three times a day and never pays. Prints his level for each day, and every six days how much each
/// feature has given him.
/// </summary>
public class MonthTests(ITestOutputHelper output)
{
    /// <summary>How many days are played. The CI run asks for thirty.</summary>
    private static readonly int Days = int.Parse(Environment.GetEnvironmentVariable("LONG_PLAY_DAYS") ?? "2");

    /// <summary>
    /// The level on which the player begins. Start with 60 to see the later game, or with 81 to see the arena. 0 begins with the tutorial.
    /// </summary>
    private static readonly int FirstLevel = int.Parse(Environment.GetEnvironmentVariable("LONG_PLAY_LEVEL") ?? "0");

    /// <summary>
    /// The hours at which the player comes each day. Others can be set in the same form, such as "18" or "8,9,11,13,15,17,19,21".
    /// </summary>
    private static readonly int[] Hours =
        [.. (Environment.GetEnvironmentVariable("LONG_PLAY_HOURS") ?? "8,13,20").Split(',').Select(int.Parse)];

    /// <summary>The levels between which the player should be after so many days, depending on his luck.</summary>
    private static readonly Dictionary<int, (int Least, int Most)> Pace = new()
    {
        [1] = (5, 8), [3] = (7, 13), [7] = (11, 22), [14] = (21, 34), [30] = (36, 54),
    };

    /// <summary>For each event, the request which proves that the player has taken part in it.</summary>
    private static readonly Dictionary<EventKind, string> Moves = new()
    {
        [EventKind.PearlGame] = "pearl-game/step", [EventKind.TreasureGame] = "pearl-game/step", [EventKind.Arcade] = "arcade/claim",
        [EventKind.CoinSlot] = "coin-slot/spin", [EventKind.TokenWheel] = "token-wheel/spin", [EventKind.Trail] = "trail/spin",
        [EventKind.PartyGrid] = "tamberly-party/claim", [EventKind.RewardHunt] = "tamberly-party/claim",
        [EventKind.CoinRace] = "pvp/1/start-mission", [EventKind.ArenaOfPower] = "pvp/2/start-mission",
    };

    private static readonly string[] MovesOfTheFirstDays =
    [
        "heist", "sabotage", "calendar/claim", "daily-spin/spin", "daily-free-offer/claim", "eagle-game/step", "cards/get",
    ];

    [Fact]
    public void AFreePlayerMeetsEverythingAndKeepsMoving()
    {
        using var player = new SensiblePlayer(Scenario.Real with { Level = FirstLevel });
        var ledger = new Ledger(player.Server);
        var firstDay = player.Calendar.GetUtcNow().UtcDateTime.Date;
        List<int> levels = [1];
        for (int day = 1; day <= Days; day++)
        {
            var time = PlayDay(player, firstDay.AddDays(day - 1));
            levels.Add(player.Level);
            output.WriteLine($"Day {day}: level {player.Level}{Arena(player)}, {time.TotalMinutes:0} minutes, {StarsLost(player)} stars lost");
            if (day % 6 == 0) output.WriteLine(ledger.Close(days: 6));
            if (FirstLevel > 0) continue;
            if (Pace.TryGetValue(day, out var pace)) Assert.InRange(player.Level, pace.Least, pace.Most);
            Assert.True(day < 3 || levels[day] > levels[day - 3], "Three days have brought no level");
        }
        if (FirstLevel > 0) return;
        Assert.Empty(MovesOfTheFirstDays.Except(player.Server.Requests));
        // Teams and some games open on later levels, which he reaches only on the third day if he has little luck.
        if (player.Level >= 8) Assert.Contains("team/request-energy", player.Server.Requests);
        if (player.Level >= 9) Assert.Empty(new[] { "shell-game/step", "community-wheel/spin" }.Except(player.Server.Requests));
    }

    private static string Arena(SensiblePlayer player) => player.Server.Act(turn => turn.Player.Arena) is { Level: > 0 } arena
        ? $" with {arena.Completed.Count} restaurants and {arena.Crowns} crowns on the arena"
        : "";

    private static int StarsLost(SensiblePlayer player) => player.Server.Act(turn => turn.Player.Raids.News.Count(news =>
        news.Type == NewsItemType.Sabotage && news.At > turn.Now - Millis.Day));

    /// <summary>
    /// Plays one day, and returns how long the player was at the game. He starts the program anew in the morning, and leaves it open in the
    /// background between his later visits.
    /// </summary>
    private static TimeSpan PlayDay(SensiblePlayer player, DateTime date)
    {
        var played = TimeSpan.Zero;
        foreach (int hour in Hours)
        {
            var absence = date.AddHours(hour) - player.Calendar.GetUtcNow().UtcDateTime;
            if (absence > TimeSpan.Zero) player.WalkAway(absence);
            if (absence > TimeSpan.Zero && hour == Hours[0]) player.RestartProgram();
            var start = player.Calendar.GetUtcNow();
            player.Sit();
            played += player.Calendar.GetUtcNow() - start;
            player.AssertWalletIsTrue();
            player.AssertNothingWaits();
        }
        var running = player.Server.Act(turn => turn.Player.Events.ConvertAll(run => run.Kind));
        Assert.Empty(running.Where(Moves.ContainsKey).Select(kind => Moves[kind]).Except(player.Server.Requests));
        return played;
    }
}
