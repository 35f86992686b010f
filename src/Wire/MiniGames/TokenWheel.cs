namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    public ZuvoWheelPlayer? ZuvoWheel { get; set; }
}

public sealed partial class InitConfigV5
{
    public ZuvoWheelData? ZuvoWheel { get; set; }
}

public sealed class ZuvoWheelConfigDto
{
    public bool IsFeatureAvailable { get; set; }
    public ZuvoWheelPlayer? Player { get; set; }
    public ZuvoWheelData? Config { get; set; }
}

public sealed class ZuvoWheelPlayer
{
    public bool IsFeatureAvailable { get; set; }

    /// <summary>From 1. All other places count from 0.</summary>
    public int WheelLevel { get; set; }
    public int? MissionIndex { get; set; }
    public long? MissionPoints { get; set; }

    /// <summary>One for each slice of the level.</summary>
    public List<bool>? ClaimedRewards { get; set; }
    public int JackpotIndex { get; set; }
    public int JackpotLevelIndex { get; set; }
    public int JackpotPoints { get; set; }
}

/// <summary>An event has either jackpots or missions.</summary>
public sealed class ZuvoWheelData
{
    public bool IsEventActive { get; set; }
    public string? EventId { get; set; }
    public long? EndTime { get; set; }
    public List<ZuvoWheelLevel>? Levels { get; set; }
    public List<ZuvoWheelJackpot>? Jackpots { get; set; }
    public List<ZuvoWheelMission>? Missions { get; set; }
    public int FloatingIconOrder { get; set; }
}

public sealed record ZuvoWheelLevel(int Level, List<ZuvoWheelReward>? Rewards);

/// <summary>One slice. A jackpot slice has no rewards of its own.</summary>
public sealed record ZuvoWheelReward(List<RewardDataObject>? Rewards, bool IsGrandPrize = false, bool IsJackpot = false);

public sealed record ZuvoWheelJackpot(List<ZuvoWheelJackpotLevel>? Levels);

/// <summary>The goal leads to the next level; the last one has 0.</summary>
public sealed record ZuvoWheelJackpotLevel(int PointGoal, RewardDataObject Reward);

public sealed record ZuvoWheelMission(int PointGoal, List<RewardDataObject>? Rewards, List<RewardDataObject>? TieredRewards);

public sealed class ZuvoWheelSpinResponse
{
    public bool IsFeatureAvailable { get; set; }
    public bool IsEventActive { get; set; }
    public bool IsSuccess { get; set; }
    public int? RewardIndex { get; set; }

    /// <summary>Empty for a jackpot.</summary>
    public List<RewardDataObject>? Rewards { get; set; }
    public ZuvoWheelPlayer? Player { get; set; }
    public StateDto? State { get; set; }
}
