using System.Collections.Concurrent;

namespace Bistro.Engine;

/// <summary>
/// The thread that prepares pictures and sounds while the game runs. What the player waits for comes before what he may need later.
/// </summary>
internal sealed class Loader : IDisposable
{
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
        BackgroundWork.GiveWay();
        for (jobs.Wait(); !isEnding; jobs.Wait())
            if (awaited.TryDequeue(out var job) || ahead.TryDequeue(out job)) job();
    }
}
