using Bistro.GameServer.Calendar;
using Bistro.Wire;
using Microsoft.Data.Sqlite;

namespace Bistro.GameServer.Players;

/// <summary>
/// The tables of the save, and how their rows get from one file into another: into the day's copy, or out of a damaged file.
/// Kept replies and login tokens stay behind. They matter only while the program runs that they were made for.
/// </summary>
internal static class SaveTables
{
    /// <summary>"Sound" is true for every row that makes sense: not all damage makes a page unreadable.</summary>
    private static readonly (string Name, string Columns, string Key, string Sound)[] Kept =
    [
        ("players", "(id TEXT PRIMARY KEY, record TEXT NOT NULL) WITHOUT ROWID", "id", "can_read('PlayerRecord', record)"),
        ("records", "(kind TEXT, id TEXT, record TEXT NOT NULL, PRIMARY KEY (kind, id))", "rowid", "can_read(kind, record)"),
        ("keys", "(hash TEXT PRIMARY KEY, player TEXT NOT NULL) WITHOUT ROWID", "hash",
            "length(hash) = 64 AND hash NOT GLOB '*[^0-9A-F]*'"),
    ];

    private static readonly (string Name, string Columns)[] Passing =
    [
        ("replies", "(player TEXT, request TEXT, reply TEXT NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, request))"),
        ("logins", "(hash TEXT PRIMARY KEY, player TEXT NOT NULL, used INTEGER NOT NULL) WITHOUT ROWID"),
    ];

    public static SqliteConnection Open(string file)
    {
        var database = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        database.Open();
        database.CreateFunction<string, string, bool>("can_read", SharedRecords.CanRead, isDeterministic: true);
        Run(database, "PRAGMA busy_timeout = 5000");
        return database;
    }

    /// <summary>Writes the first page into an empty file.</summary>
    public static void Begin(string file)
    {
        using var database = Open(file);
        Run(database, "PRAGMA journal_mode = WAL");
    }

    public static void Create(SqliteConnection database)
    {
        foreach (var (name, columns, _, _) in Kept) Run(database, $"CREATE TABLE IF NOT EXISTS {name} {columns}");
        foreach (var (name, columns) in Passing) Run(database, $"CREATE TABLE IF NOT EXISTS {name} {columns}");
    }

    /// <summary>
    /// Writes the log into the file, which is then whole without it. Where another program still has it open, that one does so.
    /// </summary>
    public static void Close(SqliteConnection database)
    {
        using var closing = database;
        using var command = database.CreateCommand();
        command.CommandText = "PRAGMA journal_mode = DELETE";
        command.CommandTimeout = 1;
        try
        {
            command.ExecuteScalar();
        }
        catch (SqliteException)
        {
            // The next start finds the log, and goes on with it.
        }
    }

    /// <summary>Whether the file has no log: it is a copy, or was closed in order. One that tells nothing may have lost its log.</summary>
    public static bool IsWhole(string file)
    {
        const int writeVersion = 18, withoutLog = 1;
        if (!File.Exists(file)) return false;
        using var start = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        Span<byte> header = stackalloc byte[writeVersion + 1];
        return start.ReadAtLeast(header, header.Length, throwOnEndOfStream: false) == header.Length
            && header.StartsWith("SQLite format 3\0"u8) && header[writeVersion] == withoutLog;
    }

    /// <summary>True when all that the file holds can be read.</summary>
    public static bool IsSound(string file) => IsRead(file, AreSound);

    /// <summary>The world as it was when the file was last written. Null when the file doesn't tell.</summary>
    public static WorldRecord? FindWorld(string file)
    {
        WorldRecord? world = null;
        IsRead(file, database =>
        {
            object? record = Run(database, $"SELECT record FROM records WHERE kind = '{nameof(WorldRecord)}' AND can_read(kind, record)");
            world = record is string text ? WireJson.Read<WorldRecord>(text) : WorldRecord.None;
            return true;
        });
        return world;
    }

    private static bool IsRead(string file, Func<SqliteConnection, bool> read) =>
        new FileInfo(file) is { Exists: true, Length: > 0 } && IsDone(() =>
        {
            using var database = Open(file);
            // An end in the middle of the very first start leaves some of them out.
            Create(database);
            return read(database);
        });

    private static bool AreSound(SqliteConnection database) => Run(database, "PRAGMA main.integrity_check(1)") is "ok"
        && Array.TrueForAll(Kept, table => Run(database, $"SELECT 1 FROM {table.Name} WHERE NOT ({table.Sound})") == null);

    /// <summary>Makes a new file with all that is in the other one. False when not all of it can be read.</summary>
    public static bool TryCopy(string from, string to) => File.Exists(from) && IsDone(() =>
    {
        using var copy = Fill(from, to);
        foreach (var table in Kept) Run(copy, $"INSERT INTO {table.Name} SELECT * FROM source.{table.Name}");
        Run(copy, "COMMIT");
        return AreSound(copy);
    });

    /// <summary>Makes a new file with whatever can still be read in the other one. False when there is no player among it.</summary>
    public static bool TrySalvage(string from, string to) => IsDone(() =>
    {
        using var rest = Fill(from, to);
        foreach (var (name, _, key, sound) in Kept)
        {
            // A damaged page ends the reading: what lies behind it is reached from the other side.
            foreach (string order in new[] { "ASC", "DESC" })
            {
                foreach (object id in KeysUpToDamage(rest, $"SELECT {key} FROM source.{name} ORDER BY {key} {order}"))
                {
                    IsDone(() => Run(rest,
                        $"INSERT OR IGNORE INTO {name} SELECT * FROM source.{name} WHERE {key} = $1 AND {sound}", id) == null);
                }
            }
        }
        Run(rest, "COMMIT");
        return Run(rest, "SELECT 1 FROM players") != null;
    });

    /// <summary>False also when the file makes no sense to SQLite. A full disk or a locked file says nothing about the file.</summary>
    public static bool IsDone(Func<bool> work)
    {
        const int noPermission = 3, busy = 5, locked = 6, noMemory = 7, readOnly = 8, failedDisk = 10, fullDisk = 13, cannotOpen = 14,
            lockingFailed = 15;
        try
        {
            return work();
        }
        catch (SqliteException damage) when (damage.SqliteErrorCode
            is not (noPermission or busy or locked or noMemory or readOnly or failedDisk or fullDisk or cannotOpen or lockingFailed))
        {
            return false;
        }
    }

    private static SqliteConnection Fill(string from, string to)
    {
        File.Delete(to);
        var database = Open(to);
        Run(database, "PRAGMA journal_mode = MEMORY");
        Create(database);
        Run(database, "ATTACH $1 AS source", from);
        Run(database, "BEGIN");
        return database;
    }

    private static List<object> KeysUpToDamage(SqliteConnection database, string query)
    {
        var keys = new List<object>();
        IsDone(() =>
        {
            using var command = database.CreateCommand();
            command.CommandText = query;
            using var reader = command.ExecuteReader();
            while (reader.Read()) keys.Add(reader.GetValue(0));
            return true;
        });
        return keys;
    }

    private static object? Run(SqliteConnection database, string sql, object? value = null)
    {
        using var command = database.CreateCommand();
        command.CommandText = sql;
        if (value != null) command.Parameters.AddWithValue("$1", value);
        return command.ExecuteScalar();
    }
}
