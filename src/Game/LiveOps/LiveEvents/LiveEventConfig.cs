using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>The running live event: the player collects its item on the reels.</summary>
public sealed class LiveEventConfig : ConfigWithMissions
{
    public FeatureUnlockController FeatureUnlockController = null!;

    /// <summary>Whether the player has finished every mission of the live event.</summary>
    public bool IsCompleted;

    /// <summary>The number of the live event, which decides its look and its title.</summary>
    public int EventIndex;

    /// <summary>The name of the live event's item, for analytics.</summary>
    public string Code = "";

    /// <summary>How many points one, two and three event items on the reels bring.</summary>
    public List<int> SpinRewards { get; private set; } = [];

    /// <summary>Whether a live event runs and has a mission to show.</summary>
    public bool HasCurrentMission => GetAvailability() && CurrentMissionIndex >= 0 && CurrentMissionIndex < Missions.Count;

    public override bool GetAvailability() => IsAvailable && FeatureUnlockController.IsLiveEventEnabled();

    /// <summary>0 milliseconds: the live event ends for the player at the same moment as on the server.</summary>
    public override long GetCountdownBuffer() => 0;

    /// <summary>Takes the running live event and the player's progress from a reply.</summary>
    public void ParseLiveEventConfig(LiveEventDescription description, int eventIndex, LiveEventDto progress)
    {
        ConfigId = description.Id ?? ConfigId;
        Code = description.Item?.Code ?? Code;
        EventIndex = eventIndex;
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
