using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Bistro.Engine;

/// <summary>
/// Small values that the game remembers on this device from one run to the next: int, long, float, bool and string, by key. Changes are
/// written within a second, on another thread, and at the latest when the program ends.
/// </summary>
public sealed class Preferences : IDisposable
{
    private const int SaveDelayMilliseconds = 1000;
    private const string CheckSuffix = ".check";

    private readonly EntryFile file;
    private readonly SecretStore secrets;
    private readonly Dictionary<string, string> entries;
    private readonly Lock changesLock = new(), writeLock = new();
    private readonly Timer saveTimer;
    private Changes changes = new();
    private bool isSaveDue;
    private byte[]? checkKey;

    internal Preferences(string dataFolder, SecretStore secrets)
    {
        this.secrets = secrets;
        file = new EntryFile(Path.Combine(dataFolder, "preferences.json"));
        saveTimer = new Timer(_ => Write());
        try { entries = file.Read(); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception, "Storage");
            entries = [];
        }
    }

    public bool Has(string key) => entries.ContainsKey(key);

    /// <summary>The keys of all stored values that have this beginning.</summary>
    public List<string> KeysFrom(string beginning) => [.. entries.Keys.Where(key =>
        key.StartsWith(beginning, StringComparison.Ordinal) && !key.EndsWith(CheckSuffix, StringComparison.Ordinal))];

    /// <summary>The value of an entry. If there is none, or one of another type, the result is the default.</summary>
    public T Get<T>(string key, T defaultValue) where T : IParsable<T> =>
        entries.TryGetValue(key, out string? text) ? Parse(text, defaultValue) : defaultValue;

    public void Set<T>(string key, T value) where T : IParsable<T> => Put(key, Format(value));

    /// <summary>Reads a value that was stored with SetProtected. If somebody changed it in the file, the result is the default.</summary>
    public T GetProtected<T>(string key, T defaultValue) where T : IParsable<T> =>
        entries.TryGetValue(key, out string? text) && entries.GetValueOrDefault(key + CheckSuffix) == CheckOf(key, text)
            ? Parse(text, defaultValue)
            : defaultValue;

    /// <summary>Stores a value with a second entry, by which GetProtected sees whether somebody has changed it in the file.</summary>
    public void SetProtected<T>(string key, T value) where T : IParsable<T>
    {
        string text = Format(value);
        Put(key, text);
        Put(key + CheckSuffix, CheckOf(key, text));
    }

    public void Delete(string key)
    {
        Put(key, null);
        Put(key + CheckSuffix, null);
    }

    public void DeleteAll()
    {
        entries.Clear();
        lock (changesLock) changes = new Changes { StartsEmpty = true };
        SaveWithin(SaveDelayMilliseconds);
    }

    /// <summary>Writes all changed values to the disk now, on another thread.</summary>
    public void Save() => SaveWithin(0);

    public void Dispose()
    {
        saveTimer.Dispose();
        Write();
    }

    private void Put(string key, string? text)
    {
        if (entries.GetValueOrDefault(key) == text) return;
        if (text == null) entries.Remove(key);
        else entries[key] = text;
        lock (changesLock)
        {
            changes.Entries[key] = text;
            if (isSaveDue) return;
            isSaveDue = true;
        }
        SaveWithin(SaveDelayMilliseconds);
    }

    private void SaveWithin(int milliseconds) => saveTimer.Change(milliseconds, Timeout.Infinite);

    private void Write()
    {
        lock (writeLock)
        {
            Changes written;
            lock (changesLock)
            {
                written = changes;
                changes = new Changes();
                isSaveDue = false;
            }
            if (written.IsEmpty) return;
            try
            {
                file.Update(written.ApplyTo);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.Error(exception, "Storage");
                lock (changesLock) changes = written.Then(changes);
            }
        }
    }

    private string CheckOf(string key, string text)
    {
        checkKey ??= Convert.FromBase64String(
            secrets.GetOrCreate("PreferencesCheckKey", () => Convert.ToBase64String(RandomNumberGenerator.GetBytes(32))));
        return Convert.ToBase64String(HMACSHA256.HashData(checkKey, Encoding.UTF8.GetBytes($"{key}\n{text}")));
    }

    private static string Format<T>(T value) =>
        value is bool flag ? flag ? "1" : "0" : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    private static T Parse<T>(string text, T defaultValue) where T : IParsable<T>
    {
        if (typeof(T) == typeof(bool)) return (T)(object)(text == "1");
        return T.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : defaultValue;
    }

    /// <summary>The entries that this program has changed since its last write. Null stands for a removed entry.</summary>
    private sealed class Changes
    {
        public bool StartsEmpty { get; init; }
        public Dictionary<string, string?> Entries { get; init; } = [];
        public bool IsEmpty => !StartsEmpty && Entries.Count == 0;

        public void ApplyTo(Dictionary<string, string> target)
        {
            if (StartsEmpty) target.Clear();
            foreach (var (key, text) in Entries)
            {
                if (text == null) target.Remove(key);
                else target[key] = text;
            }
        }

        public Changes Then(Changes later)
        {
            if (later.StartsEmpty) return later;
            foreach (var (key, text) in later.Entries) Entries[key] = text;
            return this;
        }
    }
}
