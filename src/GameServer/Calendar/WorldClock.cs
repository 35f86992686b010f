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

    public static WorldClock StartingAt(long machineTime) =>
        new() { BeganAt = machineTime - machineTime % Millis.Day, Time = machineTime, MachineTime = machineTime };

    /// <summary>While the machine's clock is behind, the world goes on at its pace; once it is put right, they agree again.</summary>
    public long Advance(long machineTime, int daysAhead)
    {
        bool isBehind = machineTime < Time - Millis.Minute;
        Time = isBehind ? Time + Math.Max(0, machineTime - MachineTime) : Math.Max(Time, machineTime);
        MachineTime = machineTime;
        DaysAhead = Math.Max(DaysAhead, daysAhead);
        return Time + DaysAhead * Millis.Day;
    }
}
