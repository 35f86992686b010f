using System.Diagnostics;

namespace Bistro.Tests;

/// <summary>
/// Imitates a virus scanner on Windows: it opens every new file of a folder as soon as nobody writes
/// to it any more, and holds it for a moment.
/// </summary>
internal sealed class VirusScanner : IDisposable
{
    private static readonly TimeSpan Moment = TimeSpan.FromMilliseconds(200);

    private readonly HashSet<(string, DateTime)> seen = [];
    private readonly Queue<(FileStream File, long Since)> held = [];
    private readonly CancellationTokenSource end = new();
    private readonly Task looking;

    /// <summary>
    /// Starts the scanner on a thread of its own. On a busy machine, a shared one could leave files open
    /// for longer than the game waits for them.
    /// </summary>
    public VirusScanner(string folder) => looking = Task.Factory.StartNew(() => LookAt(folder), TaskCreationOptions.LongRunning);

    public int FilesHeld => seen.Count;

    public void Dispose()
    {
        end.Cancel();
        looking.Wait();
    }

    private void LookAt(string folder)
    {
        while (!end.IsCancellationRequested)
        {
            foreach (var file in new DirectoryInfo(folder).GetFiles("*", SearchOption.AllDirectories)) Hold(file);
            while (held.TryPeek(out var first) && Stopwatch.GetElapsedTime(first.Since) > Moment) held.Dequeue().File.Dispose();
            Thread.Sleep(1);
        }
        foreach (var (file, _) in held) file.Dispose();
    }

    private void Hold(FileInfo file)
    {
        var name = (file.FullName, file.CreationTimeUtc);
        if (seen.Contains(name)) return;
        try
        {
            held.Enqueue((file.Open(FileMode.Open, FileAccess.Read, FileShare.Read), Stopwatch.GetTimestamp()));
            seen.Add(name);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The file is still in use, or deleted.
        }
    }
}
