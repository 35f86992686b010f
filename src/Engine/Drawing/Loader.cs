using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Bistro.Engine;

/// <summary>
/// The thread that gets pictures and sounds ready beside the game. What the player waits for comes before what he may need later.
/// </summary>
internal sealed partial class Loader : IDisposable
{
    /// <summary>On Linux: this thread gets a third of what the game's own gets, where both want the same core.</summary>
    private const int Niceness = 5;

    private readonly ConcurrentQueue<Action> awaited = new(), ahead = new();
    private readonly SemaphoreSlim jobs = new(0);
    private Thread? thread;
    private volatile bool isEnding;

    public void Now(Action job) => Add(awaited, job);

    public void Ahead(Action job) => Add(ahead, job);

    public void Dispose()
    {
        isEnding = true;
        jobs.Release();
        thread?.Join();
    }

    private void Add(ConcurrentQueue<Action> queue, Action job)
    {
        queue.Enqueue(job);
        jobs.Release();
        if (thread != null) return;
        thread = new Thread(Work) { IsBackground = true, Name = "Pictures" };
        thread.Start();
    }

    private void Work()
    {
        if (OperatingSystem.IsLinux()) _ = SetPriority(0, 0, Niceness);
        for (jobs.Wait(); !isEnding; jobs.Wait())
            if (awaited.TryDequeue(out var job) || ahead.TryDequeue(out job)) job();
    }

    /// <summary>With two zeros, that of the calling thread. It can always be lowered.</summary>
    [LibraryImport("libc", EntryPoint = "setpriority")]
    private static partial int SetPriority(int which, uint who, int niceness);
}
