using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>A countdown to an end time that the server gave. It ticks by itself and raises its events when it runs out.</summary>
public sealed class CountdownData : Asset
{
    public LongVariable ServerTime = null!;
    public CountdownDataHolder CountdownDataHolder = null!;

    /// <summary>Server milliseconds; 0 means no end time.</summary>
    public long EndTime;

    /// <summary>Whole seconds left; 0 means ended or not running.</summary>
    public long RemainingTimeCountdown;

    public List<GameEvent> CountdownEndEvents { get; } = [];

    /// <summary>Those of its last end, from then until a second later.</summary>
    internal Routine[] EventsToRaise { get; set; } = [];

    protected override void OnLoaded() => CountdownDataHolder.List.Add(this);

    /// <summary>Starts the countdown. With less than a second left it is over already.</summary>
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

/// <summary>Every countdown of the game.</summary>
public sealed class CountdownDataHolder : Asset
{
    public List<CountdownData> List { get; } = [];
}
