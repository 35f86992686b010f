namespace Bistro.Wire;

public sealed class GetAllPendingRewardsResponseDto
{
    public List<RewardData> PendingRewards { get; set; } = [];
}

public sealed class CollectManyPendingRewardsBody
{
    public List<string> RewardIds { get; set; } = [];
}

public sealed class CollectManyByIdsResponseDto
{
    /// <summary>What the player has got, with one entry for each collected bundle of rewards.</summary>
    public List<CollectPendingRewardResultExternal> Collect { get; set; } = [];
    public StateDto? State { get; set; }
}

public sealed class CollectPendingRewardResultExternal
{
    public List<RewardDataObject> Rewards { get; set; } = [];

    /// <summary>What the merchant sells, if he came with the collected bundle.</summary>
    public List<MerchantDto>? Merchants { get; set; }
}

public sealed class MerchantDto
{
    public string Id { get; set; } = "";

    /// <summary>The price of the merchant's offer: a currency and its amount.</summary>
    public RewardDataObject Price { get; set; } = new();
    public RewardDataObject Reward { get; set; } = new();
}

public sealed class SabotageRecoverAdResponse : AdWatchResponse
{
    public AdRepairDto? Repair { get; set; }
}

public sealed class AdRepairDto
{
    public bool IsSuccess { get; set; }
}
