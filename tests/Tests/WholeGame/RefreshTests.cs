using System.Collections;
using System.Reflection;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Raids;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.WholeGame;

/// <summary>
/// Compares a running game with one that has just been started, after a new day or level has begun. Both must know the same about every
/// event and offer, and show the same icons.
/// </summary>
public class RefreshTests
{
    /// <summary>
    /// The values that are left out when a running game is compared with a new one: what the player did last, a rank that others change
    /// every minute, what a popup asks for whenever it opens, and the prices of ladders that are over.
    /// </summary>
    private static readonly HashSet<string> Passing =
        ["IsClaimSuccess", "PreviousPlayerProduct", "HasProgression", "Rank", "CurrentStreak", "StoreProducts"];

    /// <summary>
    /// The classes whose own values are left out when a running game is compared with a new one. Among them is the match of a contest,
    /// because any reply of the server may decide it.
    /// </summary>
    private static readonly HashSet<Type?> NotCompared = [typeof(Asset), typeof(ContestConfig)];

    [Theory]
    [InlineData(0)]
    [InlineData(1.5)]
    public void AfterEachMidnightTheGameIsLikeANewOne(double longestDelay)
    {
        using var player = Start(level: 12, longestDelay);
        for (int day = 1; day <= 14; day++)
        {
            var midnight = player.Calendar.GetUtcNow().Date.AddDays(1);
            // Keeps the game open, as it would start anew after a long absence.
            player.Calendar.Advance(midnight.AddSeconds(-5) - player.Calendar.GetUtcNow().UtcDateTime);
            player.Raise("RequestPlayerState");
            player.Advance(20);
            AssertLikeANewOne(player, $"midnight {day}");
        }
    }

    /// <summary>
    /// Finishes eleven restaurants. After each, the running game must know and show the same as a newly started one. On day 6, a booster
    /// for the whole day begins at level 12.
    /// </summary>
    [Theory]
    [InlineData(6, 0)]
    [InlineData(3, 0.35)]
    public void AfterEachLevelUpTheGameIsLikeANewOne(int day, double longestDelay)
    {
        using var player = Start(level: 1, longestDelay, day);
        for (int level = 2; level <= 12; level++)
        {
            player.TurnToRestaurant();
            player.BuildLastStar();
            player.Until(() => player.Amount("PlayerLevel") == level);
            AssertLikeANewOne(player, $"the level-up to {level}");
        }
    }

    [Fact]
    public void AfterTheFirstPlayTheGameIsLikeANewOne()
    {
        using var player = new PatientPlayer(Scenario.Real);
        player.Settle();
        AssertLikeANewOne(player, "the first play");
    }

    /// <summary>
    /// A new day begins while somebody spins without a pause. On his slow connection he has started the next spin each time before the
    /// server has answered. The game must learn of the new day all the same.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void ANewDayReachesAPlayerWhoSpinsOnAndOn(bool isAutomatic)
    {
        using var game = new LiveOps.LiveOpsGame();
        var refreshes = game.Hear("ResponseInitialConfig");
        var nothing = new SpinPlayResponseV6 { IsSuccess = true, Reels = [4, 5, 6], Code = SpinOutcome.NoReward };
        game.Server.Script = path => path == "spin" ? new(200, WireJson.Write(nothing)) : null;
        game.Server.Api.Faults.Always = new() { DelaySeconds = 1.5 };
        if (isAutomatic) game.Hold("SpinButton", seconds: 1.2);
        game.Raise("DayEnded");
        for (int spins = 0; spins < 6 && refreshes.Count == 0; spins++)
        {
            game.Until(() => !game.IsLocked && !game.IsOn("IsSlotSpinning"));
            game.Advance(0.5);
            if (!isAutomatic) game.Tap("SpinButton");
        }
        Assert.Single(refreshes);
    }

    [Fact]
    public void TheDayAlsoEndsOnAServerWithoutGiftCalendar()
    {
        using var game = new ClientGame(new() { Level = 5 });
        game.Server.Tamper = (path, body) => path == "init" ? body.Replace("\"calendar\":", "\"unknown\":") : body;
        game.StartInMainScene();
        var refreshes = game.Hear("ResponseInitialConfig");
        game.Calendar.Advance(TimeSpan.FromMilliseconds(game.Server.Act(turn => turn.EndOfDay - turn.Now) - 3000));
        game.Raise("RequestPlayerState");
        game.Advance(10);
        Assert.False(game.Asset<RewardCalendarConfig>().IsAvailable);
        Assert.Single(refreshes);
    }

    private static PatientPlayer Start(int level, double longestDelay, int day = 0)
    {
        var player = new PatientPlayer(Scenario.Real with { Level = level, Days = day, HasWelcomeGift = false, HasTutorial = false });
        var luck = new Random(1);
        if (longestDelay > 0) player.Server.Api.Faults.Next = _ => new Fault { DelaySeconds = luck.NextDouble() * longestDelay };
        player.Settle();
        return player;
    }

    private static void AssertLikeANewOne(PatientPlayer player, string moment)
    {
        player.Settle();
        var faults = player.Server.Api.Faults.Next;
        player.Server.Api.Faults.Next = null;
        using var started = new ClientGame(player.Server, player.Host.Secrets);
        started.StartInMainScene();
        player.Server.Api.Faults.Next = faults;
        var (expected, actual) = (Describe(started), Describe(player));
        var different = expected.Keys.Union(actual.Keys).Where(key => expected.GetValueOrDefault(key) != actual.GetValueOrDefault(key));
        Assert.True(!different.Any(), $"After {moment}:\n" + string.Join("\n",
            different.Select(key => $"{key}\n  new:     {expected.GetValueOrDefault(key)}\n  running: {actual.GetValueOrDefault(key)}")));
    }

    /// <summary>Returns what the game knows of its events and offers, value by value, and the order of its icons.</summary>
    private static Dictionary<string, string> Describe(TestGame game)
    {
        var described = game.Host.Assets.All.OfType<Config>().Where(config => config.GetAvailability())
            .SelectMany(config => FieldsOf(config, depth: 0).Select(field => ($"{config.Name}.{field.Name}", field.Value))).ToDictionary();
        described["icons"] = string.Join(", ", game.Asset<FloatingIcons>().Rows
            .Where(row => row is { Page: GamePage.Slot, Icon.IsActive: true }).Select(row => $"{row.Id.Name} {row.Icon!.IconOrder}"));
        return described;
    }

    private static string Write(object? value, int depth) => value switch
    {
        null or Delegate or SceneObject or GameEvent => "",
        string or ValueType => $"{value}",
        StoreProduct tier => tier.ProductId,
        CountdownData countdown => $"ends {countdown.EndTime}",
        RewardData rewards => Write(rewards.ContainedRewards, depth),
        Asset { Name: [_, ..] name } and not PlayerProduct when depth > 0 => name,
        IEnumerable items => $"[{string.Join(", ", items.Cast<object?>().Select(item => Write(item, depth + 1)))}]",
        _ when depth > 6 => "…",
        _ => $"{{{string.Join(", ", FieldsOf(value, depth).Select(field => $"{field.Name}: {field.Value}"))}}}",
    };

    private static IEnumerable<(string Name, string Value)> FieldsOf(object value, int depth) =>
        value.GetType().GetMembers(BindingFlags.Public | BindingFlags.Instance)
            .Where(member => !NotCompared.Contains(member.DeclaringType) && !Passing.Contains(member.Name))
            .Select(member => (member.Name, Write(member switch
            {
                FieldInfo field => field.GetValue(value),
                PropertyInfo { CanWrite: true } property when property.GetIndexParameters() is [] => property.GetValue(value),
                _ => null,
            }, depth + 1)))
            .Where(member => member.Item2 != "");
}
