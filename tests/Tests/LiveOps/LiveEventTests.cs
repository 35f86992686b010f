using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.LiveOps;

public sealed class LiveEventTests
{
    private const string ChainDone = "LiveEventStateMachineLiveOpsProgressionCompleted";

    [Fact]
    public void OneSpinFinishesSeveralMissionsAndEachPaysOnce()
    {
        using var game = new LiveOpsGame(EventKind.LiveEvent);
        var heard = game.Hear("AnimationEndLiveEventProgressBar", ChainDone);
        int energy = game.Energy;
        Assert.Contains("0/10", game.WordsOn("LiveEventBar"));

        SpinFor(game, points: 33);
        game.CollectFor(16);

        Assert.Equal(["AnimationEndLiveEventProgressBar", ChainDone], heard);
        Assert.Contains("3/25", game.WordsOn("LiveEventBar"));
        Assert.Equal((energy + 10, false), (game.Energy, game.IsLocked));
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
        Assert.Equal(2, game.Reported("live_event_mission").Count);
        Assert.Contains("progress_number=3 progress_limit=25", game.Reported("live_event_progress").Single());
    }

    [Fact]
    public void AllThatOneSpinReachesIsOnePrizeWithOneSumOfEach()
    {
        using var player = new GameServer.ServerPlayer(new() { Level = 12, Events = [EventKind.LiveEvent, EventKind.LiveEventBlast] });
        var prize = player.Act(turn =>
        {
            LiveEvents.AddPoints(turn, 5000);
            return turn.Player.Rewards.Pending.Single().ContainedRewards;
        });
        Assert.Single(prize, item => item.Name == "energy");
        Assert.Single(prize, item => item.Name == "coin");
        Assert.Equal(2, prize.Count(item => item.Name == "chest"));
    }

    [Fact]
    public void TheLastMissionsPayTheirChestAndTheBarLeaves_AndThePopupSaysThatAllIsWon()
    {
        using var game = new LiveOpsGame(EventKind.LiveEvent);
        game.Server.Act(turn => turn.Player.LiveEvent.Mission = 9);
        game.Raise("RequestLiveEventConfig");
        game.Advance(0.2);

        SpinFor(game, points: 3400);
        game.CollectFor(35);

        Assert.Null(game.TryFind("LiveEventBar"));
        Assert.Empty(game.Server.Act(turn => turn.Player.Chests.Pending));
        Assert.False(game.IsLocked);
        game.Open("ID_Popup_LiveEventProgressInfo");
        game.Advance(1);
        Assert.Contains("Completed!", game.Popup<PanelHandlerLiveEventProgressInfo>().Object.Words());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5.5)]
    public void AnEventThatEndsInASpinOrWhileTheBarFillsPaysAndMakesWayForTheNext(double secondsLeft)
    {
        using var game = new LiveOpsGame(EventKind.LiveEvent);
        var config = game.Asset<LiveEventConfig>();
        game.SkipTo(config.CountdownData.EndTime, secondsLeft);
        int energy = game.Energy;

        SpinFor(game, points: 12);
        game.CollectFor(16);

        Assert.Equal((1, energy + 10, false), (config.EventIndex, game.Energy, game.IsLocked));
        Assert.Contains("0/10", game.WordsOn("LiveEventBar"));
        Assert.InRange(config.CountdownData.RemainingTimeCountdown, 172_700, 172_799);
    }

    /// <summary>
    /// After a spin, the symbols that were won fly to the event's bar. A tap on the spin button meanwhile starts the next spin as soon as
    /// they have landed, but not if a popup with a prize comes first. The button may only be green if the tap will work.
    /// </summary>
    [Theory]
    [InlineData(5, 2)]
    [InlineData(12, 1)]
    public void TheSpinButtonIsGreenOnlyIfATapWillSpin(int points, int spins)
    {
        using var game = new LiveOpsGame(EventKind.LiveEvent);
        SpinFor(game, points);
        game.Until(() => !game.IsOn("IsSlotSpinning"));
        game.Advance(0.6);
        game.Tap("SpinButton", seconds: 1);
        var color = KeyColor(game);
        game.CollectFor(8);
        Assert.Equal((spins, color), (game.Server.Requests.Count(path => path == "spin"), spins == 2 ? ButtonColor.Green : ButtonColor.Grey));
        Assert.Equal(ButtonColor.Green, KeyColor(game));
    }

    /// <summary>
    /// The player has claimed a prize, which is still flying to its counter. The spin button must be green, because a tap on it starts a
    /// spin as soon as the prize has landed.
    /// </summary>
    [Fact]
    public void TheSpinButtonIsGreenWhileAClaimedPrizeFlies()
    {
        using var game = new LiveOpsGame(EventKind.LiveEvent);
        SpinFor(game, points: 12);
        game.Until(() => game.Top is PanelHandlerRewardPending);
        game.Advance(2);
        game.Tap("Claim", seconds: 0.8);
        Assert.Equal((true, null, ButtonColor.Green), (game.IsOn("AreRewardsFlying"), game.Top, KeyColor(game)));
    }

    [Fact]
    public void ALostRefreshLocksNobodyOut()
    {
        using var game = new LiveOpsGame(EventKind.LiveEvent);
        game.Server.Script = path => path == "events" ? new ApiReply(200, "{}") { IsCut = true } : null;
        game.SkipTo(game.Asset<LiveEventConfig>().CountdownData.EndTime, secondsBefore: 2);
        game.Advance(16);
        Assert.Contains("events", game.Server.Requests);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void WhatASpinBroughtThatTheReelsGaveUpOnIsCountedAndComesWithTheNext()
    {
        using var game = new LiveOpsGame(EventKind.LiveEvent);
        int energy = game.Energy;
        SpinFor(game, points: 12, replyDelay: 20);
        game.Advance(25);
        Assert.Equal(2, game.Asset<LiveEventConfig>().CurrentPoint);

        SpinFor(game, points: 1);
        game.CollectFor(16);
        Assert.Contains("3/20", game.WordsOn("LiveEventBar"));
        Assert.Equal((energy + 10, false), (game.Energy, game.IsLocked));
    }

    [Fact]
    public void ThePopupShowsTheMissionsAndExplainsTheItemUntilTheBlastEnds()
    {
        using var game = new LiveOpsGame(EventKind.LiveEvent, EventKind.LiveEventBlast);
        game.Tap("LiveEventBar");
        game.Advance(1);
        var popup = game.Popup<PanelHandlerLiveEventProgressInfo>();
        Assert.Superset(new HashSet<string> { "Star Catcher", "250", "10", "20", "25", "30" }, popup.Object.Words().ToHashSet());

        game.Tap("Info");
        game.Advance(1);
        Assert.Equal(["=", "1", "=", "3", "=", "9"], game.WordsOn("Explanation"));
        game.Advance(2.5);
        Assert.Null(game.TryFind("Explanation"));

        game.SkipTo(game.Asset<BoosterConfig>("BoosterConfigEventBlast").CountdownData.EndTime, secondsBefore: 2);
        game.Advance(5);
        Assert.Equal((false, null), (popup.IsVisible, game.TryFind("Blast")));
    }

    /// <summary>The icons fill both edges of the slot machine's page, where a finger begins most swipes.</summary>
    [Theory]
    [InlineData("LiveEventBar")]
    [InlineData("Button_connect_with_facebook")]
    public void ASwipeMayBeginOnTheBarOrAnIconAndOpensNothing(string name)
    {
        using var game = new LiveOpsGame(EventKind.LiveEvent);
        var start = game.Find(name).CanvasPosition;
        game.Drag(start, start - new System.Numerics.Vector2(120, 0));
        game.Advance(1);
        Assert.Equal(((int)GamePage.Restaurant, null), (game.Amount("ScreenIndex"), game.Top));
    }

    /// <summary>A chest on the bar explains itself when it is tapped. Energy has nothing to explain, and mustn't swallow the tap.</summary>
    [Fact]
    public void ATapOnEnergyThatTheBarPromisesOpensTheEvent()
    {
        using var game = new LiveOpsGame(EventKind.LiveEvent);
        game.Tap(game.Find("LiveEventBar").Find("energy")!);
        game.Advance(1);
        Assert.IsType<PanelHandlerLiveEventProgressInfo>(game.Top);
    }

    [Fact]
    public void ARowShowsTheFirstPrizeOfItsMissionAndWhatThatOneTakes()
    {
        using var game = new LiveOpsGame(new() { Level = 5, Events = [EventKind.LiveEvent] }, turn => turn.Player.LiveEvent.Mission = 4);
        game.Tap("LiveEventBar", 1);
        // The row must say how many items the first prize takes, and not the 95 of the whole mission. The prize is a chest, which has no
        // words.
        int first = game.Server.Act(turn => turn.Player.LiveEvent.Missions[4].Milestones![0].PointGoal);
        Assert.True(first < 95);
        Assert.Equal([$"{first}"], game.Find("MissionRow0").Words());
    }

    /// <summary>
    /// The popup lists the event's missions one below the other, so each must ask at least as much for its first prize as the one above. On
    /// level 4 there are no tokens yet, and the missions have fewer prizes.
    /// </summary>
    [Theory, InlineData(4), InlineData(12)]
    public void NoMissionAsksLessForItsFirstPrizeThanTheOneBefore(int level)
    {
        using var player = new GameServer.ServerPlayer(Scenario.Real with { Level = level });
        var goals = player.Act(turn => turn.Player.LiveEvent.Missions.ConvertAll(mission => mission.Milestones![0].PointGoal));
        Assert.Equal(goals.Order(), goals);
    }

    [Theory]
    [InlineData(null)]
    [InlineData(Symbol.Food)]
    [InlineData(Symbol.Sabotage)]
    public void TheReelsShowWhatIsPaidAndAnEnergyBringsAboutTwoThirdsOfAPoint(int? looksLike)
    {
        const int spins = 5000;
        var chance = new Random(1);
        int total = 0;
        for (int i = 0; i < spins; i++)
        {
            var row = SpinTable.Draw(chance);
            var reply = new SpinPlayResponseV6 { Code = row.Outcome, Reels = SpinTable.Reels(row, chance) };
            if (row.Outcome == SpinOutcome.MegaSabotage) reply.MegaSabotage = new();
            else reply.Sabotage = new();
            int points = EventItems.Add(reply, looksLike, chance);
            total += points;
            Assert.Equal(points > 0, reply.Code is SpinOutcome.CoinAndEvent or SpinOutcome.Event or >= SpinOutcome.SabotageAndEvent);
            Assert.True(reply.Code != SpinOutcome.SabotageAndEvent || reply.Sabotage != null);
            if (reply.Code >= SpinOutcome.SabotageAndEvent) continue;
            int shown = reply.Reels.Count(symbol => symbol == Symbol.SpecialItem || symbol == looksLike);
            Assert.Equal(shown == 0 ? 0 : EventItems.Points[shown - 1], points);
            Assert.False(looksLike != null && shown == 3, "Three dishes or rockets, and no Wild Spins or attack");
        }
        // Attacks that look like the event's item bring more points. They may, as they do so only during a short booster.
        Assert.InRange((double)total / spins, 0.5, looksLike == Symbol.Sabotage ? 1.3 : 0.9);
    }

    [Fact]
    public void AnAttackCountsAsThreeTacosOnlyWhileBothAreRockets()
    {
        using var player = new GameServer.ServerPlayer(new() { Level = 12, Days = 10, Events = [EventKind.LiveEvent] });
        Assert.Equal(EventItems.Points[0], PointsOfAttack());
        player.Act(turn => Prizes.Credit(turn, Trigger.EventReward, Boosters.Prize(BoosterKind.UltraAttack)));
        Assert.Equal(EventItems.Points[2], PointsOfAttack());

        long PointsOfAttack() => player.Act(turn =>
        {
            var reply = new SpinPlayResponseV6 { Code = SpinOutcome.Sabotage, Reels = [Symbol.Sabotage, Symbol.Sabotage, Symbol.Sabotage], Sabotage = new() };
            turn.Rules.OnSpin!(turn, 1, reply);
            return reply.Rewards.Single(reward => reward.Name == "event").Value;
        });
    }

    private static SurfaceColor KeyColor(LiveOpsGame game) => game.Find("SpinButton").Find("Key")!.Children.OfType<Panel>().First().Color;

    /// <summary>
    /// Spins once and wins this many points for the running event. The reels show the event's symbol, and the
    /// server counts the points by its own rule.
    /// </summary>
    private static void SpinFor(LiveOpsGame game, int points, double replyDelay = 0)
    {
        string item = game.Asset<LiveEventConfig>().Code;
        game.Server.Script = path => path != "spin" ? null : game.Server.Act(turn =>
        {
            LiveEvents.AddPoints(turn, points);
            var record = turn.Player.LiveEvent;
            return new ApiReply(200, WireJson.Write(new SpinPlayResponseV6
            {
                IsSuccess = true, Code = SpinOutcome.Event, Reels = [8, 8, 8], Rewards = [new("event", points)], State = States.Of(turn),
                Event = new()
                {
                    Name = item, CurrentMissionIndex = record.Mission, CurrentMilestoneIndex = record.Milestone,
                    CurrentPoint = record.Points, IsCompleted = record.IsCompleted,
                },
            }))
            { DelaySeconds = replyDelay };
        });
        game.Tap("SpinButton");
    }
}
