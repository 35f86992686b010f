namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public ArcadeConfigDto? Arcade { get; set; }
}

public sealed partial class InitPlayerV5
{
    public ArcadePlayerDto? Arcade { get; set; }
}

public sealed class ArcadeConfigDto
{
    public bool IsActive { get; set; }
    public string? EventId { get; set; }
    public List<ArcadeMissionDto>? Missions { get; set; }
    public long? EventEndsAt { get; set; }
    public int? FloatingIconOrder { get; set; }
}

public sealed record ArcadePlayerDto(int CurrentMissionIndex, int CurrentMissionPoints, List<ArcadeRowExternal>? Rows);

public sealed class ArcadeConfigExternal
{
    public bool IsActive { get; set; }
    public bool IsCompleted { get; set; }
    public string? EventId { get; set; }
    public int Tokens { get; set; }
    public int CurrentMissionIndex { get; set; }
    public int CurrentMissionPoints { get; set; }
    public List<ArcadeMissionDto>? Missions { get; set; }
    public List<ArcadeRowExternal>? Rows { get; set; }

    /// <summary>
    /// When the arcade's event ends. Some servers send this only in the first reply. A new event is then shown only after the next start.
    /// </summary>
    public long? EventEndsAt { get; set; }
    public int? FloatingIconOrder { get; set; }
}

public sealed record ArcadeMissionDto(List<ArcadeMilestoneDto>? Milestones);

public sealed record ArcadeMilestoneDto(int PointGoal, List<RewardDataObject>? Rewards, List<RewardDataObject>? TieredRewards);

public sealed record ArcadeRowExternal(bool IsAvailable, List<ArcadeItemExternal>? Items);

public sealed record ArcadeItemExternal(List<RewardDataObject>? Rewards);

public sealed record ArcadeReward(List<RewardDataObject>? Rewards);

public sealed class ArcadeClaimResult
{
    public bool IsSuccess { get; set; }
    public int PickedRowIndex { get; set; }

    /// <summary>The position of the arcade's picked item in its row.</summary>
    public int PickedItemIndex { get; set; }

    public ArcadeReward? ArcadeReward { get; set; }
    public ArcadeConfigExternal? Config { get; set; }
    public StateDto? State { get; set; }
}
