using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Bistro.GameServer.Players;

/// <summary>
/// The tables of the save: a database with a log beside it, where each change is written first. That log belongs to one state of one
/// file, and would ruin an older one in its place. So every change counts up the number on the first page, which shows in both.
/// </summary>
internal static class SaveTables
{
    /// <summary>To be raised when an older program can't go on with what this one writes: a new column, a field of another type.</summary>
    private const int Version = 1;

    /// <summary>So long another program may keep the save to itself. Then the game doesn't start, and says why.</summary>
    private const int SecondsForOthers = 3;

    /// <summary>The kind of the records that bear a copy's number and the time of the start that found it.</summary>
    private const string CopyMet = "CopyMet";
    private const int MetCopiesKept = 300;

    /// <summary>More changes than one who plays alone makes in a run.</summary>
    private const int MostChangesInRun = 10_000;

    /// <summary>Stands among the numbers of the copies since none was missing, as one that can't be read has none.</summary>
    private const int AllCopies = -1;

    private const string IsHash = "length(hash) = 64 AND hash NOT GLOB '*[^0-9A-F]*'";

    /// <summary>"Sound" is true for every row that makes sense: not all damage makes a page unreadable.</summary>
    private static readonly (string Name, string Columns, string Key, string Sound)[] Tables =
    [
        ("players", "(id TEXT PRIMARY KEY, record TEXT NOT NULL) WITHOUT ROWID", "id", "can_read('PlayerRecord', record)"),
        ("records", "(kind TEXT, id TEXT, record TEXT NOT NULL, PRIMARY KEY (kind, id))", "rowid", "can_read(kind, record)"),
        ("keys", "(hash TEXT PRIMARY KEY, player TEXT NOT NULL) WITHOUT ROWID", "hash", IsHash),
        ("logins", "(hash TEXT PRIMARY KEY, player TEXT NOT NULL, used INTEGER NOT NULL) WITHOUT ROWID", "hash", IsHash),
        ("replies", "(player TEXT, request TEXT, reply TEXT NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, request))", "rowid",
            "json_valid(reply)"),
    ];

    /// <summary>Empty ones, in memory.</summary>
    public static SqliteConnection Create()
    {
        var database = Connect(":memory:");
        foreach (var (name, columns, _, _) in Tables) Run(database, $"CREATE TABLE {name} {columns}");
        return database;
    }

    /// <summary>
    /// SQLite shares an index of the log with all who use the file, as memory of that disk, which some disks can't give. So this program
    /// keeps the index to itself and locks others out. Whatever else in it opens and closes the same file would end that lock.
    /// </summary>
    public static SqliteConnection Connect(string file, int attempts = 20, Action<PlayerRecord>? onRead = null)
    {
        var place = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = SecondsForOthers };
        if (!OperatingSystem.IsWindows()) place.Vfs = "unix-excl";
        var database = new SqliteConnection(place.ToString());
        database.Open();
        if (OperatingSystem.IsWindows() && attempts > 1 && raw.sqlite3_db_readonly(database.Handle, "main") == 1)
        {
            // A virus scanner holds the new file for a moment, and SQLite makes do with reading it.
            database.Dispose();
            Thread.Sleep(50);
            return Connect(file, attempts - 1, onRead);
        }
        database.CreateFunction<string, string, bool>("can_read", (kind, text) =>
        {
            object? record = SharedRecords.Read(kind, text);
            if (record is PlayerRecord player) onRead?.Invoke(player);
            return record != null;
        });
        return database;
    }

    /// <summary>
    /// From now on a change is on the disk when it is made: in the log, until MoveLog. Where there can be none, in the save itself, beside
    /// which a journal undoes what a crash cuts short. Takes the numbers of the copies, the newest first, and returns when this save has
    /// first met that one.
    /// </summary>
    public static DateTimeOffset BeginLog(SqliteConnection database, int?[] copies, DateTimeOffset now)
    {
        int? newestCopy = copies.Length > 0 ? copies[0] : 0;
        Run(database, "PRAGMA journal_mode = WAL");
        // Else the new number would make another save of it: on a full disk, and while the copy can't be read, it keeps the old one.
        // The save's own copy may be held by another program, or come later than the save.
        bool hasMet = newestCopy != null && Meet(database, [newestCopy, NumberOf(database), .. copies], now);
        int number = hasMet ? Random.Shared.Next() : NumberOf(database);
        Run(database, "PRAGMA journal_mode = MEMORY");
        // No two saves count alike, even if one began as the other's copy.
        Run(database, $"BEGIN; PRAGMA user_version = {Version}; PRAGMA application_id = {number}; COMMIT");
        if (Run(database, "PRAGMA journal_mode = WAL") is not "wal")
        {
            Console.Error.WriteLine("The save can't have a log here, and is written without one.");
            Run(database, "PRAGMA journal_mode = TRUNCATE");
        }
        Run(database, "PRAGMA synchronous = FULL; PRAGMA cache_spill = OFF; PRAGMA wal_autocheckpoint = 0");
        return DateTimeOffset.FromUnixTimeMilliseconds((hasMet ? MetAt(database, newestCopy!.Value) : null) ?? now.ToUnixTimeMilliseconds());
    }

    /// <summary>Whether an earlier start of this save has found the copy with this number, or what was played after it in the same run.</summary>
    public static bool HasMet(SqliteConnection database, int copy) =>
        Run(database, $"SELECT 1 FROM records WHERE kind = '{CopyMet}' AND id - $1 BETWEEN 0 AND {MostChangesInRun}", copy) != null;

    /// <summary>Whether every copy is known that is this save's own. Earlier versions have only noted the newest ones.</summary>
    public static bool HasMetAllCopies(SqliteConnection database) => MetAt(database, AllCopies) != null;

    /// <summary>Every save that this version or a later one has opened has met some, or at least noted that there was none.</summary>
    public static bool HasMetCopies(SqliteConnection database, string copy) =>
        Tells(() => With(database, copy, () => Run(database, $"SELECT 1 FROM source.records WHERE kind = '{CopyMet}'") != null));

    /// <summary>Part of every change.</summary>
    public static void CountUp(SqliteConnection database) => Run(database, $"PRAGMA application_id = {NumberOf(database) + 1}");

    public static int NumberOf(SqliteConnection database) => (int)(long)Run(database, "PRAGMA application_id")!;

    /// <summary>What the machine's clock showed at the last change. The date of a file is whatever the last program to copy it left there.</summary>
    public static DateTimeOffset LastPlayed(SqliteConnection database)
    {
        const string time = "SELECT json_extract(record, '$.clock.machineTime') FROM records WHERE kind = 'WorldRecord'";
        return DateTimeOffset.FromUnixTimeMilliseconds(Run(database, time) as long? ?? 0).ToLocalTime();
    }

    /// <summary>Whether the file that is open no longer bears its name. Windows doesn't let that happen.</summary>
    public static bool HasMoved(SqliteConnection database)
    {
        const int hasMoved = 20;
        return ControlFile(database.Handle!, "main", hasMoved, out int answer) == 0 && answer != 0;
    }

    /// <summary>
    /// What the save's first page tells, without the log. SQLite's own handle reads the page: closing any other handle of this process would
    /// end SQLite's lock. A second handle that stays open is no way out: on a Mac, the lock that .NET asks for and SQLite's refuse each other.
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

    /// <summary>When it is closed, its log stays where it is.</summary>
    public static void LeaveLog(SqliteConnection database) =>
        raw.sqlite3_db_config(database.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);

    /// <summary>Null when something is wrong with the file. Else each of its players has been read.</summary>
    public static SqliteConnection? OpenSound(string file, Action<PlayerRecord> onRead)
    {
        string flaws = string.Join(" UNION ALL ", Tables.Select(table => $"SELECT 1 FROM {table.Name} WHERE ({table.Sound}) IS NOT TRUE"));
        SqliteConnection? database = null;
        if (IsDone(() =>
        {
            database = Connect(file, onRead: onRead);
            return Run(database, "PRAGMA quick_check(1)") is "ok" && Run(database, flaws) == null;
        }))
            return database;
        database?.Dispose();
        return null;
    }

    /// <summary>Adds the rows of a file that aren't there yet. False when some are lost that the player would miss.</summary>
    public static bool Add(SqliteConnection database, string file) => new FileInfo(file).Length > 0 && IsDone(() => With(database, file, () =>
    {
        // It stays the same save.
        Run(database, $"PRAGMA application_id = {Run(database, "PRAGMA source.application_id")}");
        int sound = Tables.Count(table => Add(database, table.Name, table.Key, table.Sound) || table.Name is "logins" or "replies");
        return sound == Tables.Length;
    }));

    public static void Clear(SqliteConnection database)
    {
        foreach (var table in Tables) Run(database, $"DELETE FROM {table.Name}");
    }

    public static bool HasPlayers(SqliteConnection database) => Run(database, "SELECT 1 FROM players") != null;

    /// <summary>Whether a file knows one of the players, also of those whose records are lost. Where nobody is left, any file does.</summary>
    public static bool IsOfSamePlayers(SqliteConnection database, string copy) => TryLookAt(copy) is { IsNewer: false } && Tells(() => With(database, copy, () =>
    {
        const string own = "(SELECT id FROM main.players UNION SELECT player FROM main.keys)";
        return Run(database, $"SELECT 1 WHERE NOT EXISTS {own} OR EXISTS (SELECT 1 FROM source.players WHERE id IN {own})") != null;
    }));

    /// <summary>
    /// What the first page of a file tells, or null when there is none to be read. A save from a newer version isn't even opened, as that
    /// could change it. One that another program keeps to itself is no damaged one.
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

    /// <summary>For a copy, without which the game goes on.</summary>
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
    /// Whether the log goes on from a save with this number: its changes may be there already, but none that came after them. Older
    /// versions counted neither in the log nor in the save.
    /// </summary>
    public static bool IsLogOf(string log, int number)
    {
        const int logHeader = 32, frameHeader = 24, pageSize = 4096, endsChange = 4, salt = 8, saltInHeader = 16;
        byte[] content = ReadLog(log);
        int? first = null;
        int begun = 0, last = 0;
        for (int frame = logHeader; frame + frameHeader + pageSize <= content.Length; frame += frameHeader + pageSize)
        {
            // What follows is left from an earlier log in this file.
            if (!content.AsSpan(frame + salt, 8).SequenceEqual(content.AsSpan(saltInHeader, 8))) break;
            begun = Read(content.AsSpan(frame + frameHeader))?.Number ?? begun;
            first ??= begun;
            if (BinaryPrimitives.ReadInt32BigEndian(content.AsSpan(frame + endsChange)) != 0) last = begun;
        }
        return number - first >= -1 && last - number >= 0;
    }

    /// <summary>Ends it before a sector that can't be read: SQLite would refuse all of it, and the save with it.</summary>
    private static byte[] ReadLog(string log)
    {
        // A disk on the network may fail once and have all of it a moment later.
        if (TryRead(log, out byte[] content) || TryRead(log, out content)) return content;
        // Another user's can be read, but not written: only a log that needs it is opened for that.
        using var damaged = File.OpenHandle(log, access: FileAccess.Write);
        RandomAccess.SetLength(damaged, content.Length);
        return content;
    }

    /// <summary>What was read before a failure is good.</summary>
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

    /// <summary>Those that have long gone are forgotten. False on a full disk.</summary>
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
        // The first versions had fewer tables.
        if (Run(database, "SELECT 1 FROM source.sqlite_schema WHERE name = $1", table) == null) return true;
        string add = $"INSERT OR IGNORE INTO {table} SELECT * FROM source.{table} WHERE {sound}";
        string isWhole = $"SELECT 1 WHERE (SELECT count(*) FROM main.{table}) >= (SELECT count(*) FROM source.{table})";
        if (IsDone(() => Run(database, add) == null)) return IsDone(() => Run(database, isWhole) != null);
        // A damaged page ends the reading: what lies behind it is reached from the other side.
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

    /// <summary>False when the file can't be read, or makes no sense to SQLite. A full disk or a locked file says nothing about the file.</summary>
    private static bool IsDone(Func<bool> work)
    {
        const int noPermission = 3, busy = 5, locked = 6, noMemory = 7, readOnly = 8, failedDisk = 10, fullDisk = 13, cannotOpen = 14,
            lockingFailed = 15, unreadable = 266, unreadableSector = 8458;
        try
        {
            return work();
        }
        catch (SqliteException damage) when (damage.SqliteExtendedErrorCode is failedDisk or unreadable or unreadableSector
            || damage.SqliteErrorCode
            is not (noPermission or busy or locked or noMemory or readOnly or failedDisk or fullDisk or cannotOpen or lockingFailed))
        {
            return false;
        }
    }

    /// <summary>For a copy, without which the game goes on: one that is damaged or locked tells nothing.</summary>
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

    /// <summary>The values are $1, $2 and so on.</summary>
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
