using System.Text.Json;

namespace Bistro.Engine;

/// <summary>
/// A small file of texts, each with a name. It survives a crash in the middle of a write, and two programs can use it at once. Only the
/// user can read it. If it is lost, the newest readable one of its copies is used.
/// </summary>
public sealed class EntryFile(string path, IEnumerable<string>? copies = null)
{
    private const int LockAttempts = 100;

    private readonly string previousPath = path + ".previous";

    public Dictionary<string, string> Read()
    {
        using var fileLock = Lock();
        FileTools.MakePrivate(path);
        FileTools.MakePrivate(previousPath);
        return Read(path) ?? ReadOlder();
    }

    /// <summary>Reads the file, changes its entries and writes them. So what another program has written before stays.</summary>
    public Dictionary<string, string> Update(Action<Dictionary<string, string>> change)
    {
        using var fileLock = Lock();
        var current = Read(path);
        var entries = current ?? ReadOlder();
        change(entries);
        string temporaryPath = path + ".new";
        Write(temporaryPath, entries);
        // A damaged file must not take the place of the last good one.
        if (current != null) WholeFile.Replace(previousPath, path);
        else WholeFile.SetAside(path);
        WholeFile.Replace(path, temporaryPath);
        return entries;
    }

    private Dictionary<string, string> ReadOlder() =>
        (copies ?? []).Prepend(previousPath).Select(Read).FirstOrDefault(entries => entries != null) ?? [];

    private static Dictionary<string, string>? Read(string path)
    {
        try
        {
            if (WholeFile.Read(path) is not { } content) return null;
            // The file is read without the serializer, which takes long to get ready: this is the first thing that a start does.
            using var document = JsonDocument.Parse(content);
            var entries = new Dictionary<string, string>();
            foreach (var entry in document.RootElement.EnumerateObject()) entries[entry.Name] = entry.Value.GetString() ?? "";
            return entries;
        }
        catch (Exception exception) when (
            exception is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            // Without the exception's text: it may quote what the file keeps.
            Log.Error($"{Path.GetFileName(path)} is damaged or can't be read", "Storage");
            return null;
        }
    }

    private static void Write(string path, Dictionary<string, string> entries)
    {
        using var file = FileTools.CreatePrivate(path);
        JsonSerializer.Serialize(file, entries);
        file.Flush(flushToDisk: true);
    }

    private FileStream Lock()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        for (int attempt = 1; ; attempt++)
        {
            try { return FileTools.CreatePrivate(path + ".lock"); }
            catch (IOException) when (attempt < LockAttempts) { Thread.Sleep(10); }
        }
    }
}
