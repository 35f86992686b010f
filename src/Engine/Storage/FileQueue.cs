using System.Collections.Concurrent;

namespace Bistro.Engine;

/// <summary>
/// Writes the game's small files on another thread, one after the other, so that a slow disk delays no frame. What isn't written yet can be
/// read all the same. When the program ends, everything is written.
/// </summary>
public sealed class FileQueue(GameHost game) : IDisposable
{
    private readonly ConcurrentQueue<(string Path, Action Write)> waiting = new();
    private readonly Lock writing = new(), changing = new();

    /// <summary>The files that wait to be written, with their new contents. Null stands for a file that will be deleted.</summary>
    private readonly Dictionary<string, byte[]?> contents = [];

    /// <summary>The writes that have failed, as on a full disk. They are tried again with the next file, or at the program's end.</summary>
    private readonly Dictionary<string, Action> unwritten = [];

    /// <summary>The files that couldn't be read. They are set aside before they are written, as they may hold something of value.</summary>
    private readonly HashSet<string> unreadable = [];

    /// <summary>Ends when all files are written that are waiting now. No thread waits for this task.</summary>
    private Task written = Task.CompletedTask;

    /// <summary>The content of a file, also if it isn't written yet. Null if there is no such file.</summary>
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

    /// <summary>Writes a file: all of it, or nothing if that fails. Only the user can read a private file.</summary>
    public void Write(string path, byte[] content, bool isPrivate = false) => Change(path, content, () =>
    {
        bool isUnknown;
        lock (changing) isUnknown = unreadable.Contains(path);
        if (isUnknown) WholeFile.SetAside(path);
        lock (changing) unreadable.Remove(path);
        WholeFile.Write(path, content, isPrivate);
    });

    public void Delete(string path) => Change(path, null, () => WholeFile.Delete(path));

    /// <summary>Waits until all files are on the disk. This is for what mustn't be lost, whatever happens next.</summary>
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
    /// Adds any other action on a file to the queue. If the disk can't be written, the game goes on, and the latest failed action for each
    /// file is tried again later.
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
