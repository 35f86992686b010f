using Bistro.Wire;
using Microsoft.Data.Sqlite;
using static Bistro.GameServer.Players.SaveTables;

namespace Bistro.GameServer.Players;

/// <summary>Finds out whether a save is damaged, and makes a new one from what is left of it and of its copies.</summary>
internal static class SaveMending
{
    /// <summary>Opens the file and reads all of its players. Null if anything in the file is damaged.</summary>
    public static SqliteConnection? OpenIfSound(string file, Action<PlayerRecord> onRead)
    {
        // Wrong letters in the names of tables and columns don't hinder SQLite from opening the file.
        const string creation = "SELECT 1 FROM sqlite_schema WHERE sql = $1";
        string damagedRows = string.Join(" UNION ALL ", Tables.Select(t => $"SELECT 1 FROM {t.Name} WHERE ({t.IsSound}) IS NOT TRUE"));
        SqliteConnection? database = null;
        if (Succeeds(() =>
        {
            database = Connect(file, onRead: onRead);
            return Array.TrueForAll(Tables, table => Run(database, creation, table.Creation) != null)
                && Run(database, "PRAGMA integrity_check(1)") is "ok" && Run(database, damagedRows) == null;
        }))
            return database;
        database?.Dispose();
        return null;
    }

    /// <summary>
    /// Fills the tables with what can still be read of the save, and then with the newest copy of the same players. Null if nothing is lost
    /// that a player would miss, or if there was no save yet.
    /// </summary>
    public static SaveRepair? Fill(SqliteConnection tables, string save, SaveCopy[] copies)
    {
        if (File.Exists(save) ? AddAll(tables, save) : copies.Length == 0) return null;
        var ofSamePlayers = Array.FindAll(copies, copy => HasSamePlayers(tables, copy));
        bool hasPlayers = HasPlayers(tables);
        if (!hasPlayers)
        {
            if (ofSamePlayers.Length == 0 && Array.Find(copies, static copy => copy.FirstPage is { IsNewer: true }) is { } newer)
                throw new NewerSaveException(newer.Save);
            // The players must come from the same copy as their teams.
            foreach (var table in Tables) Run(tables, $"DELETE FROM {table.Name}");
        }
        foreach (var copy in ofSamePlayers)
            if (AddAll(tables, copy.Save)) break;
        if (hasPlayers) return new(SaveRest.Part);
        return HasPlayers(tables) ? new(SaveRest.Copy, LastPlayed(tables)) : new(SaveRest.Nothing);
    }

    /// <summary>Whether the copy contains one of the save's players. If the save knows no players any more, any copy will do.</summary>
    private static bool HasSamePlayers(SqliteConnection tables, SaveCopy copy)
    {
        const string own = "(SELECT id FROM main.players UNION SELECT player FROM main.keys)";
        return copy.FirstPage is { IsNewer: false } && FindsInCopy(
            tables, copy.Save, $"SELECT 1 WHERE NOT EXISTS {own} OR EXISTS (SELECT 1 FROM source.players WHERE id IN {own})");
    }

    /// <summary>The machine's time at the last change of the save. The file's own date may come from copying it.</summary>
    private static DateTimeOffset LastPlayed(SqliteConnection tables)
    {
        const string time = "SELECT json_extract(record, '$.clock.machineTime') FROM records WHERE kind = 'WorldRecord'";
        return DateTimeOffset.FromUnixTimeMilliseconds(Run(tables, time) as long? ?? 0).ToLocalTime();
    }

    /// <summary>Adds all rows of the file that aren't in the tables yet. False if rows are lost that the player would miss.</summary>
    private static bool AddAll(SqliteConnection tables, string file) => Succeeds(() => With(tables, file, () =>
    {
        // The number stays the same, because it is still the same save.
        Run(tables, $"PRAGMA application_id = {Run(tables, "PRAGMA source.application_id")}");
        int whole = Tables.Count(table => Add(tables, table.Name, table.Key, table.IsSound) || table.Name is "logins" or "replies");
        return whole == Tables.Length;
    }));

    /// <summary>Adds the rows of one table. False if any of them are lost.</summary>
    private static bool Add(SqliteConnection tables, string table, string key, string isSound)
    {
        // The first versions had fewer tables, and didn't count their changes. In other saves, only damage can hide a table.
        if (Run(tables, "SELECT 1 FROM source.sqlite_schema WHERE name = $1", table) == null
            && table != "players" && Run(tables, "PRAGMA source.application_id") is 0L) return true;
        string add = $"INSERT OR IGNORE INTO {table} SELECT * FROM source.{table} WHERE {isSound}";
        string isWhole = $"SELECT 1 WHERE (SELECT count(*) FROM main.{table}) >= (SELECT count(*) FROM source.{table})";
        // If a table and its index name a row differently, either may be wrong. The copy then knows the right name.
        if (Succeeds(() => Run(tables, add) == null))
            return Succeeds(() => Run(tables, $"PRAGMA source.integrity_check({table})") is "ok" && Run(tables, isWhole) != null);
        // Reading ends at a damaged page, so the rows behind it are read from the other end.
        foreach (string order in new[] { "ASC", "DESC" })
            foreach (object row in KeysUpToDamage(tables, $"SELECT {key} FROM source.{table} ORDER BY {key} {order}"))
                Succeeds(() => Run(tables, $"{add} AND {key} = $1", row) == null);
        return false;
    }

    private static List<object> KeysUpToDamage(SqliteConnection tables, string query)
    {
        var keys = new List<object>();
        Succeeds(() =>
        {
            using var command = tables.CreateCommand();
            command.CommandText = query;
            using var reader = command.ExecuteReader();
            while (reader.Read()) keys.Add(reader.GetValue(0));
            return true;
        });
        return keys;
    }

    /// <summary>
    /// Whether work that reads a file succeeds. It doesn't if the file is damaged. A full disk or a locked file isn't damage, and throws.
    /// </summary>
    private static bool Succeeds(Func<bool> work)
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
}
