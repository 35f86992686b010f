using Bistro.Engine;

namespace Bistro.Desktop;

/// <summary>Tells the game when the machine runs out of memory.</summary>
internal static class LowMemory
{
    private static readonly TimeSpan Interval = TimeSpan.FromSeconds(10);

    /// <summary>Checks every few seconds whether the machine runs out of memory, until the result is disposed.</summary>
    public static IDisposable Watch(GameHost game)
    {
        bool wasLow = false;
        return new Timer(_ =>
        {
            // These are the values of the last garbage collection. A game that has needed no memory since then needs no warning.
            var memory = GC.GetGCMemoryInfo(GCKind.Any);
            bool isLow = memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes;
            if (isLow && !wasLow) game.Post(game.SaveMemory);
            wasLow = isLow;
        }, null, Interval, Interval);
    }
}
