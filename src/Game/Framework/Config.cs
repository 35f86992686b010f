using Bistro.Engine;

namespace Bistro.Game.Framework;

/// What the server currently offers of one feature, and how far the player is in it. Filled from replies, read by screens,
/// popups and the feature's icon.
public class Config : Asset
{
    /// Names the event, offer or season that runs now.
    public string? ConfigId;

    public bool IsAvailable;
    public bool HasProgression;

    [Own]
    public CountdownData CountdownData = null!;

    [Own]
    public CountdownData CountdownDataNextClaim = null!;

    /// Raised when the player taps the feature's icon.
    [Own]
    public GameEvent OnButtonClickEvent = null!;

    /// Where the feature's icon stands beside the slot machine.
    public int FloatingIconOrder;

    /// The icon shows GetCount and GetMaxCount.
    public bool HasLimitedCount;

    /// Milliseconds by which the game ends a feature before the server does.
    public long CountdownBufferAmount = 300_000;

    public virtual bool GetAvailability() => IsAvailable;
    public virtual int GetCount() => 0;
    public virtual int GetMaxCount() => 0;
    public virtual bool IsCountdownEnabled() => IsAvailable;
    public virtual long GetCountdownBuffer() => CountdownBufferAmount;

    /// Starts the countdown to the end that the server gave.
    public void SetEndTime(long serverEndTime) => CountdownData.SetEndTime(serverEndTime - GetCountdownBuffer());
}

/// The configs behind popups and feature icons, by their identifier.
public sealed class StringVariableConfigDictionary : Asset
{
    public Dictionary<StringVariable, Config> Elements { get; } = [];
}
