namespace Bistro.Engine;

/// <summary>Keeps what nobody but the player may have: the refresh token and the guest's identity. Never log these values.</summary>
public sealed class SecretStore
{
    private readonly string path;
    private readonly EntryFile file;
    private readonly FileQueue files;

    /// <summary>The changes that aren't on the disk yet, in their order. On a full disk they have to wait.</summary>
    private readonly List<Action<Dictionary<string, string>>> unwritten = [];

    private Dictionary<string, string> entries = [];

    internal SecretStore(string dataFolder, IEnumerable<string> copies, FileQueue files)
    {
        this.files = files;
        path = Path.Combine(dataFolder, "secrets.json");
        file = new EntryFile(path, copies);
        Guard(() => entries = file.Read());
    }

    /// <summary>The secret with this name. Empty if there is none.</summary>
    public string Get(string key) => entries.GetValueOrDefault(key, "");

    /// <summary>Stores a secret. An empty text removes the entry.</summary>
    public void Set(string key, string secret)
    {
        Change(entries);
        Write(Change);

        void Change(Dictionary<string, string> all)
        {
            if (secret == "") all.Remove(key);
            else all[key] = secret;
        }
    }

    /// <summary>The secret with this name, which is created at its first use. Two programs that start together get the same one.</summary>
    public string GetOrCreate(string key, Func<string> create)
    {
        if (entries.TryGetValue(key, out string? known)) return known;
        // The file's entries will replace ours, so ours must all be written first.
        files.Finish();
        if (!Guard(() => entries = file.Update(Add)))
        {
            Add(entries);
            Write(all => all.TryAdd(key, entries[key]));
        }
        return entries[key];

        void Add(Dictionary<string, string> all) => all.TryAdd(key, create());
    }

    /// <summary>Whether the secret is on the disk, and not only in memory. If it isn't, writing it is tried once more first.</summary>
    public bool IsKept(string key)
    {
        lock (unwritten)
            if (unwritten.Count == 0) return true;
        files.Finish();
        bool isKept = false;
        return Guard(() => isKept = file.Read().ContainsKey(key)) && isKept;
    }

    private void Write(Action<Dictionary<string, string>> change)
    {
        lock (unwritten) unwritten.Add(change);
        files.Add(path, () =>
        {
            lock (unwritten)
            {
                file.Update(all => unwritten.ForEach(change => change(all)));
                unwritten.Clear();
            }
        });
    }

    /// <summary>Runs an action on the file. False if the disk fails: the game then goes on with what it has in memory.</summary>
    private static bool Guard(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception, "Storage");
            return false;
        }
    }
}
