using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Bistro.GameServer.Players;

/// <summary>
/// The tables of the save: an SQLite database with a log, into which each change is written first. A log only fits one state of its
/// database and would damage an older one. So each change raises the number on the database's first page, which is also in the log.
/// </summary>
internal static class SaveTables
{
    /// <summary>The version of the save. Raise it when older programs can't read what this one writes, such as a new column.</summary>
    private const int Version = 1;

    /// <summary>How many seconds the game waits for another program that uses the save. After that it ends with a message.</summary>
    private const int SecondsForOthers = 3;

    /// <summary>The kind of the records that say which copies of the save existed at earlier starts of the game.</summary>
    private const string CopyMet = "CopyMet";
    private const int MetCopiesKept = 300;

    /// <summary>The save counts its changes. This is more than a single player makes from the start of the game to its end.</summary>
    private const int MostChangesInRun = 10_000;

    /// <summary>Stands in the list of known copies like the number of a copy. It says that the list is complete.</summary>
    private const int AllCopies = -1;

    private const string IsHash = "length(hash) = 64 AND hash NOT GLOB '*[^0-9A-F]*'";

    /// <summary>All tables. "Sound" is a condition for undamaged rows, as damage doesn't always make a page unreadable.</summary>
    private static readonly (string Name, string Columns, string Key, string Sound)[] Tables =
    [
        ("players", "(id TEXT PRIMARY KEY, record TEXT NOT NULL) WITHOUT ROWID", "id", "can_read('PlayerRecord', id, record)"),
        ("records", "(kind TEXT, id TEXT, record TEXT NOT NULL, PRIMARY KEY (kind, id))", "rowid", "can_read(kind, id, record)"),
        // Where the file was cut off, the rest of the player's id reads as zeros.
        ("keys", "(hash TEXT PRIMARY KEY, player TEXT NOT NULL) WITHOUT ROWID", "hash",
            $"{IsHash} AND instr(CAST(player AS BLOB), x'00') = 0"),
        ("logins", "(hash TEXT PRIMARY KEY, player TEXT NOT NULL, used INTEGER NOT NULL) WITHOUT ROWID", "hash", IsHash),
        ("replies", "(player TEXT, request TEXT, reply TEXT NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, request))", "rowid",
            "json_valid(reply)"),
    ];

    /// <summary>Creates an empty save, with all its tables, in memory.</summary>
    public static SqliteConnection Create()
    {
        var database = Connect(":memory:");
        foreach (var (name, columns, _, _) in Tables) Run(database, $"CREATE TABLE {name} {columns}");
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
        if (OperatingSystem.IsWindows() && attempts > 1 && raw.sqlite3_db_readonly(database.Handle, "main") == 1)
        {
            // A virus scanner may hold the new file for a moment, and SQLite then opens it for reading only.
            database.Dispose();
            Thread.Sleep(50);
            return Connect(file, attempts - 1, onRead);
        }
        database.CreateFunction<string, string, string, bool>("can_read", (kind, id, text) =>
        {
            object? record = SharedRecords.Read(kind, text);
            if (record is not PlayerRecord player) return record != null;
            if (player.Id == id) onRead?.Invoke(player);
            return player.Id == id;
        });
        return database;
    }

    /// <summary>
    /// Starts the log, so that each change is on the disk at once. If there can't be a log, changes are written directly into the save.
    /// Stores the numbers of all copies, which are given with the newest first. Returns the time of the first start at which the newest
    /// copy existed.
    /// </summary>
    public static DateTimeOffset BeginLog(SqliteConnection database, int?[] copies, DateTimeOffset now)
    {
        int? newestCopy = copies.Length > 0 ? copies[0] : 0;
        Run(database, "PRAGMA journal_mode = WAL");
        // If the copies can't be noted, the save keeps its number. With a new one, it would look like another save at the next start. The
        // save's own number is noted, too, as its copy may be unreadable now or come later.
        bool hasMet = newestCopy != null && Meet(database, [newestCopy, NumberOf(database), .. copies], now);
        int number = hasMet ? Random.Shared.Next() : NumberOf(database);
        Run(database, "PRAGMA journal_mode = MEMORY");
        // Two saves must never count in the same way, even if one began as a copy of the other.
        Run(database, $"BEGIN; PRAGMA user_version = {Version}; PRAGMA application_id = {number}; COMMIT");
        if (Run(database, "PRAGMA journal_mode = WAL") is not "wal")
        {
            Console.Error.WriteLine("The save can't have a log here, and is written without one.");
            Run(database, "PRAGMA journal_mode = TRUNCATE");
        }
        Run(database, "PRAGMA synchronous = FULL; PRAGMA cache_spill = OFF; PRAGMA wal_autocheckpoint = 0");
        return DateTimeOffset.FromUnixTimeMilliseconds((hasMet ? MetAt(database, newestCopy!.Value) : null) ?? now.ToUnixTimeMilliseconds());
    }

    /// <summary>Whether the copy with this number, or one made soon after it, already existed when this save was opened earlier.</summary>
    public static bool HasMet(SqliteConnection database, int copy) =>
        Run(database, $"SELECT 1 FROM records WHERE kind = '{CopyMet}' AND id - $1 BETWEEN 0 AND {MostChangesInRun}", copy) != null;

    /// <summary>Whether this save has a full list of its own copies. Earlier versions of the game only stored the newest ones.</summary>
    public static bool HasMetAllCopies(SqliteConnection database) => MetAt(database, AllCopies) != null;

    /// <summary>
    /// Whether the save in this copy has a list of known copies. This version always writes one, even if there are no copies.
    /// </summary>
    public static bool HasMetCopies(SqliteConnection database, string copy) =>
        Tells(() => With(database, copy, () => Run(database, $"SELECT 1 FROM source.records WHERE kind = '{CopyMet}'") != null));

    /// <summary>Adds 1 to the number by which the save counts its changes. Called with every change.</summary>
    public static void CountUp(SqliteConnection database) => Run(database, $"PRAGMA application_id = {NumberOf(database) + 1}");

    public static int NumberOf(SqliteConnection database) => (int)(long)Run(database, "PRAGMA application_id")!;

    /// <summary>The machine's time at the last change of the save. The file's own date may come from copying it.</summary>
    public static DateTimeOffset LastPlayed(SqliteConnection database)
    {
        const string time = "SELECT json_extract(record, '$.clock.machineTime') FROM records WHERE kind = 'WorldRecord'";
        return DateTimeOffset.FromUnixTimeMilliseconds(Run(database, time) as long? ?? 0).ToLocalTime();
    }

    /// <summary>Whether another file has taken the name of the open save. This can't happen on Windows.</summary>
    public static bool HasMoved(SqliteConnection database)
    {
        const int hasMoved = 20;
        return ControlFile(database.Handle!, "main", hasMoved, out int answer) == 0 && answer != 0;
    }

    /// <summary>
    /// Reads the first page of the file, without its log. It uses SQLite's own handle, as closing another one would release the lock. Nor
    /// can another handle stay open: on a Mac, .NET asks for a lock that SQLite's own lock refuses.
    /// </summary>
    public static FirstPage? LookInto(SqliteConnection database)
    {
        const int filePointer = 7, readMethod = 2, tooShort = 522;
        _ = ControlFile(database.Handle!, "main", filePointer, out nint file);
        nint read = Marshal.ReadIntPtr(Marshal.ReadIntPtr(file), readMethod * nint.Size);
        byte[] page = new byte[100];
        int result = Marshal.GetDelegateForFunctionPointer<ReadFile>(read)(file, page, page.Length, offset: 0);
        return result is 0 or tooShort ? Read(page) : throw new IOException($"The save can't be read: {result}");
    }

    /// <summary>Keeps SQLite from deleting the save's log when the connection is closed.</summary>
    public static void LeaveLog(SqliteConnection database) =>
        raw.sqlite3_db_config(database.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);

    /// <summary>Opens the file and reads all of its players. Null if anything in the file is damaged.</summary>
    public static SqliteConnection? OpenSound(string file, Action<PlayerRecord> onRead)
    {
        // Wrong letters in the names of tables and columns don't hinder SQLite from opening the file.
        const string creation = "SELECT 1 FROM sqlite_schema WHERE sql = $1";
        string flaws = string.Join(" UNION ALL ", Tables.Select(table => $"SELECT 1 FROM {table.Name} WHERE ({table.Sound}) IS NOT TRUE"));
        SqliteConnection? database = null;
        if (IsDone(() =>
        {
            database = Connect(file, onRead: onRead);
            return Array.TrueForAll(Tables, table => Run(database, creation, $"CREATE TABLE {table.Name} {table.Columns}") != null)
                && Run(database, "PRAGMA integrity_check(1)") is "ok" && Run(database, flaws) == null;
        }))
            return database;
        database?.Dispose();
        return null;
    }

    /// <summary>Adds all rows of the file that aren't in the tables yet. False if rows are lost that the player would miss.</summary>
    public static bool Add(SqliteConnection database, string file) => IsDone(() => With(database, file, () =>
    {
        // The number stays the same, because it is still the same save.
        Run(database, $"PRAGMA application_id = {Run(database, "PRAGMA source.application_id")}");
        int whole = Tables.Count(table => Add(database, table.Name, table.Key, table.Sound) || table.Name is "logins" or "replies");
        return whole == Tables.Length;
    }));

    public static void Clear(SqliteConnection database)
    {
        foreach (var table in Tables) Run(database, $"DELETE FROM {table.Name}");
    }

    public static bool HasPlayers(SqliteConnection database) => Run(database, "SELECT 1 FROM players") != null;

    /// <summary>Whether the copy contains one of the save's players. If the save knows no players any more, any copy will do.</summary>
    public static bool IsOfSamePlayers(SqliteConnection database, string copy) => TryLookAt(copy) is { IsNewer: false } && Tells(() => With(database, copy, () =>
    {
        const string own = "(SELECT id FROM main.players UNION SELECT player FROM main.keys)";
        return Run(database, $"SELECT 1 WHERE NOT EXISTS {own} OR EXISTS (SELECT 1 FROM source.players WHERE id IN {own})") != null;
    }));

    /// <summary>
    /// Reads the first page of a file. Null if it can't be read. A save of a newer version isn't opened by SQLite, as that could change it.
    /// Throws if another program is using the file.
    /// </summary>
    public static FirstPage? LookAt(string file)
    {
        byte[] page = new byte[100];
        using var handle = File.OpenHandle(file, share: FileShare.ReadWrite | FileShare.Delete);
        try
        {
            RandomAccess.Read(handle, page, fileOffset: 0);
            return Read(page);
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>Reads the first page of a copy. Null if it can't be read or is in use, as the game can continue without it.</summary>
    public static FirstPage? TryLookAt(string copy)
    {
        try
        {
            return LookAt(copy);
        }
        catch (Exception held) when (held is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>
    /// Whether the log can follow a save with this number: no change may be missing between them, and the save may not be the newer one.
    /// Older versions didn't count changes.
    /// </summary>
    public static bool IsLogOf(string log, int number)
    {
        const int logHeader = 32, frameHeader = 24, pageSize = 4096, endsChange = 4, salt = 8, saltInHeader = 16;
        byte[] content = ReadLog(log);
        int? first = null;
        int begun = 0, last = 0;
        for (int frame = logHeader; frame + frameHeader + pageSize <= content.Length; frame += frameHeader + pageSize)
        {
            // The rest of the file is left from an earlier log.
            if (!content.AsSpan(frame + salt, 8).SequenceEqual(content.AsSpan(saltInHeader, 8))) break;
            begun = Read(content.AsSpan(frame + frameHeader))?.Number ?? begun;
            first ??= begun;
            if (BinaryPrimitives.ReadInt32BigEndian(content.AsSpan(frame + endsChange)) != 0) last = begun;
        }
        return number - first >= -1 && last - number >= 0;
    }

    /// <summary>Reads the log. It is cut off before damaged parts, because SQLite would otherwise refuse the whole save.</summary>
    private static byte[] ReadLog(string log)
    {
        // A network disk may fail once and work a moment later.
        if (TryRead(log, out byte[] content) || TryRead(log, out content)) return content;
        // The log is opened for writing only if necessary, as a log of another user can only be read.
        using var damaged = File.OpenHandle(log, access: FileAccess.Write);
        RandomAccess.SetLength(damaged, content.Length);
        return content;
    }

    /// <summary>Reads the log up to the first failure. False if there was one.</summary>
    private static bool TryRead(string log, out byte[] content)
    {
        const int sectors = 4096;
        using var file = new FileStream(log, FileMode.Open, FileAccess.Read, FileShare.Read, bufferSize: 0);
        using var read = new MemoryStream();
        try
        {
            file.CopyTo(read, sectors);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
        finally
        {
            content = read.ToArray();
        }
    }

    private static FirstPage? Read(ReadOnlySpan<byte> page)
    {
        const int writeVersion = 18, withoutLog = 1, userVersion = 60, applicationId = 68;
        if (!page.StartsWith("SQLite format 3\0"u8)) return null;
        int version = BinaryPrimitives.ReadInt32BigEndian(page[userVersion..]);
        return new(version > Version, page[writeVersion] == withoutLog, BinaryPrimitives.ReadInt32BigEndian(page[applicationId..]));
    }

    internal readonly record struct FirstPage(bool IsNewer, bool HasNoLog, int Number);

    private static long? MetAt(SqliteConnection database, int copy) =>
        Run(database, $"SELECT CAST(record AS INTEGER) FROM records WHERE kind = '{CopyMet}' AND id = $1", $"{copy}") as long?;

    /// <summary>Stores in the save that these copies exist, and forgets very old ones. Returns false if the disk is full.</summary>
    private static bool Meet(SqliteConnection database, int?[] copies, DateTimeOffset now)
    {
        const int fullDisk = 13;
        using var change = database.BeginTransaction();
        try
        {
            int?[] met = copies.Contains(null) ? copies : [AllCopies, .. copies];
            foreach (int copy in met.OfType<int>())
            {
                Run(database, "REPLACE INTO records SELECT $1, $2, coalesce(max(record), $3) FROM records WHERE kind = $1 AND id = $2",
                    CopyMet, $"{copy}", $"{now.ToUnixTimeMilliseconds()}");
            }
            Run(database, $"DELETE FROM records WHERE kind = '{CopyMet}' AND id NOT IN "
                + $"(SELECT id FROM records WHERE kind = '{CopyMet}' ORDER BY rowid DESC LIMIT {MetCopiesKept})");
            CountUp(database);
            change.Commit();
            return true;
        }
        catch (SqliteException failure) when (failure.SqliteErrorCode == fullDisk)
        {
            return false;
        }
    }

    private static bool Add(SqliteConnection database, string table, string key, string sound)
    {
        // The first versions had fewer tables, and didn't count their changes. In other saves, only damage can hide a table.
        if (Run(database, "SELECT 1 FROM source.sqlite_schema WHERE name = $1", table) == null
            && table != "players" && Run(database, "PRAGMA source.application_id") is 0L) return true;
        string add = $"INSERT OR IGNORE INTO {table} SELECT * FROM source.{table} WHERE {sound}";
        string isWhole = $"SELECT 1 WHERE (SELECT count(*) FROM main.{table}) >= (SELECT count(*) FROM source.{table})";
        // If a table and its index name a row differently, either may be wrong. The copy then knows the right name.
        if (IsDone(() => Run(database, add) == null))
            return IsDone(() => Run(database, $"PRAGMA source.integrity_check({table})") is "ok" && Run(database, isWhole) != null);
        // Reading ends at a damaged page, so the rows behind it are read from the other end.
        foreach (string order in new[] { "ASC", "DESC" })
            foreach (object id in KeysUpToDamage(database, $"SELECT {key} FROM source.{table} ORDER BY {key} {order}"))
                IsDone(() => Run(database, $"{add} AND {key} = $1", id) == null);
        return false;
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

    /// <summary>
    /// Runs work on a database file. False if the file is damaged. A full disk or a locked file isn't damage, and throws.
    /// </summary>
    private static bool IsDone(Func<bool> work)
    {
        const int noPermission = 3, busy = 5, locked = 6, noMemory = 7, readOnly = 8, failedDisk = 10, fullDisk = 13, cannotOpen = 14,
            lockingFailed = 15, unreadable = 266, cutShort = 522, unreadableSector = 8458;
        try
        {
            return work();
        }
        catch (SqliteException damage) when (damage.SqliteExtendedErrorCode is failedDisk or unreadable or cutShort or unreadableSector
            || damage.SqliteErrorCode
            is not (noPermission or busy or locked or noMemory or readOnly or failedDisk or fullDisk or cannotOpen or lockingFailed))
        {
            return false;
        }
    }

    /// <summary>Returns the answer to a question about a copy of the save, or false if the copy is damaged or locked.</summary>
    private static bool Tells(Func<bool> question)
    {
        try
        {
            return question();
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    private static bool With(SqliteConnection database, string file, Func<bool> work)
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

    /// <summary>Runs a command with these values for $1, $2 and so on. Returns the first value of the result.</summary>
    public static object? Run(SqliteConnection database, string sql, params ReadOnlySpan<object> values)
    {
        using var command = database.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command.ExecuteScalar();
    }

    [DllImport("e_sqlite3", EntryPoint = "sqlite3_file_control")]
    private static extern int ControlFile(
        SQLitePCL.sqlite3 database, [MarshalAs(UnmanagedType.LPUTF8Str)] string schema, int operation, out int answer);

    [DllImport("e_sqlite3", EntryPoint = "sqlite3_file_control")]
    private static extern int ControlFile(
        SQLitePCL.sqlite3 database, [MarshalAs(UnmanagedType.LPUTF8Str)] string schema, int operation, out nint answer);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate int ReadFile(nint file, [Out] byte[] content, int length, long offset);
}
