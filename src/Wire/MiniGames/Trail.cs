using System.Text.Json.Serialization;

namespace Bistro.Wire;

public enum TrailStepType { Empty, Milestone, Coin, Energy, DoubleMove }

/// <summary>
/// What lies on the steps between the milestones. The server pays by this rule and the board shows by it.
/// The trail is cut into intervals of one length, which take turns among the patterns of each kind.
/// </summary>
public sealed record TrailPatterns(
    int PatternLength, IReadOnlyList<List<int>> Coins, IReadOnlyList<List<int>> Energy, IReadOnlyList<List<int>> DoubleMoves)
{
    public TrailStepType TypeOf(int step) =>
        Holds(DoubleMoves, step) ? TrailStepType.DoubleMove
        : Holds(Energy, step) ? TrailStepType.Energy
        : Holds(Coins, step) ? TrailStepType.Coin
        : TrailStepType.Empty;

    private bool Holds(IReadOnlyList<List<int>> patterns, int step) =>
        PatternLength > 0 && patterns.Count > 0 && patterns[step / PatternLength % patterns.Count].Contains(step % PatternLength);
}

public sealed class TrailConfigExternal
{
    public bool IsAvailable { get; set; }
    public bool IsActive { get; set; }
    public string? EventId { get; set; }
    public int TrailItems { get; set; }
    public int CurrentTrailType { get; set; }
    public int CurrentTrailStep { get; set; }
    public List<int> WheelValues { get; set; } = [];
    public List<int> Bets { get; set; } = [];
    public int PatternLength { get; set; }
    public List<List<int>> CoinPatterns { get; set; } = [];
    public List<List<int>> EnergyPatterns { get; set; } = [];
    public List<List<int>> DoubleMovePatterns { get; set; } = [];
    public int CurrentMissionIndex { get; set; }
    public int CurrentMissionPoints { get; set; }
    public List<TrailMissionExternal> Missions { get; set; } = [];
    public int TrailLength { get; set; }
    public long? EventStartsAt { get; set; }
    public long? EventEndsAt { get; set; }
    public long? CoinValue { get; set; }
    public int? EnergyValue { get; set; }
    public int? FloatingIconOrder { get; set; }
    public List<BonusDto>? Bonuses { get; set; }
}

public sealed class TrailMissionExternal
{
    public List<TrailMilestoneExternal> Milestones { get; set; } = [];
}

public sealed class TrailMilestoneExternal
{
    /// <summary>Steps from the milestone before.</summary>
    public int PointGoal { get; set; }
    public List<RewardDataObject> Rewards { get; set; } = [];
}

/// <summary>A slice of the wheel that multiplies what the next turn brings.</summary>
public sealed record BonusDto(int Index, long Value);

public sealed record BonusHitDto(int Index, int Value);

public sealed class PlayerTrailConfig
{
    public bool IsCompleted { get; set; }
    public int TrailItems { get; set; }
    public int CurrentTrailStep { get; set; }
    public List<int> Bets { get; set; } = [];
    public int CurrentMissionIndex { get; set; }
}

public sealed record TrailSpinRequestBody(int Bet);

public sealed class TrailSpinResponse
{
    public bool IsSuccess { get; set; }
    public int OutcomeIndex { get; set; }

    /// <summary>The steps of the move, with bet and bonus. A double move makes them twice.</summary>
    public int OutcomeValue { get; set; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public BonusHitDto? BonusHit { get; set; }

    /// <summary>The TrailStepType of the step that the first move ends on.</summary>
    public int StepType { get; set; }
    public List<MilestoneRewardDto> MilestoneRewards { get; set; } = [];
    public List<StepRewardDto>? StepRewards { get; set; }
    public TrailConfigExternal? Config { get; set; }
    public StateDto? State { get; set; }
}

public sealed record MilestoneRewardDto(RewardData? PendingReward);

/// <summary>Only says that a reward waits among the pending ones.</summary>
public sealed class StepRewardDto;

public sealed partial class InitPlayerV5
{
    public PlayerTrailConfig? Trail { get; set; }
}

public sealed partial class InitConfigV5
{
    public TrailConfigExternal? Trail { get; set; }
}
