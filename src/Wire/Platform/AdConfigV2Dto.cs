namespace Bistro.Wire;

/// <summary>Which rewarded ads may be offered, under which placement names, and what they give. Every part is required.</summary>
public sealed class AdConfigV2Dto
{
    public int CountTotal { get; set; }
    public long EndOfDay { get; set; }
    public VideoPackPlacementConfigDto VideoPackConfig { get; set; } = new();
    public HeistRecoverConfigType HeistRecoverConfig { get; set; } = new();
    public SabotageRecoverPlacementConfigDto SabotageRecoverConfig { get; set; } = new();
    public DailySpinPlacementConfigDto DailySpinConfig { get; set; } = new();
    public DailyChefFoodPlacementConfigDto DailyChefFoodConfig { get; set; } = new();
    public EnergyGrindPlacementConfigDto EnergyGrindConfig { get; set; } = new();
    public CoinShopPlacementConfigDto CoinShopPlacementConfig { get; set; } = new();
    public EagleGameAdConfig EagleGameConfig { get; set; } = new();
    public ShellGameConfig ShellGameConfig { get; set; } = new();
}

public sealed class VideoPackPlacementConfigDto
{
    public bool IsAvailable { get; set; }
    public string PlacementId { get; set; } = "";
    public int Count { get; set; }

    /// <summary>How many ads the player may watch for this offer in a day.</summary>
    public int MaxCount { get; set; } = 1;
    public List<RewardDataObject> Rewards { get; set; } = [];
    public int Order { get; set; }
}

public sealed class HeistRecoverConfigType
{
    public bool IsAvailable { get; set; }
    public string PlacementId { get; set; } = "";
    public HeistRecoverThiefDto? Thief { get; set; }
    public List<RewardDataObject> Rewards { get; set; } = [];
    public long ElapsedTime { get; set; }
}

public sealed class HeistRecoverThiefDto
{
    public string? Id { get; set; }
    public string? FullName { get; set; }
    public string? Image { get; set; }
}

public sealed class SabotageRecoverPlacementConfigDto
{
    public bool IsAvailable { get; set; }
    public string PlacementId { get; set; } = "";

    /// <summary>The sabotaged item: "building", "farm", "vehicle" or "statue".</summary>
    public string? Structure { get; set; }
}

public sealed class DailySpinPlacementConfigDto
{
    public bool IsAvailable { get; set; }
    public string PlacementId { get; set; } = "";
}

public sealed class DailyChefFoodPlacementConfigDto
{
    public bool IsAvailable { get; set; }
    public string PlacementId { get; set; } = "";
}

public sealed class EnergyGrindPlacementConfigDto
{
    public string PlacementId { get; set; } = "";
    public int Count { get; set; }
    public List<RewardDataObject> Rewards { get; set; } = [];
    public int Order { get; set; }
}

public sealed class CoinShopPlacementConfigDto
{
    public bool IsAvailable { get; set; }
    public int Order { get; set; }
    public string PlacementId { get; set; } = "";
    public List<RewardDataObject> Rewards { get; set; } = [];
}

public sealed class EagleGameAdConfig
{
    public bool IsAvailable { get; set; }
}

public sealed class ShellGameConfig
{
    public bool IsAvailable { get; set; }
}

/// <summary>Tells the server that a rewarded ad was watched.</summary>
public sealed class PostWatchRequestBody
{
    /// <summary>A value of the feature that offered the ad, such as the number of the chef to feed.</summary>
    public string? Data { get; set; }

    public AdInfoInternal? Analytics { get; set; }
}

/// <summary>The reply to a watched ad. A placement that has more to say uses a derived class.</summary>
public class AdWatchResponse
{
    /// <summary>False while the ad is not confirmed: the client then asks again.</summary>
    public bool IsCallbackSuccess { get; set; }

    public bool IsSuccess { get; set; }
    public bool IsPaid { get; set; }
    public AdConfigV2Dto? AdConfig { get; set; }
    public StateDto? State { get; set; }
}

/// <summary>What the ad service says about the ad that was just watched, for analytics.</summary>
public sealed class AdInfoInternal
{
    public string? AdUnitIdentifier { get; set; }
    public string? AdFormat { get; set; }
    public string? NetworkName { get; set; }
    public string? NetworkPlacement { get; set; }
    public string? Placement { get; set; }
    public string? CreativeIdentifier { get; set; }
    public double? Revenue { get; set; }
    public string? RevenuePrecision { get; set; }
    public long? LatencyMillis { get; set; }
    public string? DspName { get; set; }
}
