using System.Diagnostics;

namespace Bistro.Tests;

/// <summary>Looks at every new file in a folder as soon as nobody writes it, and holds it for a moment. Only Windows lets it.</summary>
internal sealed class VirusScanner : IDisposable
{
    private static readonly TimeSpan Moment = TimeSpan.FromMilliseconds(200);

    private readonly HashSet<(string, DateTime)> seen = [];
    private readonly Queue<(FileStream File, long Since)> held = [];
    private readonly CancellationTokenSource end = new();
    private readonly Task looking;

    /// <summary>On a thread of its own: on a busy machine it would else hold the files for longer than anybody waits.</summary>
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
            // Somebody still writes it, or it is gone.
        }
    }
}
