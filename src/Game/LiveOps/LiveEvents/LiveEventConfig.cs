using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>The running live event: the player collects its item on the reels.</summary>
public sealed class LiveEventConfig : ConfigWithMissions
{
    public FeatureUnlockController FeatureUnlockController = null!;

    /// <summary>The player has finished every mission.</summary>
    public bool IsCompleted;

    /// <summary>Which of the live events this is.</summary>
    public int EventIndex;

    /// <summary>The item's name, for analytics.</summary>
    public string Code = "";

    /// <summary>The points for one, two and three items on the reels.</summary>
    public List<int> SpinRewards { get; private set; } = [];

    /// <summary>There is an event, and a mission to show of it.</summary>
    public bool HasCurrentMission => GetAvailability() && CurrentMissionIndex >= 0 && CurrentMissionIndex < Missions.Count;

    public override bool GetAvailability() => IsAvailable && FeatureUnlockController.IsLiveEventEnabled();

    /// <summary>The server ends the event when the game does.</summary>
    public override long GetCountdownBuffer() => 0;

    /// <summary>Takes an event that runs.</summary>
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
        const int trigger = (int)Trigger.EventReward;
        return new()
        {
            PointGoal = milestone.PointGoal,
            Rewards = new(id, trigger, milestone.Reward),
            BoostRewards = milestone.BlastReward == null ? new() : new(id, trigger, milestone.BlastReward),
        };
    }
}
