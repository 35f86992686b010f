using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Tests.Framework;

public sealed class MissionShareTests
{
    [Theory]
    [InlineData(-1, 0, 300)]
    [InlineData(1, 150, 150)]
    [InlineData(2, 200, 50)]
    [InlineData(3, 0, 0)]
    public void RunningTotalsAreSplitAmongTheMissions(int mission, long goal, long points)
    {
        var config = new Race { CurrentMissionIndex = 2, CurrentPoint = 300 };
        config.Missions.AddRange(new[] { 100, 250, 450 }.Select(total => new Mission { Milestones = [new() { PointGoal = total }] }));

        Assert.Equal((goal, points, 800),
            (config.GetMissionPointGoal(mission), config.GetMissionPoint(mission), config.PointGoalCumulative));
    }

    private sealed class Race : ConfigWithMissions;
}
