namespace Bistro.Wire;

/// <summary>Asks, at every start of the game, whether this version may still be played.</summary>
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
    /// The id of the world that the server holds. What the client remembers of the player belongs to this world, not to the server's
    /// address, where another world may be found tomorrow.
    /// </summary>
    public string? World { get; set; }
}
