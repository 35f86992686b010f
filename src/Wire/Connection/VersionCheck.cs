namespace Bistro.Wire;

/// <summary>The first question of every start: may this version play?</summary>
public sealed class VersionCheckRequest
{
    public int DeviceType { get; set; }
    public string? AppVersion { get; set; }
}

public sealed class VersionCheckResponse
{
    public bool MustUpdate { get; set; }
    public bool CanUpdate { get; set; }
    public bool UnderMaintenance { get; set; }

    /// <summary>The highest restaurant level this version can show.</summary>
    public int MaxLevelByVersion { get; set; }

    /// <summary>
    /// Which world the server holds. What the game remembers of its player belongs to it, and not to the address, at which another may answer
    /// tomorrow.
    /// </summary>
    public string? World { get; set; }
}
