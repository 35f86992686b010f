using Microsoft.Data.Sqlite;
using static Bistro.GameServer.Players.SaveTables;

namespace Bistro.GameServer.Players;

/// <summary>
/// The save's own list of the copies that lay beside it at earlier starts, by the number of their last change. A copy that isn't in it, and
/// wasn't made since the last start, is of another save, which this one has replaced.
/// </summary>
internal static class KnownCopies
{
    private const string Kind = "CopyMet";
    private const int MostKept = 300;

    /// <summary>Stands in the list like a copy. It says that the list is complete: earlier versions only stored the newest copy.</summary>
    private const int AllCopies = -1;

    /// <summary>More changes than a single player makes from the start of the game to its end.</summary>
    private const int MostChangesInRun = 10_000;

    /// <summary>More changes than even a busy server makes between two copies of the save.</summary>
    public const int MostChangesSinceCopy = 1_000_000;

    /// <summary>
    /// Finds a copy of another save, which this one has replaced. Null if there is none. The copies are given with the numbers of their
    /// last changes, the newest first.
    /// </summary>
    public static SaveCopy? FindOther(SqliteConnection database, SaveCopy[] copies, int?[] lastChanges)
    {
        // A program that synchronises folders may put copies of another computer anywhere among them. But without a complete list, only the
        // newest one can be judged.
        int judged = KnownSince(database, AllCopies) == null ? 1 : copies.Length;
        return copies.Zip(lastChanges).Take(judged)
            .FirstOrDefault(copy => copy.Second is { } lastChange && !IsOwn(database, copy.First, lastChange)).First;
    }

    /// <summary>
    /// Adds these copies, the newest first, to the list. Null stands for a copy that can't be read. Returns the time of the first start at
    /// which the newest one existed, or null if the copies can't be noted.
    /// </summary>
    public static DateTimeOffset? Note(SqliteConnection database, int?[] copies, DateTimeOffset now)
    {
        const int fullDisk = 13, noCopy = 0;
        if ((copies.Length > 0 ? copies[0] : noCopy) is not { } newest) return null;
        // Without a log, a crash could leave a journal, which SQLite would play into any other save that the player puts here.
        Run(database, "PRAGMA journal_mode = WAL");
        using var change = database.BeginTransaction();
        try
        {
            // The save's own number is noted, too, as its copy may be unreadable now or come later.
            int?[] known = [newest, LastChange(database), .. copies];
            foreach (int copy in (copies.Contains(null) ? known : [AllCopies, .. known]).OfType<int>())
            {
                Run(database, "REPLACE INTO records SELECT $1, $2, coalesce(max(record), $3) FROM records WHERE kind = $1 AND id = $2",
                    Kind, $"{copy}", $"{now.ToUnixTimeMilliseconds()}");
            }
            Run(database, $"DELETE FROM records WHERE kind = '{Kind}' AND id NOT IN "
                + $"(SELECT id FROM records WHERE kind = '{Kind}' ORDER BY rowid DESC LIMIT {MostKept})");
            CountChange(database);
            change.Commit();
        }
        catch (SqliteException failure) when (failure.SqliteErrorCode == fullDisk)
        {
            return null;
        }
        return DateTimeOffset.FromUnixTimeMilliseconds(KnownSince(database, newest) ?? now.ToUnixTimeMilliseconds());
    }

    /// <summary>
    /// Whether the save continues the one in this copy: the copy was made since the last start, or the save knows it or one made soon after
    /// it. Copies of earlier versions can't be judged, and count as its own. This version always writes a list, even if there are no
    /// copies.
    /// </summary>
    private static bool IsOwn(SqliteConnection database, SaveCopy copy, int lastChange) =>
        (uint)(LastChange(database) - lastChange) <= MostChangesSinceCopy
        || Run(database, $"SELECT 1 FROM records WHERE kind = '{Kind}' AND id - $1 BETWEEN 0 AND {MostChangesInRun}", lastChange) != null
        || !FindsInCopy(database, copy.Save, $"SELECT 1 FROM source.records WHERE kind = '{Kind}'");

    private static long? KnownSince(SqliteConnection database, int copy) =>
        Run(database, $"SELECT CAST(record AS INTEGER) FROM records WHERE kind = '{Kind}' AND id = $1", $"{copy}") as long?;
}
