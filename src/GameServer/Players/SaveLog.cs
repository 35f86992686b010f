using System.Buffers.Binary;
using Microsoft.Data.Sqlite;
using static Bistro.GameServer.Players.SaveTables;

namespace Bistro.GameServer.Players;

/// <summary>
/// The log beside the save, into which SQLite writes each change first. It only fits one state of the save, and would damage another one,
/// which SQLite doesn't notice.
/// </summary>
internal static class SaveLog
{
    /// <summary>
    /// Starts the log, so that each change is on the disk at once. If there can't be a log, changes are written directly into the save.
    /// From now on, the save may count its changes from a new number: two saves must never count in the same way, even if one began as a
    /// copy of the other.
    /// </summary>
    public static void Begin(SqliteConnection database, bool countsAnew)
    {
        int number = countsAnew ? Random.Shared.Next() : LastChange(database);
        Run(database, "PRAGMA journal_mode = MEMORY");
        Run(database, $"BEGIN; PRAGMA user_version = {SaveTables.Version}; PRAGMA application_id = {number}; COMMIT");
        if (Run(database, "PRAGMA journal_mode = WAL") is not "wal")
        {
            Console.Error.WriteLine("The save can't have a log here, and is written without one.");
            Run(database, "PRAGMA journal_mode = TRUNCATE");
        }
        Run(database, "PRAGMA synchronous = FULL; PRAGMA cache_spill = OFF; PRAGMA wal_autocheckpoint = 0");
    }

    /// <summary>Keeps SQLite from moving the log into the save and deleting it when the connection is closed.</summary>
    public static void Leave(SqliteConnection database) =>
        SQLitePCL.raw.sqlite3_db_config(database.Handle, SQLitePCL.raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);

    /// <summary>
    /// Whether the log belongs to a save with this last change: no change may be missing between them, and the save may not be the newer
    /// one. Older versions of the game didn't count changes.
    /// </summary>
    public static bool Fits(string log, int lastChange)
    {
        const int logHeader = 32, frameHeader = 24, pageSize = 4096, endsChange = 4, salt = 8, saltInHeader = 16;
        byte[] content = ReadUpToDamage(log);
        int? first = null;
        int begun = 0, last = 0;
        for (int frame = logHeader; frame + frameHeader + pageSize <= content.Length; frame += frameHeader + pageSize)
        {
            // The rest of the file is left from an earlier log.
            if (!content.AsSpan(frame + salt, 8).SequenceEqual(content.AsSpan(saltInHeader, 8))) break;
            begun = SavePage.In(content.AsSpan(frame + frameHeader))?.LastChange ?? begun;
            first ??= begun;
            if (BinaryPrimitives.ReadInt32BigEndian(content.AsSpan(frame + endsChange)) != 0) last = begun;
        }
        return lastChange - first >= -1 && last - lastChange >= 0;
    }

    /// <summary>Reads the log, and cuts it off before damaged parts, because SQLite would otherwise refuse the whole save.</summary>
    private static byte[] ReadUpToDamage(string log)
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
}
