using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// The running live event: the player collects its item on the reels.
public sealed class LiveEventConfig : ConfigWithMissions
{
    public FeatureUnlockController FeatureUnlockController = null!;

    /// The player has finished every mission.
    public bool IsCompleted;

    /// Which of the live events this is.
    public int EventIndex;

    /// The item's name, for analytics.
    public string Code = "";

    /// The points for one, two and three items on the reels.
    public List<int> SpinRewards { get; private set; } = [];

    /// There is an event, and a mission to show of it.
    public bool HasCurrentMission => GetAvailability() && CurrentMissionIndex >= 0 && CurrentMissionIndex < Missions.Count;

    public override bool GetAvailability() => IsAvailable && FeatureUnlockController.IsLiveEventEnabled();

    /// The server ends the event when the game does.
    public override long GetCountdownBuffer() => 0;

    /// Takes an event that runs.
    public void ParseLiveEventConfig(LiveEventDescription description, int eventIndex, LiveEventDto progress)
    {
        (ConfigId, Code, EventIndex) = (description.Id ?? ConfigId, description.Item?.Code ?? Code, eventIndex);
        (CurrentMissionIndex, CurrentMilestoneIndex) = (progress.CurrentMissionIndex, progress.CurrentMilestoneIndex);
        (CurrentPoint, IsCompleted) = (progress.CurrentPoint, progress.IsCompleted);
        SpinRewards = description.SpinRewards ?? [];
        Missions.Clear();
        Missions.AddRange((description.Missions ?? []).Select((mission, i) => new Mission
        {
            Points = mission.Points,
            PointGoal = mission.PointGoal,
            Milestones = [.. (mission.Milestones ?? []).Select((milestone, j) => Parse(milestone, $"LiveEventReward_{ConfigId}_{i}_{j}"))],
        }));
    }

    private static Milestone Parse(PlayerMilestone milestone, string id)
    {
        const int trigger = (int)EnumVariablesRewardTriggers.Enums.EventReward;
        return new()
        {
            PointGoal = milestone.PointGoal,
            Rewards = new(id, trigger, milestone.Reward),
            BoostRewards = milestone.BlastReward == null ? new() : new(id, trigger, milestone.BlastReward),
        };
    }
}
