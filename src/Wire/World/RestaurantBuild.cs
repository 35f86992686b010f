namespace Bistro.Wire;

public sealed class RestaurantBuildV2Request
{
    /// <summary>The item to build: "building", "farm", "vehicle" or "statue".</summary>
    public string? Structure { get; set; }
}

public sealed class RestaurantBuildV2Response
{
    public bool IsSuccess { get; set; }
    public string? Structure { get; set; }
    public StateDto? State { get; set; }
}

public sealed class RestaurantLevelUpV2Response
{
    public bool IsSuccess { get; set; }

    /// <summary>The energy limit on the new level.</summary>
    public EnergyConfig? Energy { get; set; }
    public ShieldConfig? Shield { get; set; }

    public StateDto? State { get; set; }
}
