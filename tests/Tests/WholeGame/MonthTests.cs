using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.Wire;
using Xunit.Abstractions;

namespace Bistro.Tests.WholeGame;

/// <summary>
/// A new player who comes three times a day and pays nothing. The output tells his levels, and every six days, when the
/// mini-games have all had their turn, what each feature gave him.
/// </summary>
public class MonthTests(ITestOutputHelper output)
{
    /// <summary>The CI run asks for thirty.</summary>
    private static readonly int Days = int.Parse(Environment.GetEnvironmentVariable("LONG_PLAY_DAYS") ?? "2");

    /// <summary>Where he begins, to look at the later game: 60, or 81 for the arena. 0: at the beginning.</summary>
    private static readonly int FirstLevel = int.Parse(Environment.GetEnvironmentVariable("LONG_PLAY_LEVEL") ?? "0");

    /// <summary>When he comes. Also "18", or "8,9,11,13,15,17,19,21".</summary>
    private static readonly int[] Hours =
        [.. (Environment.GetEnvironmentVariable("LONG_PLAY_HOURS") ?? "8,13,20").Split(',').Select(int.Parse)];

    /// <summary>Where he should stand after so many days, with little luck and with much.</summary>
    private static readonly Dictionary<int, (int Least, int Most)> Pace = new()
    {
        [1] = (5, 8), [3] = (7, 13), [7] = (11, 22), [14] = (21, 34), [30] = (36, 54),
    };

    /// <summary>The request that shows that he has taken part.</summary>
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
        // The seventh and eighth levels bring them. With little luck he gets there on the third day.
        if (player.Level >= 8) Assert.Contains("team/request-energy", player.Server.Requests);
        if (player.Level >= 9) Assert.Empty(new[] { "shell-game/step", "community-wheel/spin" }.Except(player.Server.Requests));
    }

    private static string Arena(SensiblePlayer player) => player.Server.Act(turn => turn.Player.Arena) is { Level: > 0 } arena
        ? $" with {arena.Completed.Count} restaurants and {arena.Crowns} crowns on the arena"
        : "";

    private static int StarsLost(SensiblePlayer player) => player.Server.Act(turn => turn.Player.Raids.News.Count(news =>
        news.Type == NewsItemType.Sabotage && news.At > turn.Now - Millis.Day));

    /// <summary>In the morning he opens the game anew; during the day it waits in the background.</summary>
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
