namespace Bistro.GameServer.Calendar;

/// <summary>The saved time of the world. It follows the machine's clock, but never goes back, so that rules can rely on it.</summary>
public sealed class WorldClock
{
    public long BeganAt { get; set; }
    public int DaysAhead { get; set; }

    /// <summary>The world's time at the last request, without the days that a test scenario has added.</summary>
    public long Time { get; set; }

    /// <summary>The time of the machine's clock at the last request.</summary>
    public long MachineTime { get; set; }

    /// <summary>
    /// By how many milliseconds the world's time was ahead of the machine's clock before that clock was set back. Begins with 0, and only
    /// has leads that are larger than those before. They are forgotten when the clock is set right again.
    /// </summary>
    public List<long> LeadsBefore { get; set; } = [0];

    public static WorldClock StartingAt(long machineTime) =>
        new() { BeganAt = machineTime - machineTime % Millis.Day, Time = machineTime, MachineTime = machineTime };

    /// <summary>
    /// Moves the world's time on by the time that has passed on the machine's clock, and returns it. If that clock is set back, the world's
    /// time still goes on. When the clock is later set right again, even if not exactly, the same time isn't added twice.
    /// </summary>
    public long Advance(long machineTime, int daysAhead)
    {
        long lead = Time - MachineTime, passed = machineTime - MachineTime;
        if (passed < 0 && lead > LeadsBefore[^1]) LeadsBefore.Add(lead);
        int regained = LeadsBefore.FindIndex(before => Time - (machineTime + before) < Math.Min(passed / 20, Millis.Day));
        if (regained < 0)
        {
            Time += Math.Max(0, passed);
        }
        else
        {
            Time = Math.Max(Time, machineTime + LeadsBefore[regained]);
            LeadsBefore.RemoveRange(regained + 1, LeadsBefore.Count - regained - 1);
        }
        MachineTime = machineTime;
        DaysAhead = Math.Max(DaysAhead, daysAhead);
        return Time + DaysAhead * Millis.Day;
    }
}
