using System.Buffers;
using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Analytics;

namespace Bistro.Game.Platform;

/// <summary>
/// Writes the file events.jsonl. Each line is something that analytics, crash reports, attribution or the social network would get. It is
/// written within a second, on another thread. When the file is full, it is renamed and a new one begins.
/// </summary>
[Lasting]
public sealed class EventJournal : Asset, IDisposable
{
    private const long LargestFile = 5_000_000;
    private const int WriteDelayMilliseconds = 1000, LatestCount = 50;

    private readonly Lock entriesLock = new(), fileLock = new();
    private readonly Queue<JournalEntry> latest = new();
    private readonly Timer writeTimer;
    private List<JournalEntry> unwritten = [];

    public EventJournal() => writeTimer = new Timer(_ => Write());

    public event Action<JournalEntry>? Added;

    /// <summary>The latest entries of the journal, the oldest first.</summary>
    public IEnumerable<JournalEntry> Latest => latest;

    public string FilePath => Path.Combine(StandIn.FolderIn(Game.Options.DataFolder), "events.jsonl");

    public void Add(string service, string name, (string Name, EventValue Value)[]? parameters)
    {
        var entry = new JournalEntry(Game.Time.Calendar.GetUtcNow(), service, name, parameters);
        lock (entriesLock)
        {
            unwritten.Add(entry);
            if (unwritten.Count == 1) writeTimer.Change(WriteDelayMilliseconds, Timeout.Infinite);
        }
        if (latest.Count == LatestCount) latest.Dequeue();
        latest.Enqueue(entry);
        if (Log.Sink != null) Log.Write($"{service}: {entry}", "Analytics");
        Added?.Invoke(entry);
    }

    /// <summary>Writes all entries of the journal that aren't in the file yet. If the disk fails, they are lost.</summary>
    public void Write()
    {
        lock (fileLock)
        {
            List<JournalEntry> entries;
            lock (entriesLock) (entries, unwritten) = (unwritten, []);
            try
            {
                for (int next = 0; next < entries.Count;)
                {
                    next = AppendWhatFits(entries, next);
                    if (next < entries.Count) File.Move(FilePath, Path.ChangeExtension(FilePath, "old.jsonl"), overwrite: true);
                }
            }
            catch (Exception exception)
            {
                // Nobody else would catch this exception on this thread, and no report is worth the end of the game.
                Log.Error(exception, "Analytics");
            }
        }
    }

    public void Dispose()
    {
        writeTimer.Dispose();
        Write();
    }

    /// <summary>Appends entries to the journal until the file is full. Returns the index of the first that had no room.</summary>
    private int AppendWhatFits(List<JournalEntry> entries, int next)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
        using var file = new FileStream(FilePath, FileMode.Append, FileAccess.Write, FileShare.ReadWrite);
        var line = new ArrayBufferWriter<byte>();
        using var json = new Utf8JsonWriter(line);
        for (; next < entries.Count; next++)
        {
            line.ResetWrittenCount();
            json.Reset();
            entries[next].WriteTo(json);
            json.Flush();
            line.Write("\n"u8);
            if (file.Position > 0 && file.Position + line.WrittenCount > LargestFile) break;
            file.Write(line.WrittenSpan);
        }
        return next;
    }
}
