using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// What the server currently offers of one feature, and how far the player is in it. Replies fill it; screens, popups and the feature's
/// icon read it.
/// </summary>
public class Config : Asset
{
    public const long UsualCountdownBuffer = 300_000;

    /// <summary>The server's id of the event, offer or season that runs now.</summary>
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

    /// <summary>The place of the feature's icon in the order of the icons beside the slot machine.</summary>
    public int FloatingIconOrder;

    /// <summary>Whether the feature's icon shows GetCount and GetMaxCount.</summary>
    public bool HasLimitedCount;

    /// <summary>How many milliseconds earlier than the server the game ends the feature, so that no request comes too late.</summary>
    public long CountdownBufferAmount = UsualCountdownBuffer;

    public virtual bool GetAvailability() => IsAvailable;
    public virtual int GetCount() => 0;
    public virtual int GetMaxCount() => 0;
    public virtual bool IsCountdownEnabled() => IsAvailable;
    public virtual long GetCountdownBuffer() => CountdownBufferAmount;

    /// <summary>Starts the countdown. It ends a little before the end that the server gave; see GetCountdownBuffer.</summary>
    public void SetEndTime(long serverEndTime) => CountdownData.SetEndTime(serverEndTime - GetCountdownBuffer());
}

/// <summary>The config of each popup and feature icon, by their identifier.</summary>
public sealed class StringVariableConfigDictionary : Asset
{
    public Dictionary<StringVariable, Config> Elements { get; } = [];
}
