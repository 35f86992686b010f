using Bistro.Wire;

namespace Bistro.Game.Framework;

/// <summary>A feature in which the player collects points, passes milestones and completes one mission after the other.</summary>
public abstract class ConfigWithMissions : Config
{
    public bool HasMission;
    public int PreviousMissionIndex, PreviousMilestoneIndex;

    /// <summary>
    /// The index of the mission that the progress bar showed last. In the token wheel, it is the index of the final mission.
    /// </summary>
    public int LastMissionIndex;

    public long PreviousPoint;

    /// <summary>Whether the goals of the missions count from the start of the event, not from the mission before.</summary>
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
    public long LastPointGoal => Missions.Count == 0 ? 0 : MissionMilestonePointGoal(Missions.Count - 1, 0);
    public RewardData CurrentRewardData => GetRewardData(CurrentMissionIndex, CurrentMilestoneIndex);
    public RewardData CurrentTieredRewardData => Missions[CurrentMissionIndex].Milestones[CurrentMilestoneIndex].TieredRewards;
    public RewardData PreviousRewardData => GetRewardData(PreviousMissionIndex, PreviousMilestoneIndex);
    public float CurrentPointGoalRatio => (float)Math.Min(CurrentPoint, CurrentPointGoal) / CurrentPointGoal;
    public string CurrentRatioText => $"{Math.Min(CurrentPoint, CurrentPointGoal)}/{CurrentPointGoal}";
    public string PreviousFullRatioText => MissionFullRatioText(PreviousMissionIndex, PreviousMilestoneIndex);

    /// <summary>The sum of all goals from the first mission to the current milestone of the current mission.</summary>
    public long PointGoalCumulative => Missions.Take(CurrentMissionIndex + 1)
        .Sum(mission => mission.Milestones.Take(CurrentMilestoneIndex + 1).Sum(milestone => milestone.PointGoal));

    public long PointGoalTotal => Missions.Sum(mission => mission.Milestones.Sum(milestone => milestone.PointGoal));

    /// <summary>How many points the current mission alone asks for.</summary>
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

    public Mission GetMission(int mission) => Missions[mission];
    public Milestone GetMilestone(int mission, int milestone) => Missions[mission].Milestones[milestone];
    public RewardData GetRewardData(int mission, int milestone) => Missions[mission].Milestones[milestone].Rewards;
    public long MissionMilestonePointGoal(int mission, int milestone) => Missions[mission].Milestones[milestone].PointGoal;
    public long PointGoalOfMissionMilestone(int mission) => MissionMilestonePointGoal(Math.Min(mission, Missions.Count - 1), 0);
    public int TotalMilestoneCount() => Missions.Sum(mission => mission.Milestones.Count);

    /// <summary>Whether the player has reached the goal of the last mission. Also true if there are no missions.</summary>
    public bool IsLastMissionCompleted() => CurrentMissionIndex >= Missions.Count - 1 && CurrentPoint >= LastPointGoal;

    public bool IsLastMissionCompletedV2() => Missions.Count == CurrentMissionIndex + 1 && CurrentPoint >= CurrentPointGoal;
    public int TotalMissionCount() => Missions.Count;
    public long GetCurrentPointGoalNonCalculated() => MissionMilestonePointGoal(LastMissionIndex, 0);

    public string MissionFullRatioText(int mission, int milestone) =>
        $"{MissionMilestonePointGoal(mission, milestone)}/{MissionMilestonePointGoal(mission, milestone)}";

    /// <summary>How many points this mission alone asks for, if the goals are running totals. 0 if there is no such mission.</summary>
    public long GetMissionPointGoal(int mission) => mission < 0 || mission >= Missions.Count
        ? 0
        : PointGoalOfMissionMilestone(mission) - (mission > 0 ? PointGoalOfMissionMilestone(mission - 1) : 0);

    /// <summary>The points that the player has made within this mission; for the first one, all points so far.</summary>
    public long GetMissionPoint(int mission)
    {
        if (mission <= 0) return CurrentPoint;
        if (mission == CurrentMissionIndex) return CurrentPoint - PointGoalOfMissionMilestone(mission - 1);
        return mission < CurrentMissionIndex ? GetMissionPointGoal(mission) : 0;
    }

    public virtual long GetCurrentPoint() => CurrentPoint;

    /// <summary>The goal of the current milestone, or the last mission's goal once everything is completed.</summary>
    public virtual long GetCurrentPointGoal() => IsLastMissionCompleted() ? LastPointGoal : CurrentPointGoal;

    /// <summary>How many milestones of all missions the player's points reach.</summary>
    public virtual int CompletedMilestoneCountRegardingCurrentMissionPoints() =>
        Missions.Sum(mission => mission.Milestones.Count(milestone => milestone.PointGoal <= CurrentPoint));
}
