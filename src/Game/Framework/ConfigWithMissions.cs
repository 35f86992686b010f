using Bistro.Wire;

namespace Bistro.Game.Framework;

/// A feature in which the player collects points, passes milestones and completes one mission after the other.
public abstract class ConfigWithMissions : Config
{
    public bool HasMission;
    public int PreviousMissionIndex, PreviousMilestoneIndex;

    /// The last mission the player reached.
    public int LastMissionIndex;

    public long PreviousPoint;

    /// The first milestone goals of the missions are running totals.
    public bool DoesMissionPointsIncreaseCumulatively;

    private int currentMissionIndex, currentMilestoneIndex;
    private long currentPoint;

    public List<Mission> Missions { get; } = [];
    public Mission? CurrentMission { get; set; }

    public int CurrentMissionIndex
    {
        get => currentMissionIndex;
        set => (PreviousMissionIndex, currentMissionIndex) = (currentMissionIndex, value);
    }

    public int CurrentMilestoneIndex
    {
        get => currentMilestoneIndex;
        set => (PreviousMilestoneIndex, currentMilestoneIndex) = (currentMilestoneIndex, value);
    }

    public long CurrentPoint
    {
        get => currentPoint;
        set => (PreviousPoint, currentPoint) = (currentPoint, value);
    }

    public long CurrentPointGoal => MissionMilestonePointGoal(CurrentMissionIndex, CurrentMilestoneIndex);
    public long LastPointGoal => MissionMilestonePointGoal(Missions.Count - 1, 0);
    public RewardData CurrentRewardData => GetRewardData(CurrentMissionIndex, CurrentMilestoneIndex);
    public RewardData CurrentTieredRewardData => Missions[CurrentMissionIndex].Milestones[CurrentMilestoneIndex].TieredRewards;
    public RewardData PreviousRewardData => GetRewardData(PreviousMissionIndex, PreviousMilestoneIndex);
    public float CurrentPointGoalRatio => (float)Math.Min(CurrentPoint, CurrentPointGoal) / CurrentPointGoal;
    public string CurrentRatioText => $"{Math.Min(CurrentPoint, CurrentPointGoal)}/{CurrentPointGoal}";
    public long PointGoalTotal => Missions.Sum(mission => mission.Milestones.Sum(milestone => milestone.PointGoal));

    /// What the current mission alone asks for.
    public long PointGoal
    {
        get
        {
            if (DoesMissionPointsIncreaseCumulatively)
                return PointGoalOfMissionMilestone(CurrentMissionIndex)
                    - (CurrentMissionIndex > 0 ? PointGoalOfMissionMilestone(CurrentMissionIndex - 1) : 0);
            return MissionMilestonePointGoal(Math.Clamp(CurrentMissionIndex, 0, Missions.Count - 1), CurrentMilestoneIndex);
        }
    }

    public RewardData GetRewardData(int mission, int milestone) => Missions[mission].Milestones[milestone].Rewards;
    public long MissionMilestonePointGoal(int mission, int milestone) => Missions[mission].Milestones[milestone].PointGoal;
    public long PointGoalOfMissionMilestone(int mission) => MissionMilestonePointGoal(Math.Min(mission, Missions.Count - 1), 0);
    public int TotalMilestoneCount() => Missions.Sum(mission => mission.Milestones.Count);
    public bool IsLastMissionCompleted() => CurrentMissionIndex >= Missions.Count - 1 && CurrentPoint >= LastPointGoal;

    public virtual long GetCurrentPoint() => CurrentPoint;

    /// Stays at the last goal once everything is completed.
    public virtual long GetCurrentPointGoal() => IsLastMissionCompleted() ? LastPointGoal : CurrentPointGoal;

    /// Counts the milestones of all missions that the points reach.
    public virtual int CompletedMilestoneCountRegardingCurrentMissionPoints() =>
        Missions.Sum(mission => mission.Milestones.Count(milestone => milestone.PointGoal <= CurrentPoint));
}
