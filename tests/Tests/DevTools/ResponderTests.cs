using Bistro.Engine;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Tests.DevTools;

/// <summary>Plays the features of the developer scenes to their end. Prepared answers stand in for the server.</summary>
public sealed class ResponderTests
{
    [Theory, InlineData("ShellsInstant"), InlineData("ShellsDelayed")]
    public void TheShellGameIsWonInEightSteps(string scene)
    {
        using var game = new DevGame(scene);
        var steps = game.Hear("ResponseShellGameStep");
        game.Tap("Play", 8);
        for (int i = 0; i < 40 && game.Host.Scenes.Find("ShellGame") != null; i++)
        {
            game.Tap(game.TryFind("Card0") ?? game.Find("ShellGame"));
            game.Advance(2.5);
        }
        game.Settle();

        Assert.Equal(8, steps.Count);
        Assert.Equal(8, game.Asset<RewardDataVariable>("RewardDataShellGameTotalReward").Value.ContainedRewards.Count);
    }

    [Fact]
    public void AnAnswerThatIsDueWhenTheSceneIsLeftNeverComes()
    {
        using var game = new DevGame("ShellsDelayed");
        var late = game.Hear("ResponseShellGame");
        game.Raise("RequestShellGame");
        Assert.True(game.IsLocked);

        game.PressKey(Key.Back);
        game.Advance(0.1);
        game.Tap("DailyWheel", 2);

        Assert.Empty(late);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TheDailyWheelPaysFifteenEnergy()
    {
        using var game = new DevGame("DailyWheel");
        game.Tap("Play", 7);
        game.Tap("DailySpinButton", 12);
        game.Tap("CollectSpin");
        game.Settle();

        Assert.Equal(45, game.Asset<IntVariable>("PlayerEnergy").Value);
    }

    [Fact]
    public void TheCalendarsStreakStartsAgainAndTheEighthClaimReachesAMilestone()
    {
        using var game = new DevGame("Calendar");
        var config = game.Asset<RewardCalendarConfig>();
        for (int claims = 1; claims <= 8; claims++)
        {
            game.Tap("Next day");
            game.Settle();
            bool isMilestone = game.IsOn("IsRewardCalendarProgressClaimed");
            Assert.Equal((claims % 7, claims, claims == 8), (config.CurrentStreak, config.CurrentProgress, isMilestone));
        }
    }

    [Fact]
    public void TheCoinSlotStopsOnACannedLine()
    {
        using var game = new DevGame("CoinSpins");
        var heard = game.Hear("ResponseSpinCoinSlot", "CoinSlotSpinTimedOut");
        game.Tap("Play", 10);
        game.Tap("CoinSlotStart", 2);
        game.Asset<VisiblePanels>().HideAll();
        game.Advance(1);
        game.Tap("CoinSlotSpinButton", 5);

        Assert.Equal(["ResponseSpinCoinSlot"], heard);
        Assert.False(game.IsOn("IsSlotSpinning"));
    }

    [Fact]
    public void TheRestaurantIsBuiltRepairedAndFinished()
    {
        using var game = new DevGame("Restaurant");
        var restaurant = game.Asset<PlayerMetaData>();
        foreach (var (button, code) in new[] { ("Build", "122"), ("Damage", "121"), ("Build", "121"), ("Swap", "121"), ("Build", "122") })
        {
            game.Tap(button, 3);
            Assert.Equal(code, restaurant.LevelMetaAtIndex(0));
        }
        Assert.Equal(485_000, game.Asset<LongVariable>("PlayerCoin").Value);
        Assert.Equal(restaurant.Level, game.Asset<CoreSpriteData>("CurrentCoreSpriteData").MetaIndex);

        for (int item = 0; item < 4; item++) restaurant.SetLevelAtIndex(item, item == 1 ? "422" : "522");
        game.Tap("Build_farm", 10);
        game.Tap("NextLevel");
        game.Settle();
        Assert.Equal(3, restaurant.Level);
    }

    [Fact]
    public void PendingRewardsAreShownAndPaid()
    {
        using var game = new DevGame("PendingRewards");
        var heard = game.Hear("ChestOpeningPhaseEnded", "SplashShownShellGame");
        foreach (string kind in new[] { "Both", "A chest", "A shell game" }) game.Tap(kind);
        game.Tap("Show");
        for (int i = 0; i < 4; i++) game.Settle();

        Assert.Equal(["ChestOpeningPhaseEnded", "SplashShownShellGame"], heard);
        Assert.Empty(game.Asset<PendingRewards>("PlayerPendingRewards").List);
        Assert.True(game.Asset<LongVariable>("PlayerCoin").Value > 5_000_000);
    }

    [Fact]
    public void EveryOfferOpens()
    {
        using var game = new DevGame("Offers");
        var (choice, panels) = ((Dropdown)game.Find("Offer"), game.Asset<VisiblePanels>());
        var closed = new List<string>();
        foreach (var (index, id) in choice.Options.Index())
        {
            choice.Value = index;
            game.Tap("Open", 1);
            if (panels.Top == null) closed.Add(id);
            panels.HideAll();
            game.Advance(0.6);
        }
        Assert.Empty(closed);
    }

    [Theory]
    [InlineData(true, 200)]
    [InlineData(false, 100)]
    public void TheRankingIsMadeUpOrComesFromTheServer(bool isCanned, int players)
    {
        using var game = new DevGame("Leaderboards", isCanned);
        game.Settle();
        game.Tap("Open", 1);

        Assert.IsType<PanelHandlerLeaderboard>(game.Top);
        Assert.Equal(players, game.Asset<LeaderboardDatabase>("GlobalLeaderboardDatabase").LeaderboardList.Count);
    }

    [Fact]
    public void OnlyLevelsThatExistAreLoadedAndEachOnce()
    {
        using var game = new DevGame("Levels");
        (string Typed, string Button, int Scenes)[] steps =
        [
            ("7", "Unload", 1), ("7", "Load", 2), ("7", "Load", 2), ("81", "Load", 2), ("x", "Load", 2), ("99999999999", "Load", 2),
            ("8", "Load", 3), ("7", "Unload", 2), ("7", "Unload", 2),
        ];
        foreach (var (typed, button, scenes) in steps)
        {
            game.Type("Level", typed);
            game.Tap(button, 0.1);
            Assert.Equal(scenes, game.Host.Scenes.Loaded.Count);
        }
    }

    [Theory]
    [InlineData("""{"type":"heist","offensiveName":"Leo"}""", "Leo has robbed you")]
    [InlineData("""{"type":"sabotage","offensiveName":"Ida"}""", "Ida has attacked you")]
    [InlineData("""{"type":"visit"}""", "")]
    [InlineData("null", "")]
    [InlineData("heist", "")]
    public void ATypedNoticeRaisesItsEvent(string text, string shown)
    {
        using var game = new DevGame("RaidNotices");
        game.Type("Notice", text);
        game.Tap("Receive");
        Assert.Equal(shown, game.TextOf("Journal"));
    }

    [Fact]
    public void TheSimulatedTapSpinsTheReels()
    {
        using var game = new DevGame("AutoPlay");
        game.Tap("Tap spin", 0.2);
        Assert.True(game.IsOn("IsSlotSpinning"));
    }
}
