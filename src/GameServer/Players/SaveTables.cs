using Microsoft.Data.Sqlite;
using static Bistro.Engine.FileTools;

namespace Bistro.GameServer.Players;

/// <summary>
/// The tables of the save, an SQLite database. Its changes are numbered: each start of the game begins at random, and each change adds 1.
/// The number of the last change lies on the file's first page, and shows which log and which copies belong to a save.
/// </summary>
internal static class SaveTables
{
    /// <summary>The version of the save. Raise it when older programs can't read what this one writes, such as a new column.</summary>
    public const int Version = 1;

    /// <summary>How many seconds the game waits for another program that uses the save. After that it ends with a message.</summary>
    private const int SecondsForOthers = 3;

    private const string IsHash = "length(hash) = 64 AND hash NOT GLOB '*[^0-9A-F]*'";

    /// <summary>All tables. Nobody misses the rows of the last two.</summary>
    public static readonly SaveTable[] Tables =
    [
        new("players", "(id TEXT PRIMARY KEY, record TEXT NOT NULL) WITHOUT ROWID", "id", "can_read('PlayerRecord', id, record)"),
        new("records", "(kind TEXT, id TEXT, record TEXT NOT NULL, PRIMARY KEY (kind, id))", "rowid", "can_read(kind, id, record)"),
        // Where the file was cut off, the rest of the player's id reads as zeros.
        new("keys", "(hash TEXT PRIMARY KEY, player TEXT NOT NULL) WITHOUT ROWID", "hash",
            $"{IsHash} AND instr(CAST(player AS BLOB), x'00') = 0"),
        new("logins", "(hash TEXT PRIMARY KEY, player TEXT NOT NULL, used INTEGER NOT NULL) WITHOUT ROWID", "hash", IsHash),
        new("replies", "(player TEXT, request TEXT, reply TEXT NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, request))", "rowid",
            "json_valid(reply)"),
    ];

    /// <summary>Creates an empty save, with all its tables, in memory.</summary>
    public static SqliteConnection Create()
    {
        var database = Connect(":memory:");
        foreach (var table in Tables) Run(database, table.Creation);
        return database;
    }

    /// <summary>
    /// Opens the file, and keeps all other programs from using it. SQLite would otherwise need shared memory, which some disks can't give.
    /// Nothing else in this program may open and close the same file, as that would release its lock.
    /// </summary>
    public static SqliteConnection Connect(string file, int attempts = 20, Action<PlayerRecord>? onRead = null)
    {
        var place = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = SecondsForOthers };
        if (!OperatingSystem.IsWindows()) place.Vfs = "unix-excl";
        var database = new SqliteConnection(place.ToString());
        database.Open();
        if (OperatingSystem.IsWindows() && attempts > 1 && SQLitePCL.raw.sqlite3_db_readonly(database.Handle, "main") == 1)
        {
            // A virus scanner may hold the new file for a moment, and SQLite then opens it for reading only.
            database.Dispose();
            Thread.Sleep(50);
            return Connect(file, attempts - 1, onRead);
        }
        // On a Mac, what is written would otherwise stay in the disk's own memory for a while, which a power cut empties.
        Run(database, "PRAGMA fullfsync = ON");
        database.CreateFunction<string, string, string, bool>("can_read", (kind, id, text) =>
        {
            object? record = SharedRecords.Read(kind, text);
            if (record is not PlayerRecord player) return record != null;
            if (player.Id == id) onRead?.Invoke(player);
            return player.Id == id;
        });
        return database;
    }

    public static int LastChange(SqliteConnection database) => (int)(long)Run(database, "PRAGMA application_id")!;

    /// <summary>Gives the next number to a change. Called with every change, as a part of it.</summary>
    public static void CountChange(SqliteConnection database) => Run(database, $"PRAGMA application_id = {LastChange(database) + 1}");

    public static bool HasPlayers(SqliteConnection database) => Run(database, "SELECT 1 FROM players") != null;

    /// <summary>Runs a command with these values for $1, $2 and so on. Returns the first value of the result.</summary>
    public static object? Run(SqliteConnection database, string sql, params ReadOnlySpan<object> values)
    {
        using var command = database.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command.ExecuteScalar();
    }

    /// <summary>Runs work while the tables of another file can be read as "source".</summary>
    public static bool With(SqliteConnection database, string file, Func<bool> work)
    {
        Run(database, "ATTACH $1 AS source", file);
        try
        {
            return work();
        }
        finally
        {
            Run(database, "DETACH source");
        }
    }

    /// <summary>
    /// Whether this query finds something in the copy, whose tables it calls "source". False if the copy is damaged or in use, as the game
    /// can continue without it.
    /// </summary>
    public static bool FindsInCopy(SqliteConnection database, string copy, string query)
    {
        try
        {
            return With(database, copy, () => Run(database, query) != null);
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    /// <summary>
    /// Writes the whole database into a file. Even after a power cut, either the old or the new file is there whole. The old one gets
    /// another name if there is one for it.
    /// </summary>
    public static void WriteTo(string file, SqliteConnection database, string? nameForOld = null)
    {
        string draft = file + ".new";
        Patiently(() => File.Delete(draft));
        if (!OperatingSystem.IsWindows()) CreatePrivate(draft).Dispose();
        try
        {
            Run(database, "VACUUM INTO $1", draft);
        }
        catch (SqliteException)
        {
            // On a full disk, the unfinished file would take the last space.
            Patiently(() => File.Delete(draft));
            throw;
        }
        // Otherwise, a power cut could leave the file with its name but without its content.
        Patiently(() =>
        {
            using var content = File.OpenHandle(draft, access: FileAccess.Write);
            RandomAccess.FlushToDisk(content);
        });
        Patiently(() =>
        {
            if (nameForOld != null && File.Exists(file)) File.Replace(draft, file, nameForOld);
            else File.Move(draft, file, overwrite: true);
        });
    }
}

/// <summary>A table of the save. "IsSound" is a condition for undamaged rows, as damage doesn't always make a page unreadable.</summary>
internal sealed record SaveTable(string Name, string Columns, string Key, string IsSound)
{
    /// <summary>The command that creates the table. A file keeps its text, which has been the same since the first version.</summary>
    public string Creation => $"CREATE TABLE {Name} {Columns}";
}
