using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>The event in which a slot machine is played for coins, mission by mission. Every mission has one milestone.</summary>
public sealed class CoinSlotConfig : ConfigWithMissions
{
    public enum MissionType { SpinXTimes, WinXCoins, WinXCoinsInBonus }

    public bool IsActive, IsMissionsCompleted;
    public int CurrentSagaStep;

    /// <summary>In server milliseconds.</summary>
    public long EndsAt;

    public MissionType CurrentMissionType;
    public long CurrentMissionAchievedAmount, CurrentMissionTargetAmount;

    /// <summary>What the slices of the wheel pay, in bets.</summary>
    public List<int> WheelValues { get; set; } = [];

    /// <summary>The rows of the pay table: a symbol for each reel, or -1 where any other will do.</summary>
    public Dictionary<int, List<int>> CoinSlotResultMultipliersInfo { get; } = [];

    public override bool GetAvailability() => !IsMissionsCompleted && IsActive && IsAvailable;

    public override long GetCountdownBuffer() => 0;

    public override int CompletedMilestoneCountRegardingCurrentMissionPoints() =>
        Missions.Sum(mission => mission.Milestones.Count(milestone => milestone.PointGoal <= CurrentSagaStep));
}
