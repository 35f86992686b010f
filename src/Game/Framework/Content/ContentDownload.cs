namespace Bistro.Game.Framework;

/// <summary>Content on its way to this device. It always ends: look at Error to learn how.</summary>
public sealed class ContentDownload
{
    private long size, received;
    private Action? ended;

    /// <summary>For what needs no download.</summary>
    public static ContentDownload Done { get; } = new() { IsDone = true };

    public bool IsDone { get; private set; }

    /// <summary>Empty when all is well.</summary>
    public string Error { get; private set; } = "";

    /// <summary>Bytes to fetch: 0 when everything is here already, and as long as nobody knows.</summary>
    public long Size => Interlocked.Read(ref size);

    /// <summary>From 0 to 1.</summary>
    public float Progress => IsDone ? 1 : Size == 0 ? 0 : Math.Min(1, (float)Interlocked.Read(ref received) / Size);

    /// <summary>Runs the action at the end, or at once when that has come.</summary>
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
