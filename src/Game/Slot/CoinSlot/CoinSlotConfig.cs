using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>The state of the coin slot event, in which the player bets coins and completes missions with one milestone each.</summary>
public sealed class CoinSlotConfig : ConfigWithMissions
{
    public enum MissionType { SpinXTimes, WinXCoins, WinXCoinsInBonus }

    public bool IsActive, IsMissionsCompleted;
    public int CurrentSagaStep;

    /// <summary>The end of the coin slot event, as server time in milliseconds.</summary>
    public long EndsAt;

    public MissionType CurrentMissionType;
    public long CurrentMissionAchievedAmount, CurrentMissionTargetAmount;

    /// <summary>What the slices of the coin slot's bonus wheel pay, as multiples of the bet.</summary>
    public List<int> WheelValues { get; set; } = [];

    /// <summary>The rows of the coin slot's pay table by their number. Each lists a symbol for each reel, or -1 for any symbol.</summary>
    public Dictionary<int, List<int>> CoinSlotResultMultipliersInfo { get; } = [];

    public override bool GetAvailability() => !IsMissionsCompleted && IsActive && IsAvailable;

    public override long GetCountdownBuffer() => 0;

    public override int CompletedMilestoneCountRegardingCurrentMissionPoints() =>
        Missions.Sum(mission => mission.Milestones.Count(milestone => milestone.PointGoal <= CurrentSagaStep));
}
