using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Ui;

namespace Bistro.Tests.Ui;

public sealed class IconTests : IDisposable
{
    private const long Now = 1_800_000_000_000, Day = 86_400_000;

    private readonly TestGame game = new();
    private readonly FloatingIcons icons;

    public IconTests()
    {
        icons = game.Asset<FloatingIcons>();
        icons.Rows.Clear();
        game.Asset<LongVariable>("ServerTime").Value = Now;
        game.Put(new CountdownController());
        game.Put(new ConfigNotificationDisplayController());
        game.Put(new PanelHandlerFloatingIcons(GamePage.Slot, IconColumns.Slot));
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void IconsStandInTheServersOrderAndCloseTheGapOfOneWhoseTimeEnds()
    {
        Add("c", 5);
        Add("a", 1);
        Add("b", 1, new() { HasTimer = true }).Config.CountdownData.SetEndTime(Now + 4000);
        Add("right", 9, new() { AlignmentType = Alignment.TopRight });
        Add("fixed", 2, new() { AlignmentType = Alignment.TopRight, IgnoreSorting = true });
        Open();
        Assert.Equal([(50, 150), (50, 239), (50, 328), (590, 325), (590, 503)], Places("a", "b", "c", "right", "fixed"));

        game.Advance(5);
        Assert.Null(game.TryFind("Button_b"));
        Assert.Equal([(50, 150), (50, 239)], Places("a", "c"));

        Add("new", 0);
        game.Advance(3);
        Assert.Equal([(50, 150), (50, 239), (50, 328)], Places("new", "a", "c"));
    }

    [Fact]
    public void AFullColumnGoesOnAboveTheMachineBeforeItClosesRanks()
    {
        var rows = Enumerable.Range(0, 14).Select(i => Add($"{i}", i)).ToList();
        Open();
        Assert.Equal([(50, 239), (50, 1040), (140, 243), (230, 243)], Places("1", "10", "11", "13"));
        Assert.All(rows, row => Assert.Equal(1, row.Icon!.Object.Scale.X));

        rows.AddRange(Add("14", 14), Add("15", 15));
        game.Advance(3);
        Assert.Equal([(50, 224), (50, 1040), (140, 243), (230, 243)], Places("1", "12", "13", "15"));

        foreach (var row in rows.Skip(2)) row.Config.IsAvailable = false;
        game.Advance(3);
        Assert.Equal([(50, 239)], Places("1"));
        Assert.Null(game.TryFind("Button_15"));
    }

    [Fact]
    public void IconsThatAreCalledBackWhileTheyLeaveComeBack()
    {
        var row = Add("a", 0);
        Open();
        game.Raise("SceneTransitionToDisplaySide");
        game.Advance(0.2);
        game.Raise("ScreenStateChanged");
        game.Advance(2);
        var tapped = game.Hear(row.Config.OnButtonClickEvent.Name);
        game.Tap(new System.Numerics.Vector2(50, 150));
        game.Asset<BoolVariable>("IsAutoSpinEnabled").Value = true;
        game.Tap("Button_a");
        Assert.Single(tapped);
    }

    [Theory]
    [InlineData(Alignment.TopLeft, 0, "")]
    [InlineData(Alignment.TopLeft, -1, null)]
    [InlineData(Alignment.TopLeft, 100, "+99")]
    [InlineData(Alignment.TopRight, 0, null)]
    [InlineData(Alignment.TopRight, 3, "3")]
    public void TheBadgeCountsOrMarksWhatIsUnseen(Alignment corner, int count, string? expected)
    {
        Add("a", 0, new() { AlignmentType = corner, NotificationVariable = () => count });
        Open();
        Assert.Equal(expected, BadgeText);
    }

    [Fact]
    public void TheDotStaysAwayForADayAfterTheFeatureWasLookedAt()
    {
        Add("a", 0);
        Open();
        game.Tap("Button_a");
        game.Raise("UIPanelClosing");
        var time = game.Asset<LongVariable>("ServerTime");
        foreach (var (later, expected) in new[] { (Day, null), (1L, "") })
        {
            time.ApplyChange(later);
            game.Raise("CheckCooldowns");
            Assert.Equal(expected, BadgeText);
            // The preferences of past events are removed.
            Assert.Equal(expected == null ? 1 : 0, game.Host.Preferences.KeysFrom("PreviousShowTime_").Count);
        }
    }

    [Fact]
    public void BadgesWaitForRewardsAlsoWhenNothingFlies()
    {
        int count = 1;
        Add("a", 0, new() { NotificationVariable = () => count });
        Open();
        game.Raise("RequestCollectPendingRewardsAllSelectedIds");
        count = 2;
        game.Raise("UpdateFloatingIconNotifications");
        Assert.Equal("1", BadgeText);
        game.Raise("RewardBatchEnded");
        Assert.Equal("2", BadgeText);
    }

    [Fact]
    public void ATournamentsBarComesInForNewPointsAndLeavesWithoutALock()
    {
        var config = game.Asset<TournamentConfig>();
        (config.IsAvailable, config.Type) = (true, 1);
        config.Missions.Add(new() { Milestones = [new() { PointGoal = 10, Rewards = new() { ContainedRewards = [new("energy", 5)] } }] });
        var design = new DesignConfigFloatingIcon { AlignmentType = Alignment.TopRight, HasProgressBar = true };
        icons.Rows.Add(new FloatingIconRow(game.Asset<StringVariable>("a"), config, design, GamePage.Slot));
        Open();
        var filled = game.Hear("UIProgressBarFilled");
        var icon = icons.Rows[0].Icon!;

        config.CurrentPoint = 4;
        icon.UpdateProgressBar();
        game.Advance(0.6);
        Assert.InRange(icon.UIProgressBarController!.Object.CanvasPosition.X, 340, 550);
        Assert.True(icon.UIProgressBarController.Object.CanvasPosition.Y > 400, "The bar covers the name of the restaurant");
        game.Advance(4);

        Assert.Single(filled);
        Assert.Equal((0.4f, false), (icon.UIProgressBarController.GetSliderFillAmount(), icon.UIProgressBarController.IsLive));
        Assert.False(game.IsLocked);
    }

    [Theory]
    [InlineData("Default", "Default", "base")]
    [InlineData("Summer", "Default", "summer")]
    [InlineData("Summer", "Feast", "base")]
    public void ASubSeasonHidesTheSeasonsVariant(string season, string subSeason, string expected)
    {
        var design = new DesignConfigFloatingIcon
        {
            AvailableSkins = { ["Base"] = new() { SpriteBackground = "base" }, ["Base_Summer"] = new() { SpriteBackground = "summer" } },
        };
        Assert.Equal(expected, design.GetCurrentDesignConfig(season, subSeason).SpriteBackground);
    }

    private string? BadgeText => (game.TryFind("Badge") as Badge)?.Text;

    private FloatingIconRow Add(string name, int order, DesignConfigFloatingIcon? design = null)
    {
        var (id, config) = (game.Asset<StringVariable>(name), game.Asset<Config>(name));
        (id.Value, config.ConfigId, config.IsAvailable, config.FloatingIconOrder) = (name, name, true, order);
        icons.Rows.Add(new FloatingIconRow(id, config, design ?? new(), GamePage.Slot));
        return icons.Rows[^1];
    }

    private void Open()
    {
        game.Raise("FirstTimeSceneOpeningPassedTutorial");
        game.Advance(1);
    }

    private (int, int)[] Places(params string[] names) =>
        [.. names.Select(name =>
            game.Find($"Button_{name}").CanvasPosition).Select(at => ((int)MathF.Round(at.X), (int)MathF.Round(at.Y)))];
}
