/*
 * Checks how a feature's config works out its end time, its goal and its progress from what the
 * server sends. The constructor gives PathConfig three missions with one milestone each, at 100,
 * 250 and 450 points, and the tests derive their numbers from these.
 */
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Tests.Framework;

public sealed class ConfigTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly PathConfig config;

    public ConfigTests()
    {
        config = game.Asset<PathConfig>();
        foreach (int goal in new[] { 100, 250, 450 })
            config.Missions.Add(new Mission { Milestones = [new Milestone { PointGoal = goal }] });
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void AFeatureEndsFiveMinutesBeforeTheServerSaysSo()
    {
        config.SetEndTime(1_000_000_000);
        // Times are in milliseconds, so five minutes take 300,000 from the server's value.
        Assert.Equal(999_700_000, config.CountdownData.EndTime);
        Assert.NotSame(config.CountdownData, game.Asset<OtherConfig>().CountdownData);
    }

    /// <summary>
    /// Mission 1 is the second one. Counted cumulatively its share is 250 - 100 = 150, otherwise
    /// its full 250. Index 7 lies past the end and falls back to the last mission.
    /// </summary>
    [Theory]
    [InlineData(1, true, 150)]
    [InlineData(1, false, 250)]
    [InlineData(7, false, 450)]
    public void TheGoalOfAMissionIsItsOwnShare(int mission, bool isCumulative, long goal)
    {
        config.CurrentMissionIndex = mission;
        config.DoesMissionPointsIncreaseCumulatively = isCumulative;
        Assert.Equal(goal, config.PointGoal);
    }

    [Fact]
    public void PointsBeyondTheGoalShowAsTheGoal()
    {
        config.CurrentPoint = 10;
        // The second assignment moves the 10 to PreviousPoint.
        config.CurrentPoint = 260;
        Assert.Equal(10, config.PreviousPoint);
        Assert.Equal(("100/100", 1f), (config.CurrentRatioText, config.CurrentPointGoalRatio));
        // The shown points stop at the goal, but milestones are counted with the real 260, which
        // passes 100 and 250.
        Assert.Equal(2, config.CompletedMilestoneCountRegardingCurrentMissionPoints());
    }

    [Fact]
    public void AMilestoneHoldsTheVeryRewardsItWasReadWith()
    {
        var milestone = WireJson.Read<Milestone>("""{"type": null, "pointGoal": 5, "rewards": [{"name": "coin", "value": 7}]}""");
        // A null type in the JSON is read as 0 instead of failing.
        Assert.Equal(0, milestone.Type);
        Assert.Equal(7, milestone.Rewards.GetCoinReward());
        Assert.Same(milestone.RewardsDto, milestone.Rewards.ContainedRewards);
    }

    private sealed class PathConfig : ConfigWithMissions;

    private sealed class OtherConfig : Config;
}
