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

    /// <summary>The level of the token wheel, counted from 1. All other positions in this message count from 0.</summary>
    public int WheelLevel { get; set; }
    public int? MissionIndex { get; set; }
    public long? MissionPoints { get; set; }

    /// <summary>For each slice of the token wheel's current level, whether the player has already won it.</summary>
    public List<bool>? ClaimedRewards { get; set; }
    public int JackpotIndex { get; set; }
    public int JackpotLevelIndex { get; set; }
    public int JackpotPoints { get; set; }
}

/// <summary>The token wheel's event and its prizes. It has either jackpots or missions.</summary>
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

/// <summary>One slice of the token wheel. A jackpot slice has no rewards of its own.</summary>
public sealed record TokenWheelReward(List<RewardDataObject>? Rewards, bool IsGrandPrize = false, bool IsJackpot = false);

public sealed record TokenWheelJackpot(List<TokenWheelJackpotLevel>? Levels);

/// <summary>One level of a jackpot. With PointGoal points it rises to the next level; the last level has 0.</summary>
public sealed record TokenWheelJackpotLevel(int PointGoal, RewardDataObject Reward);

public sealed record TokenWheelMission(int PointGoal, List<RewardDataObject>? Rewards, List<RewardDataObject>? TieredRewards);

public sealed class TokenWheelSpinResponse
{
    public bool IsFeatureAvailable { get; set; }
    public bool IsEventActive { get; set; }
    public bool IsSuccess { get; set; }
    public int? RewardIndex { get; set; }

    /// <summary>What the player has won at the token wheel; empty if he has hit a jackpot.</summary>
    public List<RewardDataObject>? Rewards { get; set; }
    public TokenWheelPlayer? Player { get; set; }
    public StateDto? State { get; set; }
}
