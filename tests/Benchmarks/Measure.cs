using System.Diagnostics;

namespace Bistro.Benchmarks;

/// Makes the lines of the table: one thing measured, one line.
public static class Measure
{
    private const int WarmUps = 50, Rounds = 300;

    /// Prints the usual time of one run, and the bytes that it allocates.
    public static void Run(string what, Action action)
    {
        for (int i = 0; i < WarmUps; i++) action();
        double[] times = new double[Rounds];
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Rounds; i++)
        {
            long start = Stopwatch.GetTimestamp();
            action();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        bytes = (GC.GetAllocatedBytesForCurrentThread() - bytes) / Rounds;
        Array.Sort(times);
        Print(what, $"{times[Rounds / 2]:0.000} ms, {bytes} bytes");
    }

    public static void Print(string what, string result) => Console.WriteLine($"{what,-56}{result}");
}
