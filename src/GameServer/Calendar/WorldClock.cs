namespace Bistro.GameServer.Calendar;

/// <summary>The saved time of the world. It follows the machine's clock but never goes back, so no rule has to fear that.</summary>
public sealed class WorldClock
{
    /// <summary>Longer than a player sleeps, and shorter than the day by which a clock is set wrong.</summary>
    private const long LongestNight = 20 * Millis.Hour;

    public long BeganAt { get; set; }
    public int DaysAhead { get; set; }

    /// <summary>The world's time at the last request, without the days ahead.</summary>
    public long Time { get; set; }

    /// <summary>What the machine's clock showed then.</summary>
    public long MachineTime { get; set; }

    public static WorldClock StartingAt(long machineTime) =>
        new() { BeganAt = machineTime - machineTime % Millis.Day, Time = machineTime, MachineTime = machineTime };

    /// <summary>
    /// While the machine's clock is behind, the world goes on at its pace. A long step forward has either put that clock right,
    /// or the game was closed for long: the world then waits until both agree, so that no way to set a clock moves it further ahead.
    /// </summary>
    public long Advance(long machineTime, int daysAhead)
    {
        long ahead = Time - MachineTime, passed = machineTime - MachineTime;
        Time = passed > Math.Min(ahead / 2, LongestNight) ? Math.Max(Time, machineTime) : Time + Math.Max(0, passed);
        MachineTime = machineTime;
        DaysAhead = Math.Max(DaysAhead, daysAhead);
        return Time + DaysAhead * Millis.Day;
    }
}
