using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>
/// A bundle of rewards and the game event that granted it. Every reward in the game travels as one of these.
/// Bundles are shared by reference: who takes an item out of the list takes it out for every holder.
/// </summary>
public sealed class RewardData
{
    /// <summary>Makes an empty bundle. Its trigger is 0, which stands for the end of a tournament, until somebody sets another.</summary>
    public RewardData() => RewardTrigger = 0;

    [JsonConstructor]
    public RewardData(string? id, int? rewardTrigger, List<RewardDataObject>? containedRewards)
    {
        Id = id;
        RewardTrigger = rewardTrigger;
        ContainedRewards = containedRewards ?? [];
    }

    public string? Id { get; set; }

    /// <summary>Why the player got the bundle, as a value of Trigger; null if there is no reason.</summary>
    public int? RewardTrigger { get; set; }

    [JsonPropertyName("rewards")]
    public List<RewardDataObject> ContainedRewards { get; set; } = [];

    [JsonIgnore]
    public bool ContainsMiniGameReward =>
        ContainedRewards.Exists(item => item.Name is "shell_game" or "trail_game" or "eagle_game" or "pearl_game");

    [JsonIgnore]
    public bool ContainsDoubleMoveReward => ContainsReward("double_move");

    public bool ContainsReward(string name) => First(name) != null;

    public List<RewardDataObject> GetAllRewardsWithType(string name) => ContainedRewards.FindAll(item => item.Name == name);

    /// <summary>The amount of the first reward with this name; 0 if the bundle has none.</summary>
    public long GetRewardAmount(string name) => First(name)?.Value ?? 0;

    public long GetCoinReward() => GetRewardAmount("coin");
    public long GetDiamondReward() => GetRewardAmount("diamond");
    public long GetSkinReward() => GetRewardAmount("skin");
    public int GetEnergyReward() => unchecked((int)GetRewardAmount("energy"));
    public int GetTrailItemReward() => unchecked((int)GetRewardAmount("trail_item"));
    public int GetChefFoodReward() => unchecked((int)GetRewardAmount("chef_food"));
    public int GetChefExpReward() => unchecked((int)GetRewardAmount("chef_exp"));
    public long GetTotalCoinReward() => Total("coin");
    public long GetTotalEnergyReward() => Total("energy");

    public List<int> GetChestRewards() => GetAllRewardsWithType("chest").ConvertAll(chest => (int)chest.Value);

    /// <summary>The type of the bundle's first chest. Without a chest it is 1, the common chest.</summary>
    public int GetChestType() => (int)(First("chest")?.Value ?? 1);

    private RewardDataObject? First(string name) => ContainedRewards.Find(item => item.Name == name);

    private long Total(string name)
    {
        long total = 0;
        foreach (var item in ContainedRewards)
            if (item.Name == name) total += item.Value;
        return total;
    }
}

/// <summary>One reward: its kind, such as "coin", and the amount or, for a single thing such as a chest, its number.</summary>
public sealed class RewardDataObject
{
    public RewardDataObject()
    {
    }

    public RewardDataObject(string name, long value)
    {
        Name = name;
        Value = value;
    }

    public string? Name { get; set; }
    public long Value { get; set; }
}
