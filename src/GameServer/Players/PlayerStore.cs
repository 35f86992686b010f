using System.Security.Cryptography;
using System.Text;
using Bistro.GameServer.Calendar;
using Bistro.Wire;
using Microsoft.Data.Sqlite;

namespace Bistro.GameServer.Players;

/// <summary>
/// Saves the players, the records that they share, the keys to their accounts, and the replies that they got. Changes between Begin and
/// Commit are saved together or not at all. After Commit, they are on the disk.
/// </summary>
public sealed class PlayerStore : IDisposable
{
    private const long LoginsKeptFor = 30 * Millis.Day;

    /// <summary>
    /// How many replies are kept for each player, so that a repeated request gets its first answer. A client never waits for so many.
    /// </summary>
    private const int RepliesKept = 30;

    /// <summary>The sketches (short descriptions) of all players, by their ids. Changed ones are replaced when they are saved.</summary>
    private readonly SortedList<string, PlayerSketch> sketches;
    private readonly Dictionary<string, PlayerSketch?> changedSketches = [];

    private readonly SqliteConnection database;
    private SqliteTransaction? transaction;
    private bool hasNews;

    /// <summary>Opens the save in this folder. Without a folder, everything is lost when the program ends.</summary>
    public PlayerStore(string? dataFolder, DateTimeOffset now)
    {
        Folder = dataFolder == null ? null : new(dataFolder);
        try
        {
            database = Folder?.Open(now) ?? SaveTables.Create();
            sketches = Folder?.Sketches ?? new(StringComparer.Ordinal);
        }
        catch
        {
            Folder?.Dispose();
            throw;
        }
    }

    /// <summary>What was done about a save that was damaged or replaced by another one. Null if everything is as it was.</summary>
    public SaveRepair? Repair => Folder?.Repair;

    /// <summary>The folder with the save. Null if it is only kept in memory.</summary>
    internal SaveFolder? Folder { get; }

    /// <summary>The sketches (short descriptions) of all saved players, in the order of their ids.</summary>
    public IReadOnlyDictionary<string, PlayerSketch> Sketches => sketches;

    /// <summary>Begins a change of the save. Everything that isn't committed before the returned object is disposed is undone.</summary>
    public IDisposable Begin()
    {
        if (Folder?.IsOverwritten == true) throw new IOException("Another program has written over the save");
        hasNews = false;
        changedSketches.Clear();
        return transaction = database.BeginTransaction();
    }

    public void Commit()
    {
        if (!hasNews) return;
        SaveTables.CountChange(database);
        transaction!.Commit();
        foreach (var (id, sketch) in changedSketches)
        {
            if (sketch == null) sketches.Remove(id);
            else sketches[id] = sketch;
        }
    }

    /// <summary>Makes sure that the world's own record is saved with this request, even if nothing else has changed.</summary>
    public void KeepWorld() => hasNews = true;

    public string? FindRecord(string kind, string id) => kind == nameof(PlayerRecord)
        ? Run("SELECT record FROM players WHERE id = $1", id)
        : Run("SELECT record FROM records WHERE kind = $1 AND id = $2", kind, id);

    /// <summary>Returns the ids of all saved records of this kind, which is the name of their class.</summary>
    public string[] ListRecords(string kind) => WireJson.ReadAnswer<string[]>(kind == nameof(PlayerRecord)
        ? Run("SELECT json_group_array(id) FROM players")!
        : Run("SELECT json_group_array(id) FROM records WHERE kind = $1", kind)!);

    /// <summary>
    /// Saves a record as this text. If the text is null, removes the record, and with a player also the keys of his accounts.
    /// </summary>
    public void SaveRecord(string kind, string id, string? text, object? record)
    {
        if (kind == nameof(PlayerRecord)) changedSketches[id] = record is PlayerRecord player ? new(player) : null;
        // The world's time changes with every request. That alone isn't worth writing to the disk.
        hasNews |= kind != nameof(WorldRecord);
        if (kind == nameof(PlayerRecord) && text == null) RemovePlayer(id);
        else if (kind == nameof(PlayerRecord)) Run("REPLACE INTO players VALUES ($1, $2)", id, text!);
        else if (text == null) Run("DELETE FROM records WHERE kind = $1 AND id = $2", kind, id);
        else Run("REPLACE INTO records VALUES ($1, $2, $3)", kind, id, text);
    }

    /// <summary>The id of the player whose account this key opens. Only hashes are saved, so the database reveals no keys.</summary>
    public string? FindByKey(string kind, string secret) => Run("SELECT player FROM keys WHERE hash = $1", Hash(kind, secret));

    public void AddKey(string kind, string secret, string playerId) =>
        Run("REPLACE INTO keys VALUES ($1, $2)", Hash(kind, secret), playerId);

    public void AddLogin(string token, string playerId, long now)
    {
        hasNews = true;
        Run("DELETE FROM logins WHERE used < $1", now - LoginsKeptFor);
        Run("INSERT INTO logins VALUES ($1, $2, $3)", Hash("login", token), playerId, now);
    }

    /// <summary>Whether the save knows this login token, even if the token is no longer valid.</summary>
    public bool HasLogin(string token) => Run("SELECT player FROM logins WHERE hash = $1", Hash("login", token)) != null;

    /// <summary>The id of the player who has this login token, or null. A token that wasn't used for a month is no longer valid.</summary>
    public string? FindLogin(string token, long now)
    {
        string hash = Hash("login", token);
        string? player = Run("SELECT player FROM logins WHERE hash = $1 AND used >= $2", hash, now - LoginsKeptFor);
        if (player != null) Run("UPDATE logins SET used = $2 WHERE hash = $1 AND used < $3", hash, now, now - Millis.Day);
        return player;
    }

    public string? FindReply(string playerId, string requestId) =>
        Run("SELECT reply FROM replies WHERE player = $1 AND request = $2", playerId, requestId);

    public void KeepReply(string playerId, string requestId, string reply, long now)
    {
        Run("REPLACE INTO replies VALUES ($1, $2, $3, $4)", playerId, requestId, reply, now);
        Run("DELETE FROM replies WHERE player = $1 AND time < "
            + $"(SELECT time FROM replies WHERE player = $1 ORDER BY time DESC LIMIT 1 OFFSET {RepliesKept})", playerId);
    }

    public void Dispose()
    {
        database.Dispose();
        Folder?.Dispose();
    }

    private void RemovePlayer(string id) => Run("DELETE FROM players WHERE id = $1; DELETE FROM keys WHERE player = $1; "
        + "DELETE FROM logins WHERE player = $1; DELETE FROM replies WHERE player = $1", id);

    private static string Hash(string kind, string secret) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{kind}:{secret}")));

    private string? Run(string sql, params ReadOnlySpan<object> values) => SaveTables.Run(database, sql, values) as string;
}
