namespace Bistro.Game.Framework;

/// <summary>A download of content to this device. It always ends; Error then says whether it has failed.</summary>
public sealed class ContentDownload
{
    private long size, received;
    private Action? ended;

    /// <summary>A download that has already ended, for content that needs none.</summary>
    public static ContentDownload Done { get; } = new() { IsDone = true };

    public bool IsDone { get; private set; }

    /// <summary>Why the download has failed. Empty if it hasn't.</summary>
    public string Error { get; private set; } = "";

    /// <summary>How many bytes have to be downloaded. 0 if everything is here already, or if the size isn't known yet.</summary>
    public long Size => Interlocked.Read(ref size);

    /// <summary>The share of the download that has arrived, from 0 to 1.</summary>
    public float Progress => IsDone ? 1 : Size == 0 ? 0 : Math.Min(1, (float)Interlocked.Read(ref received) / Size);

    /// <summary>Runs the action when the download ends, or at once if it has ended already.</summary>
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
