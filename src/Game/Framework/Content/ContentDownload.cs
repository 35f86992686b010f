namespace Bistro.Game.Framework;

/// Content on its way to this device. It always ends: look at Error to learn how.
public sealed class ContentDownload
{
    private long size, received;
    private Action? ended;

    /// For what needs no download.
    public static ContentDownload Done { get; } = new() { IsDone = true };

    public bool IsDone { get; private set; }

    /// Empty when all is well.
    public string Error { get; private set; } = "";

    /// Bytes to fetch: 0 when everything is here already, and as long as nobody knows.
    public long Size => Interlocked.Read(ref size);

    /// From 0 to 1.
    public float Progress => IsDone ? 1 : Size == 0 ? 0 : Math.Min(1, (float)Interlocked.Read(ref received) / Size);

    /// Runs the action at the end, or at once when that has come.
    public void Then(Action action)
    {
        if (IsDone) action();
        else ended += action;
    }

    internal void Begin(long bytes) => Interlocked.Exchange(ref size, bytes);

    internal void Add(int bytes) => Interlocked.Add(ref received, bytes);

    internal void End(string error)
    {
        (Error, IsDone) = (error, true);
        ended?.Invoke();
    }
}
