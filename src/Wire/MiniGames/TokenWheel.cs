using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    [JsonPropertyName("zuvoWheel")]
    public TokenWheelPlayer? TokenWheel { get; set; }
}

public sealed partial class InitConfigV5
{
    [JsonPropertyName("zuvoWheel")]
    public TokenWheelData? TokenWheel { get; set; }
}

public sealed class TokenWheelConfigDto
{
    public bool IsFeatureAvailable { get; set; }
    public TokenWheelPlayer? Player { get; set; }
    public TokenWheelData? Config { get; set; }
}

public sealed class TokenWheelPlayer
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
public sealed class TokenWheelData
{
    public bool IsEventActive { get; set; }
    public string? EventId { get; set; }
    public long? EndTime { get; set; }
    public List<TokenWheelLevel>? Levels { get; set; }
    public List<TokenWheelJackpot>? Jackpots { get; set; }
    public List<TokenWheelMission>? Missions { get; set; }
    public int FloatingIconOrder { get; set; }
}

public sealed record TokenWheelLevel(int Level, List<TokenWheelReward>? Rewards);

/// <summary>One slice. A jackpot slice has no rewards of its own.</summary>
public sealed record TokenWheelReward(List<RewardDataObject>? Rewards, bool IsGrandPrize = false, bool IsJackpot = false);

public sealed record TokenWheelJackpot(List<TokenWheelJackpotLevel>? Levels);

/// <summary>The goal leads to the next level; the last one has 0.</summary>
public sealed record TokenWheelJackpotLevel(int PointGoal, RewardDataObject Reward);

public sealed record TokenWheelMission(int PointGoal, List<RewardDataObject>? Rewards, List<RewardDataObject>? TieredRewards);

public sealed class TokenWheelSpinResponse
{
    public bool IsFeatureAvailable { get; set; }
    public bool IsEventActive { get; set; }
    public bool IsSuccess { get; set; }
    public int? RewardIndex { get; set; }

    /// <summary>Empty for a jackpot.</summary>
    public List<RewardDataObject>? Rewards { get; set; }
    public TokenWheelPlayer? Player { get; set; }
    public StateDto? State { get; set; }
}
