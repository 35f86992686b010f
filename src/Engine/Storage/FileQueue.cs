using System.Collections.Concurrent;

namespace Bistro.Engine;

/// <summary>
/// Writes the game's small files beside it, one after the other, so that a slow disk holds up no frame.
/// What isn't written yet can be read all the same, and when the game ends nothing is left.
/// </summary>
public sealed class FileQueue(GameHost game) : IDisposable
{
    private readonly ConcurrentQueue<Action> waiting = new();
    private readonly Lock writing = new(), changing = new();

    /// <summary>What will stand in the files. Null stands for one that will be gone.</summary>
    private readonly Dictionary<string, byte[]?> contents = [];

    /// <summary>Ends when all is written that was waiting so far. No thread waits for that.</summary>
    private Task written = Task.CompletedTask;

    /// <summary>Null when there is no such file.</summary>
    public byte[]? Read(string path)
    {
        lock (changing)
            if (contents.TryGetValue(path, out byte[]? content)) return content;
        return File.Exists(path) ? File.ReadAllBytes(path) : null;
    }

    /// <summary>The file has its whole content or stays as it was. Nobody but the user can read a private one.</summary>
    public void Write(string path, byte[] content, bool isPrivate = false) =>
        Change(path, content, () => WholeFile.Write(path, content, isPrivate));

    public void Delete(string path) => Change(path, null, () => WholeFile.Delete(path));

    /// <summary>Waits until all is on the disk: for what mustn't be lost, whatever happens next.</summary>
    public void Finish()
    {
        lock (writing)
            while (waiting.TryDequeue(out var write)) write();
    }

    public void Dispose() => Finish();

    /// <summary>Does something else with a file when its turn comes. On a disk that can't be written the game goes on.</summary>
    public void Add(Action write)
    {
        waiting.Enqueue(() =>
        {
            try { write(); }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { Log.Error(exception, "Storage"); }
        });
        if (!game.WorksInBackground) Finish();
        else lock (changing) written = written.ContinueWith(_ => Finish(), TaskScheduler.Default);
    }

    private void Change(string path, byte[]? content, Action write)
    {
        lock (changing) contents[path] = content;
        Add(() =>
        {
            try { write(); }
            finally
            {
                lock (changing)
                    if (contents.GetValueOrDefault(path) == content) contents.Remove(path);
            }
        });
    }
}
