using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Bistro.Wire;
using Microsoft.Data.Sqlite;

namespace Bistro.GameServer.Players;

/// <summary>A newer version of the game has written the save. It isn't touched.</summary>
public sealed class NewerSaveException(string file) : Exception($"{file} is from a newer version of the game")
{
    public string File => file;
}

/// <summary>
/// Where the save lies: players.db with its log, beside it a copy of each of the last days on which the game was played, what was there
/// when another save came into its place, and what was damaged. One program has the folder at a time.
/// </summary>
internal sealed partial class SaveFolder : IDisposable
{
    private const string SaveName = "players.db", CopiesName = "copies", Replaced = "-replaced";
    private const int CopiesKept = 10, DamagedFilesKept = 5;

    /// <summary>More changes than a busy server saves between two copies.</summary>
    private const int MostChangesSinceCopy = 1_000_000;

    /// <summary>The client's. Without them the player can't get at his save any more.</summary>
    private const string SecretsName = "secrets.json";

    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    private readonly string folder, save, log;
    private readonly FileStream possession;

    /// <summary>Null while this save has none. On the same day it is replaced, but never one with which this save doesn't go on.</summary>
    private string? newestCopy;
    private int numberCopied;

    /// <summary>Works beside the one that the requests have.</summary>
    private SqliteConnection? keeper;

    /// <summary>What the file told when it was last looked into.</summary>
    private SaveTables.FirstPage lastSeen;

    public SaveFolder(string folder)
    {
        this.folder = folder;
        save = Path.Combine(folder, SaveName);
        log = save + "-wal";
        Directory.CreateDirectory(folder);
        foreach (string file in new[] { save, log, save + ".open" }) MakePrivate(file, OwnerOnly);
        foreach (string copy in CopiesIn(folder)) MakePrivate(copy, OwnerOnly | UnixFileMode.UserExecute);
        possession = CreatePrivate(save + ".open");
    }

    /// <summary>Copies of the client's secrets, the newest first. Nothing is opened before somebody asks for the first of them.</summary>
    public static IEnumerable<string> SecretsCopies(string folder) => FindInCopies(folder, SecretsName);

    /// <summary>What was done about a save that was damaged. Null for one that was sound.</summary>
    public SaveRepair? Repair { get; private set; }

    /// <summary>Of all players in the save that was opened, by their ids.</summary>
    public SortedList<string, PlayerSketch> Sketches { get; } = new(StringComparer.Ordinal);

    /// <summary>What is lost of the save comes from the newest copy of the same players.</summary>
    public SqliteConnection Open()
    {
        string[] copies = [.. FindInCopies(folder, SaveName)];
        var database = OpenSave();
        if (database == null)
        {
            using var tables = SaveTables.Create();
            Repair = Fill(tables, copies);
            string time = DateTime.UtcNow.ToString("yyyyMMddHHmmssfff", CultureInfo.InvariantCulture);
            Replace(save, tables, Repair == null ? null : $"{save}.damaged-{time}");
            string[] damaged = Directory.GetFiles(folder, SaveName + ".damaged-*");
            foreach (string old in damaged.OrderDescending(StringComparer.Ordinal).Skip(DamagedFilesKept)) File.Delete(old);
            database = OpenSave() ?? throw new IOException($"{save} can't be read");
        }
        bool goesOn = copies.Length > 0 && GoesOnFrom(copies[0], SaveTables.NumberOf(database));
        SaveTables.BeginLog(database);
        numberCopied = SaveTables.NumberOf(database);
        // The player may want it again.
        if (copies.Length > 0 && !goesOn) KeepReplaced(Path.GetDirectoryName(copies[0])!);
        else if (goesOn) NoteNextRun(copies[0], numberCopied);
        keeper = SaveTables.Connect(save);
        lastSeen = SaveTables.LookInto(keeper) ?? throw new IOException($"{save} can't be read");
        return database;
    }

    /// <summary>
    /// Somebody has written another save over this one, as "cp" does. The next start opens that one as he left it, and finds this one among
    /// the copies. Until then nothing more can be kept.
    /// </summary>
    public bool IsOverwritten { get; private set; }

    /// <summary>Another file bears the save's name, as when a program keeps folders equal. What is played now is only in the copies.</summary>
    public bool IsReplaced => IsOverwritten || SaveTables.HasMoved(keeper!);

    public void MoveLog()
    {
        if (!LookForOverwriting()) SaveTables.Run(keeper!, "PRAGMA wal_checkpoint");
    }

    /// <summary>Keeps what was played, in place of the day's earlier copy. Clocks may be wrong: numbers tell which is the newest.</summary>
    public void KeepCopy(DateTimeOffset now)
    {
        if (LookForOverwriting()) return;
        int number = SaveTables.NumberOf(keeper!);
        if (number == numberCopied) return;
        string day = now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        if (newestCopy?.EndsWith(day, StringComparison.Ordinal) != true)
        {
            _ = int.TryParse(CopyName().Match(CopiesIn(folder).FirstOrDefault() ?? "").Groups["number"].Value, out int last);
            newestCopy = Path.Combine(folder, CopiesName, $"copy-{last + 1:D5}-{day}");
        }
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(newestCopy);
        else Directory.CreateDirectory(newestCopy, OwnerOnly | UnixFileMode.UserExecute);

        try
        {
            Replace(Path.Combine(newestCopy, SaveName), keeper!);
        }
        catch (SqliteException)
        {
            // A new one that a full disk has left empty.
            if (!Directory.EnumerateFileSystemEntries(newestCopy).Any()) Directory.Delete(newestCopy);
            throw;
        }
        numberCopied = number;
        NoteNextRun(Path.Combine(newestCopy, SaveName), number);
        string secrets = Path.Combine(folder, SecretsName);
        if (IsReadable(secrets)) File.Copy(secrets, Path.Combine(newestCopy, SecretsName), overwrite: true);
        var replaced = CopiesIn(folder).Where(IsReplacedCopy);
        foreach (string old in CopiesByWorth().Skip(CopiesKept).Concat(replaced.Skip(CopiesKept))) Directory.Delete(old, recursive: true);
    }

    public void Dispose()
    {
        try
        {
            // Who closes the save last moves its log.
            if (keeper != null && LookForOverwriting()) SaveTables.LeaveLog(keeper);
        }
        catch (IOException)
        {
            // The disk is gone, and the log with it.
        }
        keeper?.Dispose();
        possession.Dispose();
    }

    /// <summary>Only moves of the log change the file, and its number never goes back. Without a log, nobody can tell.</summary>
    private bool LookForOverwriting()
    {
        if (IsOverwritten || lastSeen.HasNoLog) return IsOverwritten;
        var page = SaveTables.LookInto(keeper!);
        IsOverwritten = page is not { HasNoLog: false } || (uint)(page.Value.Number - lastSeen.Number) > MostChangesSinceCopy;
        lastSeen = page ?? lastSeen;
        return IsOverwritten;
    }

    /// <summary>Writes the tables beside the file, and then puts them in its place. Whatever happens meanwhile, one of the two is there.</summary>
    private static void Replace(string file, SqliteConnection tables, string? oldName = null)
    {
        string draft = file + ".new";
        Patiently(() => File.Delete(draft));
        if (!OperatingSystem.IsWindows()) CreatePrivate(draft).Dispose();
        try
        {
            SaveTables.Run(tables, "VACUUM INTO $1", draft);
        }
        catch (SqliteException)
        {
            // On a full disk, what is left of it would take the last room.
            Patiently(() => File.Delete(draft));
            throw;
        }
        // A power cut would else leave the name and not the content.
        Patiently(() =>
        {
            using var content = File.OpenHandle(draft, access: FileAccess.Write);
            RandomAccess.FlushToDisk(content);
        });
        Patiently(() =>
        {
            if (oldName != null && File.Exists(file)) File.Replace(draft, file, oldName);
            else File.Move(draft, file, overwrite: true);
        });
    }

    /// <summary>On Windows a virus scanner looks at every new file, and holds it for a moment.</summary>
    private static void Patiently(Action change, int attempts = 40)
    {
        try
        {
            change();
        }
        catch (Exception failure) when (attempts > 1 && failure is IOException or UnauthorizedAccessException)
        {
            Thread.Sleep(50);
            Patiently(change, attempts - 1);
        }
    }

    /// <summary>A backup may bring a file back that can only be read, and by everybody.</summary>
    private static void MakePrivate(string entry, UnixFileMode mode)
    {
        if (OperatingSystem.IsWindows() || !Path.Exists(entry)) return;
        try
        {
            File.SetUnixFileMode(entry, mode);
        }
        catch (UnauthorizedAccessException)
        {
            // It is another user's, or the disk knows no permissions.
        }
    }

    private static FileStream CreatePrivate(string file)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        return new FileStream(file, options);
    }

    /// <summary>Null when there is none that the game can go on with as it is.</summary>
    private SqliteConnection? OpenSave()
    {
        if (!File.Exists(save)) return null;
        if (SaveTables.LookAt(save) is { } page)
        {
            if (page.IsNewer) throw new NewerSaveException(save);
            // The player has put this one in the place of another save, whose log is still there.
            if (File.Exists(log) && (page.HasNoLog || !SaveTables.IsLogOf(log, page.Number))) File.Delete(log);
        }
        // Another user's, which others may read, is written anew. But some disks let everybody read everything.
        bool isPrivate = OperatingSystem.IsWindows() || File.GetUnixFileMode(save) == File.GetUnixFileMode(possession.SafeFileHandle);
        Sketches.Clear();
        return isPrivate ? SaveTables.OpenSound(save, player => Sketches[player.Id] = new(player)) : null;
    }

    /// <summary>Null when nothing is lost.</summary>
    private SaveRepair? Fill(SqliteConnection tables, string[] copies)
    {
        if (File.Exists(save) ? SaveTables.Add(tables, save) : copies.Length == 0) return null;
        string[] own = Array.FindAll(copies, copy => SaveTables.IsOfSamePlayers(tables, copy));
        bool hasPlayers = SaveTables.HasPlayers(tables);
        // The players of a copy go with its teams.
        if (!hasPlayers) SaveTables.Clear(tables);
        foreach (string copy in own)
            if (SaveTables.Add(tables, copy)) break;
        if (hasPlayers) return new(SaveRest.Part);
        return SaveTables.HasPlayers(tables) ? new(SaveRest.Copy, SaveTables.LastPlayed(tables)) : new(SaveRest.Nothing);
    }

    /// <summary>
    /// Each crash brings the day another copy. Those count less than the newest ones of earlier days, and nothing counts for less than what
    /// a full disk has left empty.
    /// </summary>
    private IEnumerable<string> CopiesByWorth() => CopiesIn(folder)
        .Where(static copy => !IsReplacedCopy(copy))
        .GroupBy(static copy => copy[^"2030-01-31".Length..])
        .SelectMany(static ofDay => ofDay.OrderByDescending(static copy => File.Exists(Path.Combine(copy, SaveName))).Index())
        .OrderBy(static copy => copy.Index)
        .Select(static copy => copy.Item);

    private static bool IsReplacedCopy(string copy) => copy.EndsWith(Replaced, StringComparison.Ordinal);

    /// <summary>Its name tells the player which one to take, and that it doesn't give way to newer copies of the same day.</summary>
    private static void KeepReplaced(string copy)
    {
        if (!IsReplacedCopy(copy)) Try(() => Patiently(() => Directory.Move(copy, copy + Replaced)));
    }

    /// <summary>
    /// Whether the save is the copy's, as it was then or after more play. Else another one has come into its place. Numbers begin anew with
    /// each run, so the copy remembers where the run after it has begun: that one may crash before it makes a copy of its own.
    /// </summary>
    private bool GoesOnFrom(string copy, int number)
    {
        int copied = SaveTables.LookAt(copy)?.Number ?? 0;
        if (copied != 0 && copied == number) newestCopy = Path.GetDirectoryName(copy);
        string next = NextRunOf(copy);
        int begun = copied;
        if (File.Exists(next)) Try(() => _ = int.TryParse(File.ReadAllText(next), CultureInfo.InvariantCulture, out begun));
        return (uint)(number - copied) <= MostChangesSinceCopy || (uint)(number - begun) <= MostChangesSinceCopy;
    }

    /// <summary>A full disk has no room for a new file, but lets this one be written over: it begins with the copy, and is never shorter.</summary>
    private static void NoteNextRun(string copy, int number) => Try(() =>
    {
        using var note = new FileStream(NextRunOf(copy), FileMode.OpenOrCreate, FileAccess.Write);
        note.Write(Encoding.ASCII.GetBytes(string.Create(CultureInfo.InvariantCulture, $"{number,11}")));
    });

    private static string NextRunOf(string copy) => Path.Combine(Path.GetDirectoryName(copy)!, "next-run");

    /// <summary>Without it, a copy is only taken for worth more or less than it is.</summary>
    private static void Try(Action noting)
    {
        try
        {
            noting();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The copies of the save can't be sorted: {failure.Message}");
        }
    }

    private static IEnumerable<string> FindInCopies(string folder, string name) =>
        CopiesIn(folder).Select(copy => Path.Combine(copy, name)).Where(File.Exists);

    /// <summary>The newest first, and only the folders made here: what the player keeps beside them is his own.</summary>
    private static IEnumerable<string> CopiesIn(string folder)
    {
        string copies = Path.Combine(folder, CopiesName);
        if (!Directory.Exists(copies)) return [];
        return Directory.GetDirectories(copies).Where(static copy => CopyName().IsMatch(copy)).OrderDescending(StringComparer.Ordinal);
    }

    /// <summary>Older versions gave no numbers. Theirs come last.</summary>
    [GeneratedRegex(@"[\\/](copy-(?<number>\d{5})-)?\d{4}-\d\d-\d\d(-replaced)?$")]
    private static partial Regex CopyName();

    private static bool IsReadable(string json)
    {
        try
        {
            using var document = JsonDocument.Parse(File.ReadAllBytes(json));
            return true;
        }
        catch (Exception failure) when (failure is JsonException or IOException)
        {
            return false;
        }
    }
}
