using Bistro.Engine;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using static Bistro.Game.DevTools.TestFloatingIconDebugController;

namespace Bistro.Tests.DevTools;

public sealed class DebugPanelTests : IDisposable
{
    private readonly DevGame game = new("Debug");

    public DebugPanelTests()
    {
        game.Tap("GuestButton", 7);
        game.Tap("Debug");
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheIconsFollowThePanelAndTheServerPutsThemBack()
    {
        game.Tap("Icons", 0.1);
        var panel = game.Script<TestFloatingIconDebugController>();
        var icons = game.Asset<FloatingIcons>();
        Assert.Equal(icons.Rows.DistinctBy(row => row.Config).Count(), panel.CreatedRows.Count);
        Assert.Equal(6, panel.CreatedRows.DistinctBy(row => row.Type).Count());

        game.Tap("Group");
        game.Tap("BASE");
        Assert.All(panel.CreatedRows, row => Assert.Equal(row.Type == FloatingIconType.Base, row.Object.IsActive));
        var first = panel.CreatedRows.First(row => row.Object.IsActive && row.Config!.Name == "MetaFloatingIconConfig");
        panel.ScrollView.Offset = first.Object.CanvasPosition.Y - panel.ScrollView.CanvasPosition.Y;
        foreach (var (field, text) in new[] { (first.InputField_EndTime, new string('9', 30)), (first.InputField_Order, "7") })
        {
            game.Tap(field);
            game.Host.Input.Type(text);
            game.Advance(0.1);
        }
        game.Tap(first.Object.Find("Apply")!);
        game.Advance(1.5);
        Assert.Equal((false, 7, 0), (first.Config!.IsAvailable, first.Config.FloatingIconOrder, first.Config.CountdownData.EndTime));
        Assert.Null(game.TryFind("Button_Meta"));

        game.Tap("Fetch again", 2);
        game.Find("Button_Meta");
    }

    [Fact]
    public void TheClockIsStoppedSetAndStarted()
    {
        game.Tap("Icons", 0.1);
        var clock = game.Asset<LongVariable>("ServerTime");
        game.Tap("Tick");
        game.Tap("Tick");
        long time = clock.Value + 5000;
        foreach (string typed in new[] { $"{time}", "soon", $"{long.MaxValue}" })
        {
            game.Type("Server time", typed);
            game.Tap("Set clock", 1.5);
            Assert.Equal(time, clock.Value);
        }
        game.Tap("Tick", 1.5);
        Assert.InRange(clock.Value - time, 900, 1500);
    }

    [Fact]
    public void NearMissValuesAreAppliedAllOrNone()
    {
        game.Tap("Near miss");
        var config = game.Asset<SlotMachineNearMissConfig>();
        foreach (var (seconds, start) in new[] { ("slow", 10f), ("1e30", 10f), ("NaN", 10f), ("1,5", 10f), ("1.5", 12.5f) })
        {
            game.Type("Start speed", "12.5");
            game.Type("Seconds", seconds);
            game.Tap("Apply");
            Assert.Equal(start, config.StartValue);
        }
        game.Tap("IsEnabled");
        game.Tap("Ease");
        game.Tap("InQuad");
        game.Tap("Apply");
        Assert.Equal((false, 1.5f, Ease.InQuad), (config.IsEnabled, config.Duration, config.EaseType));
    }

    [Fact]
    public void ThePanelsOutliveARestartButNotTheWayToTheList()
    {
        Assert.Null(game.TryFind(nameof(WebCheatManager)) ?? game.TryFind(nameof(DebugMenuUIHandler)));
        game.Host.Preferences.Set("Mark", 1);
        game.Tap("Clear prefs");
        game.Tap("Restart", 1);
        Assert.False(game.Host.Preferences.Has("Mark"));

        game.Tap("Debug");
        game.Tap("Icons");
        game.Tap("Scenes", 0.1);
        Assert.Equal(DevScenes.List, game.Host.Scenes.Active?.Name);
        Assert.Null(game.TryFind(nameof(DebugPanels)));
    }
}
