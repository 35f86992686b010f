namespace Bistro.GameServer.Calendar;

/// <summary>The saved time of the world. It follows the machine's clock but never goes back, so no rule has to fear that.</summary>
public sealed class WorldClock
{
    public long BeganAt { get; set; }
    public int DaysAhead { get; set; }

    /// <summary>The world's time at the last request, without the days ahead.</summary>
    public long Time { get; set; }

    /// <summary>What the machine's clock showed then.</summary>
    public long MachineTime { get; set; }

    /// <summary>By how much the world was ahead whenever the machine's clock was set back, the least first.</summary>
    public List<long> LeadsBefore { get; set; } = [0];

    public static WorldClock StartingAt(long machineTime) =>
        new() { BeganAt = machineTime - machineTime % Millis.Day, Time = machineTime, MachineTime = machineTime };

    /// <summary>
    /// While the machine's clock is behind, the world goes on at its pace. A step forward means that the game was closed, or that this
    /// clock is right again: then it is about where it would be, had nobody set it back, and the world has nothing to catch up with.
    /// It may be out by a little, after years by a day, as one that was in another time zone before. More would take a night's time, and
    /// so its energy, from who was only away.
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
