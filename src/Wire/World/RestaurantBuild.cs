namespace Bistro.Wire;

public sealed class RestaurantBuildV2Request
{
    /// "building", "farm", "vehicle" or "statue".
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

    /// The limits of the new level.
    public EnergyConfig? Energy { get; set; }
    public ShieldConfig? Shield { get; set; }

    public StateDto? State { get; set; }
}
