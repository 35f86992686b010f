using System.Collections.Concurrent;
using System.Text.Json;
using Bistro.Wire;

namespace Bistro.GameServer.Players;

/// <summary>
/// The records that one request works on, found by class and id: players, teams, friendships, store orders.
/// Each is read once, changed in place, and saved with the reply if it has changed. The class's name is part of the saved key.
/// </summary>
public sealed class SharedRecords(PlayerStore? store = null)
{
    private static readonly ConcurrentDictionary<string, Type?> KindsRead = [];

    private readonly Dictionary<(string Kind, string Id), Entry> entries = [];

    /// <summary>What may happen only once all is saved, such as telling other players. It never happens for a request that fails.</summary>
    public Action? AfterSaving { get; set; }

    /// <summary>A saved text as a request will take it. Null when none can.</summary>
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

    /// <summary>A player as this request has left him so far, without reading his record. Null when there is none.</summary>
    public PlayerSketch? Sketch(string playerId) => entries.TryGetValue((nameof(PlayerRecord), playerId), out var entry)
        ? entry.Record is PlayerRecord player ? new(player) : null
        : store?.Sketches.GetValueOrDefault(playerId);

    /// <summary>All players as they were before this request, in the order of their ids.</summary>
    public IEnumerable<PlayerSketch> Sketches => store?.Sketches.Values ?? [];

    /// <summary>Reads them all, in the order of their ids: for kinds of which there are few.</summary>
    public List<T> All<T>() where T : class
    {
        var ids = entries.Keys.Where(key => key.Kind == typeof(T).Name).Select(key => key.Id);
        return [.. ids.Union(store?.ListRecords(typeof(T).Name) ?? []).Order(StringComparer.Ordinal).Select(Find<T>).OfType<T>()];
    }

    /// <summary>True when anything had changed.</summary>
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
