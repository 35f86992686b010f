using System.Diagnostics;
using System.Globalization;
using Bistro.Engine;

namespace Bistro.Desktop;

/// <summary>Logs when the first picture was shown and, every few seconds, how smoothly the game runs.</summary>
internal sealed class FrameLog
{
    private const double SecondsPerLine = 5;

    private int pictures, frames;
    private double seconds, longest;
    private TimeSpan processorTime;

    /// <summary>Counts a frame for the log. It was shown so many seconds after the one before it.</summary>
    public void Count(double frameSeconds)
    {
        if (Log.Sink == null) return;
        pictures++;
        if (pictures == 1)
        {
            using var program = Process.GetCurrentProcess();
            double wait = (DateTime.Now - program.StartTime).TotalSeconds;
            Log.Write(string.Create(CultureInfo.InvariantCulture, $"First picture after {wait:0.00} s"), "Window");
        }
        // Until the second picture, nobody can see a delay.
        if (pictures <= 2)
        {
            BeginLine();
            return;
        }
        frames++;
        seconds += frameSeconds;
        longest = Math.Max(longest, frameSeconds);
        if (seconds < SecondsPerLine) return;
        double cores = (Environment.CpuUsage.TotalTime - processorTime).TotalSeconds / seconds;
        Log.Write(
            string.Create(CultureInfo.InvariantCulture, $"{frames / seconds:0} frames a second, the longest {longest * 1000:0} ms, "
                + $"{cores:0.00} cores, {Environment.WorkingSet >> 20} MiB"), "Window");
        BeginLine();
    }

    private void BeginLine() => (frames, seconds, longest, processorTime) = (0, 0, 0, Environment.CpuUsage.TotalTime);
}
