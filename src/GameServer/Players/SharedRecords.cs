using System.Collections.Concurrent;
using System.Text.Json;
using Bistro.Wire;

namespace Bistro.GameServer.Players;

/// <summary>
/// The records that one request reads and changes, such as players, teams and store orders. Each is read once, changed directly, and saved
/// with the reply if it has changed. The class's name is part of its key in the save, so don't rename it.
/// </summary>
public sealed class SharedRecords(PlayerStore? store = null)
{
    private static readonly ConcurrentDictionary<string, Type?> KindsRead = [];

    private readonly Dictionary<(string Kind, string Id), Entry> entries = [];

    /// <summary>Called when everything is saved, for example to tell other players. It isn't called if the request fails.</summary>
    public Action? AfterSaving { get; set; }

    /// <summary>Reads a record from its saved text. Null if the text makes no sense.</summary>
    public static object? Read(string kind, string text)
    {
        var type = KindsRead.GetOrAdd(
            kind, static kind => Array.Find(typeof(SharedRecords).Assembly.GetTypes(), type => type.Name == kind));
        try
        {
            return JsonSerializer.Deserialize(text, type ?? typeof(JsonElement), WireJson.Options);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public T? Find<T>(string id) where T : class => (T?)EntryOf<T>(id).Record;

    public T FindOrAdd<T>(string id) where T : class, new() => Find<T>(id) ?? Put(id, new T());

    public T Put<T>(string id, T record) where T : class
    {
        EntryOf<T>(id).Record = record;
        return record;
    }

    public void Remove<T>(string id) where T : class => EntryOf<T>(id).Record = null;

    /// <summary>A short description of a player that includes the changes of this request. Null if there is no such player.</summary>
    public PlayerSketch? Sketch(string playerId) => entries.TryGetValue((nameof(PlayerRecord), playerId), out var entry)
        ? entry.Record is PlayerRecord player ? new(player) : null
        : store?.Sketches.GetValueOrDefault(playerId);

    /// <summary>The short descriptions of all players as they were before this request, in the order of their ids.</summary>
    public IEnumerable<PlayerSketch> Sketches => store?.Sketches.Values ?? [];

    /// <summary>All records of this class, in the order of their ids. Only use this for classes with few records.</summary>
    public List<T> All<T>() where T : class
    {
        var ids = entries.Keys.Where(key => key.Kind == typeof(T).Name).Select(key => key.Id);
        return [.. ids.Union(store?.ListRecords(typeof(T).Name) ?? []).Order(StringComparer.Ordinal).Select(Find<T>).OfType<T>()];
    }

    /// <summary>Saves all records that have changed. True if there were any.</summary>
    internal bool Save()
    {
        bool hasChanged = false;
        foreach (var ((kind, id), entry) in entries)
        {
            string? text = entry.Record == null ? null : WireJson.WriteAnswer(entry.Record);
            if (text == entry.Saved) continue;
            store?.SaveRecord(kind, id, text, entry.Record);
            entry.Saved = text;
            hasChanged = true;
        }
        return hasChanged;
    }

    private Entry EntryOf<T>(string id) where T : class
    {
        var key = (typeof(T).Name, id);
        if (entries.TryGetValue(key, out var entry)) return entry;
        string? saved = store?.FindRecord(key.Name, id);
        return entries[key] = new() { Saved = saved, Record = saved == null ? null : WireJson.ReadAnswer<T>(saved) };
    }

    private sealed class Entry
    {
        public string? Saved { get; set; }
        public object? Record { get; set; }
    }
}
