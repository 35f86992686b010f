using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Bistro.Benchmarks;

/// <summary>Makes the lines of the table: one thing measured, one line.</summary>
public static class Measure
{
    private const int WarmUps = 50, Rounds = 300, ProgramClock = 2, ThreadClock = 3;

    /// <summary>
    /// On Linux the time that this thread has had a core, which other programs hardly change. Elsewhere the time on the wall.
    /// </summary>
    public static double Milliseconds => Read(ThreadClock);

    /// <summary>
    /// Prints the usual time of one run, and the bytes that it allocates. Where several threads share the work, their times are added.
    /// </summary>
    public static void Run(string what, Action action, bool onAllThreads = false)
    {
        int clock = onAllThreads ? ProgramClock : ThreadClock;
        for (int i = 0; i < WarmUps; i++) action();
        double[] times = new double[Rounds];
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Rounds; i++)
        {
            double start = Read(clock);
            action();
            times[i] = Read(clock) - start;
        }
        bytes = (GC.GetAllocatedBytesForCurrentThread() - bytes) / Rounds;
        Array.Sort(times);
        Print(what, $"{times[Rounds / 2]:0.000} ms, {bytes} bytes");
    }

    public static void Print(string what, string result) => Console.WriteLine($"{what,-64} {result}");

    private static double Read(int clock) => OperatingSystem.IsLinux() && ReadClock(clock, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int ReadClock(int clock, out ClockTime time);

    private readonly record struct ClockTime(long Seconds, long Nanoseconds);
}
