using System.Text.Json.Serialization;

namespace Bistro.Wire;

public enum TrailStepType { Empty, Milestone, Coin, Energy, DoubleMove }

/// <summary>
/// Says what lies on the steps between the trail's milestones. The server pays by this rule, and the board shows the same. The trail is cut
/// into sections of equal length, and each kind of prize has patterns that follow each other from section to section.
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
    /// <summary>The number of steps on the trail from the milestone before to this one.</summary>
    public int PointGoal { get; set; }
    public List<RewardDataObject> Rewards { get; set; } = [];
}

/// <summary>A slice of the trail's wheel that multiplies the steps of the next turn.</summary>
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

    /// <summary>How many steps the player moves on the trail, with bet and bonus. On a double move, he moves as far once more.</summary>
    public int OutcomeValue { get; set; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public BonusHitDto? BonusHit { get; set; }

    /// <summary>What lies on the trail's step where the first move ends, as a value of TrailStepType.</summary>
    public int StepType { get; set; }
    public List<MilestoneRewardDto> MilestoneRewards { get; set; } = [];
    public List<StepRewardDto>? StepRewards { get; set; }
    public TrailConfigExternal? Config { get; set; }
    public StateDto? State { get; set; }
}

public sealed record MilestoneRewardDto(RewardData? PendingReward);

/// <summary>Says only that the player has won something on a step. The reward itself is among the pending rewards.</summary>
public sealed class StepRewardDto;

public sealed partial class InitPlayerV5
{
    public PlayerTrailConfig? Trail { get; set; }
}

public sealed partial class InitConfigV5
{
    public TrailConfigExternal? Trail { get; set; }
}
