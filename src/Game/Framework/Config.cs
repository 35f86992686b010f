using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// What the server currently offers of one feature, and how far the player is in it. Filled from replies, read by screens,
/// popups and the feature's icon.
/// </summary>
public class Config : Asset
{
    public const long UsualCountdownBuffer = 300_000;

    /// <summary>Names the event, offer or season that runs now.</summary>
    public string? ConfigId;

    public bool IsAvailable;
    public bool HasProgression;

    [Own]
    public CountdownData CountdownData = null!;

    [Own]
    public CountdownData CountdownDataNextClaim = null!;

    /// <summary>Raised when the player taps the feature's icon.</summary>
    [Own]
    public GameEvent OnButtonClickEvent = null!;

    /// <summary>Where the feature's icon stands beside the slot machine.</summary>
    public int FloatingIconOrder;

    /// <summary>The icon shows GetCount and GetMaxCount.</summary>
    public bool HasLimitedCount;

    /// <summary>Milliseconds by which the game ends a feature before the server does, so that no request comes too late.</summary>
    public long CountdownBufferAmount = UsualCountdownBuffer;

    public virtual bool GetAvailability() => IsAvailable;
    public virtual int GetCount() => 0;
    public virtual int GetMaxCount() => 0;
    public virtual bool IsCountdownEnabled() => IsAvailable;
    public virtual long GetCountdownBuffer() => CountdownBufferAmount;

    /// <summary>Starts the countdown to the end that the server gave.</summary>
    public void SetEndTime(long serverEndTime) => CountdownData.SetEndTime(serverEndTime - GetCountdownBuffer());
}

/// <summary>The configs behind popups and feature icons, by their identifier.</summary>
public sealed class StringVariableConfigDictionary : Asset
{
    public Dictionary<StringVariable, Config> Elements { get; } = [];
}
