using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Bistro.Benchmarks;

/// <summary>Measures what the benchmarks do, and prints one line for each result.</summary>
public static class Measure
{
    private const int WarmUps = 50, Rounds = 300, ProgramClock = 2, ThreadClock = 3;

    /// <summary>
    /// The time that this thread has spent on a processor. Other programs hardly change it. Only Linux
    /// tells it; elsewhere this is the time of day.
    /// </summary>
    public static double Milliseconds => Read(ThreadClock);

    /// <summary>
    /// Runs the action many times and prints its median time and the bytes that it allocates. If it works
    /// on several threads, their times are added.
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
