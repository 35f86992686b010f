using Bistro.Engine;
using Bistro.Game.Raids;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Ui;

public sealed class ProgressBarTests : IDisposable
{
    private const string Filled = "UIProgressBarFilled", TournamentReward = "CheckPendingRewardsTournamentMilestoneSingle";
    private const string Ended = "AnimationEndEventProgressBar", WorldReward = "RequestRewardCollectionForProgressCompletion";

    private readonly ClientGame game = new();
    private readonly TournamentConfig config = new() { Type = 1 };
    private readonly List<string> heard;

    public ProgressBarTests()
    {
        heard = game.Hear(Filled, TournamentReward, Ended, WorldReward);
        foreach (int goal in new[] { 100, 300, 600, 1000 }) config.Missions.Add(new() { Milestones = [Milestone(goal)] });
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0, 150, 0.5f, 1, "150/100")]
    [InlineData(1, 150, 0.5f, 0.5f, "150/300")]
    [InlineData(2, 150, 0, 0.25f, "150/300")]
    public void MissionsWrapOnceHoweverManyWereCompleted(int mission, int points, float seconds, float fill, string words)
    {
        var bar = game.Put(new UIProgressBarController { ProgressConfig = config });
        bar.SetSliderValueInstantFromConfig(0.2f);
        Score(mission, points);
        bar.SetSliderValueWithConfig(seconds);
        bar.SetSliderTextScramble(seconds);
        game.Advance(2 * seconds + 0.1);

        Assert.Equal((fill, words), (bar.GetSliderFillAmount(), bar.ProgressBarSlider.Text));
        Assert.Equal([Filled], heard);
    }

    [Theory]
    [InlineData(3, 700, 0.25f, "100/400")]
    [InlineData(4, 1200, 1, "400/400")]
    public void ATournamentBarHoldsTheGameUntilItHasPassedEveryGoal(int mission, int points, float fill, string words)
    {
        var bar = TournamentBar(ProgressionType.WaitForWholeCompletion);
        int ends = 0;
        Score(mission, points);
        bar.UpdateProgressBarWithTournamentConfig(() => ends++);
        game.Advance(mission * 1.6);
        Assert.True(game.IsLocked && heard.Count == 0);

        game.Advance(1.2);
        Assert.Equal((fill, words, mission), (bar.GetSliderFillAmount(), bar.ProgressBarSlider.Text, config.LastMissionIndex));
        Assert.Equal((false, 1, Filled), (game.IsLocked, ends, heard.Single()));
    }

    [Fact]
    public void ATournamentBarThatCollectsWaitsAtTheGoal()
    {
        // Turns off the game's own collector of rewards, which would let the bar go on at once, as no reward is waiting.
        game.Asset<GameEvent>(TournamentReward).EventListeners.Single(listener => listener.Response.Target is Asset).Disable();
        var bar = TournamentBar(ProgressionType.CollectRewardAtEachMilestoneReached);
        game.Raise("RewardBatchEnded");
        Assert.False(game.IsLocked);

        Score(1, 150);
        bar.UpdateProgressBarWithTournamentConfig();
        game.Advance(5);
        Assert.Equal((true, 1, TournamentReward), (game.IsLocked, bar.GetSliderFillAmount(), heard.Single()));

        game.Raise("RewardBatchEnded");
        game.Advance(1);
        Assert.Equal((false, "50/200"), (game.IsLocked, bar.ProgressBarSlider.Text));
        Assert.Equal([TournamentReward, Filled, TournamentReward], heard);
    }

    [Fact]
    public void MarkersStandWhereTheirGoalsAre()
    {
        var bar = game.Put(new UIProgressBarController());
        bar.UpdateProgressBarMilestonesRewardCalendar(10,
            [(10, Milestone(1).Rewards), (20, Milestone(1).Rewards), (30, Milestone(1).Rewards)]);
        Assert.Equal([false, true, true], bar.ProgressDays.Select(marker => marker.UIRewardBackground.ShouldEnableHalo));
        Assert.Equal(0.95f * 495, bar.ProgressDays[2].Position.X, 0.01f);

        bar.UpdateProgressBarMilestonesAchievement([Milestone(20), Milestone(100)], hangsLow: true);
        var marker = Assert.Single(bar.ProgressDays, marker => marker.IsActive);
        Assert.Equal((114, 66.2f), (MathF.Round(marker.Position.X), marker.Position.Y));
        Assert.Equal("20", marker.MilestoneTexts.Value);
    }

    [Theory]
    [InlineData(ProgressionType.CollectRewardAtEachMilestoneReached, 0, 0, 0, 0, "0%")]
    [InlineData(ProgressionType.CollectRewardAtEachMilestoneReached, 0, 0, 40, 0, "40%")]
    [InlineData(ProgressionType.CollectRewardAtEachMilestoneReached, 0, 1, 150, 1, "75%")]
    [InlineData(ProgressionType.CollectRewardAtEachMilestoneReached, 2, 0, 60, 2, "10%")]
    [InlineData(ProgressionType.CollectRewardAtEachMilestoneReached, 3, 0, 1000, 1, null)]
    [InlineData(ProgressionType.WaitForWholeCompletion, 2, 0, 60, 0, "10%")]
    [InlineData(ProgressionType.WaitForWholeCompletion, 3, 0, 1000, 0, null)]
    public void AWorldBarAlwaysComesToAnEnd(ProgressionType type, int mission, int milestone, int points, int rewards, string? words)
    {
        config.Missions[0].Milestones.Add(Milestone(200));
        var bar = game.Put(new WorldProgressBarController
        {
            Config = config, CurrentProgressionType = type, Object = { Size = new(400, 40) },
        });
        bar.InitialProgressBarUpdate();
        Score(mission, points);
        config.CurrentMilestoneIndex = milestone;
        bar.CheckForChangeInProgress();
        for (int i = 0; i < 4; i++)
        {
            game.Advance(2.5);
            bar.ReceivedProgressRewardCollectionEnd();
        }

        Assert.Equal([.. Enumerable.Repeat(WorldReward, rewards), Ended], heard);
        Assert.Equal((false, words), (game.IsLocked, bar.Object.Words().SingleOrDefault()));
    }

    [Fact]
    public void AWorldBarFollowsAConfigThatStartsAnew()
    {
        var bar = game.Put(new WorldProgressBarController { Config = config, Object = { Size = new(400, 40) } });
        Score(2, 300);
        bar.InitialProgressBarUpdate();
        Score(0, 10);
        bar.CheckForChangeInProgress();
        Assert.Equal((false, "10%", Ended), (game.IsLocked, bar.ProgressBarBase.Text, heard.Single()));
    }

    [Fact]
    public void SmallFillsAreMadeVisible()
    {
        float[] fills =
        [
            FillShaping.BufferValue(0.02f, 0.04f), FillShaping.BufferValue(0.5f, 0.04f), FillShaping.ConvergeValue(0.01f, 2, 0.25f),
            FillShaping.ConvergeValue(0.09f, 2, 0.25f), FillShaping.ConvergeValue(0.3f, 2, 0.25f),
            FillShaping.ConvergeValueLog(0.1f, 10, 0.5f),
        ];
        Assert.Equal([0.04, 0.52, 0.1, 0.25, 0.3, 0.28], fills.Select(fill => Math.Round(fill, 2)));
    }

    private static Milestone Milestone(long goal) => new() { PointGoal = goal, Rewards = new() { ContainedRewards = [new("energy", 10)] } };

    private void Score(int mission, long points) => (config.CurrentMissionIndex, config.CurrentPoint) = (mission, points);

    private UIProgressBarController TournamentBar(ProgressionType type)
    {
        var bar = game.Put(new UIProgressBarController { ProgressConfig = config, CurrentProgressionType = type });
        bar.UpdateProgressBarInitialWithTournamentConfig();
        return bar;
    }
}
