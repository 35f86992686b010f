using System.Security.Cryptography;
using System.Text;
using Bistro.GameServer.Calendar;
using Bistro.Wire;
using Microsoft.Data.Sqlite;

namespace Bistro.GameServer.Players;

/// <summary>
/// Keeps the players and what they share, the keys that open their accounts, and the replies they were given.
/// What happens between Begin and Commit is saved together or not at all.
/// </summary>
public sealed class PlayerStore : IDisposable
{
    private const long LoginsKeptFor = 30 * Millis.Day;

    /// <summary>More than a client can have under way.</summary>
    private const int RepliesKept = 100;

    /// <summary>Each a second after the one before.</summary>
    private const int FailuresBorne = 3;

    private readonly Dictionary<string, SqliteCommand> commands = [];
    private readonly SqliteConnection database = SaveTables.Create();
    private readonly SaveFolder? folder;
    private SqliteTransaction? transaction;
    private bool hasNews;
    private int failures;

    /// <summary>Without a folder, nothing outlives the program.</summary>
    public PlayerStore(string? dataFolder)
    {
        if (dataFolder == null) return;
        folder = new(dataFolder);
        Repair = folder.Load(database);
    }

    /// <summary>What was done about a save that was damaged. Null for one that was sound.</summary>
    public SaveRepair? Repair { get; }

    /// <summary>Nobody may play on for hours when nothing of it can be saved.</summary>
    public void Begin() => transaction = failures <= FailuresBorne
        ? database.BeginTransaction()
        : throw new IOException("The save can't be written");

    public void Commit() => End(transaction!.Commit);

    public void Rollback() => End(transaction!.Rollback);

    public string? FindRecord(string kind, string id) => kind == nameof(PlayerRecord)
        ? Run("SELECT record FROM players WHERE id = $1", id)
        : Run("SELECT record FROM records WHERE kind = $1 AND id = $2", kind, id);

    /// <summary>The ids of all records of a kind.</summary>
    public string[] ListRecords(string kind) => WireJson.Read<string[]>(kind == nameof(PlayerRecord)
        ? Run("SELECT json_group_array(id) FROM players")!
        : Run("SELECT json_group_array(id) FROM records WHERE kind = $1", kind)!);

    /// <summary>Null removes a record. With a player goes every key to his account.</summary>
    public void SaveRecord(string kind, string id, string? record)
    {
        // The world's time goes on without anybody playing.
        hasNews |= kind != nameof(WorldRecord);
        if (kind == nameof(PlayerRecord) && record == null) RemovePlayer(id);
        else if (kind == nameof(PlayerRecord)) Run("REPLACE INTO players VALUES ($1, $2)", id, record!);
        else if (record == null) Run("DELETE FROM records WHERE kind = $1 AND id = $2", kind, id);
        else Run("REPLACE INTO records VALUES ($1, $2, $3)", kind, id, record);
    }

    /// <summary>The player whose account this key opens. Only hashes are kept: who reads the database can log in as nobody.</summary>
    public string? FindByKey(string kind, string secret) => Run("SELECT player FROM keys WHERE hash = $1", Hash(kind, secret));

    public void AddKey(string kind, string secret, string playerId) =>
        Run("REPLACE INTO keys VALUES ($1, $2)", Hash(kind, secret), playerId);

    public void AddLogin(string token, string playerId, long now)
    {
        hasNews = true;
        Run("DELETE FROM logins WHERE used < $1", now - LoginsKeptFor);
        Run("INSERT INTO logins VALUES ($1, $2, $3)", Hash("login", token), playerId, now);
    }

    /// <summary>The player for whom the token speaks. One that nobody has used for a month has ended.</summary>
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

    /// <summary>Writes what is new into the folder. The requests are held up only while it is copied in memory, not by the disk.</summary>
    public void Save(Lock requests)
    {
        if (folder == null) return;
        try
        {
            using var present = CopyNews(requests);
            if (present == null) return;
            folder.Replace(present);
            failures = 0;
        }
        catch
        {
            hasNews = true;
            failures++;
            throw;
        }
    }

    public void KeepCopy(DateTimeOffset now) => folder?.KeepCopy(now);

    public void Dispose()
    {
        foreach (var command in commands.Values) command.Dispose();
        commands.Clear();
        database.Dispose();
        folder?.Dispose();
    }

    private SqliteConnection? CopyNews(Lock requests)
    {
        lock (requests)
        {
            if (!hasNews) return null;
            hasNews = false;
            return SaveTables.Copy(database);
        }
    }

    private void RemovePlayer(string id)
    {
        Run("DELETE FROM players WHERE id = $1", id);
        Run("DELETE FROM keys WHERE player = $1", id);
        Run("DELETE FROM logins WHERE player = $1", id);
        Run("DELETE FROM replies WHERE player = $1", id);
    }

    private static string Hash(string kind, string secret) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{kind}:{secret}")));

    private void End(Action how)
    {
        how();
        transaction!.Dispose();
        transaction = null;
    }

    private string? Run(string sql, params ReadOnlySpan<object> values)
    {
        if (!commands.TryGetValue(sql, out var command))
        {
            command = database.CreateCommand();
            command.CommandText = sql;
            for (int i = 1; i <= values.Length; i++) command.Parameters.Add(new() { ParameterName = $"${i}" });
            commands[sql] = command;
        }
        command.Transaction = transaction;
        for (int i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i];
        return command.ExecuteScalar() as string;
    }
}
