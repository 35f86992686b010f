using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>A countdown to an end time that the server gave. It raises its events when it has run out.</summary>
public sealed class CountdownData : Asset
{
    public LongVariable ServerTime = null!;
    public CountdownDataHolder CountdownDataHolder = null!;

    /// <summary>The end of the countdown as server time in milliseconds; 0 means no end time.</summary>
    public long EndTime;

    /// <summary>How many whole seconds of the countdown are left; 0 means ended or not running.</summary>
    public long RemainingTimeCountdown;

    public List<GameEvent> CountdownEndEvents { get; } = [];

    /// <summary>The running calls that raise the countdown's end events one second after its end.</summary>
    internal Routine[] EventsToRaise { get; set; } = [];

    protected override void OnLoaded() => CountdownDataHolder.List.Add(this);

    /// <summary>Starts the countdown to this server time in milliseconds. With less than a second left, it counts as ended.</summary>
    public void SetEndTime(long endTime)
    {
        EndTime = endTime;
        UpdateRemainingTime();
    }

    internal void UpdateRemainingTime()
    {
        long left = EndTime - ServerTime.Value;
        RemainingTimeCountdown = left < 1000 ? 0 : left / 1000;
    }
}

/// <summary>The list of all countdowns in the game.</summary>
public sealed class CountdownDataHolder : Asset
{
    public List<CountdownData> List { get; } = [];
}
