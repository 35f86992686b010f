using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>One stage of a feature's progression, with the milestones on its way.</summary>
public sealed class Mission
{
    public long Points { get; set; }

    [JsonPropertyName("pointsGoal")]
    public long PointGoal { get; set; }

    public List<Milestone> Milestones { get; set; } = [];
}

/// <summary>A number of points and what the player gets for reaching it.</summary>
public sealed class Milestone : IJsonOnDeserialized
{
    public long Id { get; set; }
    public long? Type { get; set; } = 0;
    public long PointGoal { get; set; }

    [JsonPropertyName("rewards")]
    public List<RewardDataObject> RewardsDto { get; set; } = [];

    [JsonPropertyName("tieredRewards")]
    public List<RewardDataObject> TieredRewardsDto { get; set; } = [];

    [JsonPropertyName("boostRewards")]
    public List<RewardDataObject> BoostRewardsDto { get; set; } = [];

    [JsonIgnore]
    public RewardData Rewards { get; set; } = new();

    [JsonIgnore]
    public RewardData TieredRewards { get; set; } = new();

    [JsonIgnore]
    public RewardData BoostRewards { get; set; } = new();

    /// <summary>What the player gets for buying this milestone, in a feature that sells its milestones.</summary>
    [JsonIgnore]
    public RewardData? IAPRewards { get; set; }

    void IJsonOnDeserialized.OnDeserialized()
    {
        Type ??= 0;
        Rewards = new RewardData { ContainedRewards = RewardsDto ??= [] };
        TieredRewards = new RewardData { ContainedRewards = TieredRewardsDto ??= [] };
        BoostRewards = new RewardData { ContainedRewards = BoostRewardsDto ??= [] };
    }
}
