using System.Collections.Concurrent;

namespace Bistro.Engine;

/// <summary>
/// Writes the game's small files beside it, one after the other, so that a slow disk holds up no frame.
/// What isn't written yet can be read all the same, and when the game ends nothing is left.
/// </summary>
public sealed class FileQueue(GameHost game) : IDisposable
{
    private readonly ConcurrentQueue<(string Path, Action Write)> waiting = new();
    private readonly Lock writing = new(), changing = new();

    /// <summary>What will stand in the files. Null stands for one that will be gone.</summary>
    private readonly Dictionary<string, byte[]?> contents = [];

    /// <summary>What failed, as on a full disk. It is tried again with the next file, and at the latest when the game ends.</summary>
    private readonly Dictionary<string, Action> unwritten = [];

    /// <summary>They have held something that the game doesn't know, so they are set aside before anything else is written there.</summary>
    private readonly HashSet<string> unreadable = [];

    /// <summary>Ends when all is written that was waiting so far. No thread waits for that.</summary>
    private Task written = Task.CompletedTask;

    /// <summary>Null when there is no such file.</summary>
    public byte[]? Read(string path)
    {
        lock (changing)
            if (contents.TryGetValue(path, out byte[]? content)) return content;
        try
        {
            return WholeFile.Read(path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            lock (changing) unreadable.Add(path);
            throw;
        }
    }

    /// <summary>The file has its whole content or stays as it was. Nobody but the user can read a private one.</summary>
    public void Write(string path, byte[] content, bool isPrivate = false) => Change(path, content, () =>
    {
        bool isUnknown;
        lock (changing) isUnknown = unreadable.Contains(path);
        if (isUnknown) WholeFile.SetAside(path);
        lock (changing) unreadable.Remove(path);
        WholeFile.Write(path, content, isPrivate);
    });

    public void Delete(string path) => Change(path, null, () => WholeFile.Delete(path));

    /// <summary>Waits until all is on the disk: for what mustn't be lost, whatever happens next.</summary>
    public void Finish()
    {
        lock (writing)
        {
            foreach (var (path, write) in unwritten.ToArray()) Try(path, write);
            while (waiting.TryDequeue(out var next)) Try(next.Path, next.Write);
        }
    }

    public void Dispose() => Finish();

    /// <summary>
    /// Does something else with a file when its turn comes. On a disk that can't be written the game goes on, and only the latest that
    /// failed for a file is done again.
    /// </summary>
    public void Add(string path, Action write)
    {
        waiting.Enqueue((path, write));
        if (!game.WorksInBackground) Finish();
        else lock (changing) written = written.ContinueWith(_ => Finish(), TaskScheduler.Default);
    }

    private void Try(string path, Action write)
    {
        unwritten.Remove(path);
        try
        {
            write();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception, "Storage");
            unwritten[path] = write;
        }
    }

    private void Change(string path, byte[]? content, Action write)
    {
        lock (changing) contents[path] = content;
        Add(path, () =>
        {
            write();
            lock (changing)
                if (contents.GetValueOrDefault(path) == content) contents.Remove(path);
        });
    }
}
