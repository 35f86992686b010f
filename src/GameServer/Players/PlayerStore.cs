using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using Bistro.Wire;
using Microsoft.Data.Sqlite;

namespace Bistro.GameServer.Players;

/// <summary>
/// Keeps the players and what they share, the keys that open their accounts, and the replies they were given.
/// What happens between Begin and Commit is saved together or not at all.
/// </summary>
public sealed class PlayerStore : IDisposable
{
    private const long RepliesKeptFor = Millis.Day;

    /// <summary>The errors of a file whose content makes no sense to SQLite.</summary>
    private const int Corrupt = 11, NotADatabase = 26;

    private readonly Dictionary<string, SqliteCommand> commands = [];
    private SqliteConnection database;
    private SqliteTransaction? transaction;

    public PlayerStore(string? folder)
    {
        if (folder != null) Directory.CreateDirectory(folder);
        string file = folder == null ? ":memory:" : Path.Combine(folder, "players.db");
        try
        {
            Open(file);
        }
        catch (SqliteException damage) when (damage.SqliteErrorCode is Corrupt or NotADatabase)
        {
            // It would keep the game from ever starting again.
            Console.Error.WriteLine($"{file} is damaged and set aside: {damage.Message}");
            Dispose();
            SetAside(file);
            Open(file);
        }
    }

    /// <summary>
    /// Reserves the right to write at once. Another program on the same folder would else change what was read here
    /// before this one can write.
    /// </summary>
    public void Begin() => transaction = database.BeginTransaction(deferred: false);

    public void Commit() => End(transaction!.Commit);

    public void Rollback() => End(transaction!.Rollback);

    public string? FindRecord(string kind, string id) => kind == nameof(PlayerRecord)
        ? Run("SELECT record FROM players WHERE id = $1", id)
        : Run("SELECT record FROM records WHERE kind = $1 AND id = $2", kind, id);

    /// <summary>The ids of all records of a kind.</summary>
    public string[] ListRecords(string kind) => WireJson.Read<string[]>(kind == nameof(PlayerRecord)
        ? Run("SELECT json_group_array(id) FROM players")!
        : Run("SELECT json_group_array(id) FROM records WHERE kind = $1", kind)!);

    /// <summary>Null removes a record. Players are never removed.</summary>
    public void SaveRecord(string kind, string id, string? record)
    {
        if (kind == nameof(PlayerRecord)) Run("REPLACE INTO players VALUES ($1, $2)", id, record!);
        else if (record == null) Run("DELETE FROM records WHERE kind = $1 AND id = $2", kind, id);
        else Run("REPLACE INTO records VALUES ($1, $2, $3)", kind, id, record);
    }

    /// <summary>The player whose account this key opens. Only hashes are kept: who reads the database can log in as nobody.</summary>
    public string? FindByKey(string kind, string secret) => Run("SELECT player FROM keys WHERE hash = $1", Hash(kind, secret));

    public void AddKey(string kind, string secret, string playerId) =>
        Run("REPLACE INTO keys VALUES ($1, $2)", Hash(kind, secret), playerId);

    public string? FindReply(string playerId, string requestId) =>
        Run("SELECT reply FROM replies WHERE player = $1 AND request = $2", playerId, requestId);

    public void KeepReply(string playerId, string requestId, string reply, long now) =>
        Run("REPLACE INTO replies VALUES ($1, $2, $3, $4)", playerId, requestId, reply, now);

    public void ForgetOldReplies(string playerId, long now) =>
        Run("DELETE FROM replies WHERE player = $1 AND time < $2", playerId, now - RepliesKeptFor);

    public void Dispose()
    {
        foreach (var command in commands.Values) command.Dispose();
        commands.Clear();
        database.Dispose();
    }

    [MemberNotNull(nameof(database))]
    private void Open(string file)
    {
        database = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        database.Open();
        Run("PRAGMA busy_timeout = 5000");
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = NORMAL");
        Run("CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, record TEXT NOT NULL) WITHOUT ROWID");
        Run("CREATE TABLE IF NOT EXISTS records (kind TEXT, id TEXT, record TEXT NOT NULL, PRIMARY KEY (kind, id))");
        Run("CREATE TABLE IF NOT EXISTS keys (hash TEXT PRIMARY KEY, player TEXT NOT NULL) WITHOUT ROWID");
        Run("CREATE TABLE IF NOT EXISTS replies (player TEXT, request TEXT, reply TEXT NOT NULL, time INTEGER NOT NULL, "
            + "PRIMARY KEY (player, request))");
    }

    /// <summary>With the changes that SQLite hasn't yet written into it, so that it may still be rescued.</summary>
    private static void SetAside(string file)
    {
        string newName = $"{file}.damaged-{DateTime.UtcNow:yyyyMMddHHmmss}";
        foreach (string part in new[] { "", "-wal", "-shm" })
            if (File.Exists(file + part)) File.Move(file + part, newName + part);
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
