using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Bistro.Wire;
using Microsoft.Data.Sqlite;
using static Bistro.Engine.FileTools;

namespace Bistro.GameServer.Players;

/// <summary>Thrown if the save was written by a newer version of the game. The save isn't changed.</summary>
public sealed class NewerSaveException(string file) : Exception($"{file} is from a newer version of the game")
{
    public string File => file;
}

/// <summary>
/// The folder with the save: players.db with its log, copies of the last days on which the game was played, saves that were replaced by
/// others, and damaged files. Only one program can use the folder at a time.
/// </summary>
internal sealed partial class SaveFolder : IDisposable
{
    private const string SaveName = "players.db", CopiesName = "copies", Replaced = "-replaced";
    private const int CopiesKept = 10, DamagedFilesKept = 5;

    /// <summary>The save counts its changes. This is more than even a busy server makes between two copies of the save.</summary>
    private const int MostChangesSinceCopy = 1_000_000;

    /// <summary>The file with the client's secrets, which is copied as well. Without it, the player can't log in to his game.</summary>
    private const string SecretsName = "secrets.json";

    private readonly string folder, save, log;
    private readonly FileStream possession;

    /// <summary>
    /// The newest copy of this save, or null if there is none. Every copy has a new name, so that an old folder that is copied over this
    /// one never overwrites a copy.
    /// </summary>
    private (string Folder, int Number)? newestCopy;

    /// <summary>The save's number of changes when it was last copied. Null if there are changes that no copy contains.</summary>
    private int? numberCopied;

    /// <summary>The latest time up to which a copy of the save contains everything that was played.</summary>
    private DateTimeOffset copiedUntil;

    /// <summary>Whether the folder with the save was missing when the last copy was due.</summary>
    private bool wasGone;

    /// <summary>A connection to the save for copies and the log, which works at the same time as that of the requests.</summary>
    private SqliteConnection? keeper;

    /// <summary>The first page of the save's file when it was last read. It tells whether another program has changed the file.</summary>
    private SaveTables.FirstPage lastSeen;

    public SaveFolder(string folder)
    {
        this.folder = folder;
        save = Path.Combine(folder, SaveName);
        log = save + "-wal";
        Directory.CreateDirectory(folder);
        foreach (string file in new[] { save, log, save + ".open" }) MakePrivate(file);
        foreach (string copy in CopiesIn(folder)) MakePrivate(copy, OwnerOnly | UnixFileMode.UserExecute);
        possession = Patiently(() => CreatePrivate(save + ".open"));
    }

    /// <summary>The copies of the client's secrets, the newest first. The folder is only read when the first one is asked for.</summary>
    public static IEnumerable<string> SecretsCopies(string folder) => FindInCopies(folder, SecretsName);

    /// <summary>What was done about a save that was damaged or replaced by another one. Null if everything is as it was.</summary>
    public SaveRepair? Repair { get; private set; }

    /// <summary>The sketches (short descriptions) of all players in the save, by their ids.</summary>
    public SortedList<string, PlayerSketch> Sketches { get; } = new(StringComparer.Ordinal);

    /// <summary>Opens the save. If a part of it is damaged, that part comes from the newest copy with the same players.</summary>
    public SqliteConnection Open(DateTimeOffset now)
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
        int number = SaveTables.NumberOf(database);
        int?[] numbers = Array.ConvertAll(copies, static copy => SaveTables.TryLookAt(copy)?.Number);
        // A program that synchronises folders may put copies of another computer anywhere among them.
        int looked = Repair == null && SaveTables.HasMetAllCopies(database) ? copies.Length : 1;
        string? other = copies.Zip(numbers).Take(looked).FirstOrDefault(copy => copy.Second is { } copied
            && (Repair != null || !GoesOnFrom(database, copy.First, copied))).First;
        // The player may want this save back.
        if (other != null)
        {
            string kept = KeepReplaced(Path.GetDirectoryName(other)!);
            Repair ??= new(SaveRest.Exchanged, Copy: Path.GetFileName(kept));
        }
        else if (numbers.FirstOrDefault() == number) newestCopy = (Path.GetDirectoryName(copies[0])!, number);
        copiedUntil = SaveTables.BeginLog(database, numbers, now);
        if (newestCopy != null) numberCopied = SaveTables.NumberOf(database);
        keeper = SaveTables.Connect(save);
        lastSeen = SaveTables.LookInto(keeper) ?? throw new IOException($"{save} can't be read");
        return database;
    }

    /// <summary>
    /// Whether another program has written its own save over this one. Nothing more can be saved then. The next start opens the new save,
    /// and keeps this one among the copies.
    /// </summary>
    public bool IsOverwritten { get; private set; }

    /// <summary>Whether another file has taken the save's name. What is played now is then kept only in the copies.</summary>
    public bool IsReplaced => IsOverwritten || SaveTables.HasMoved(keeper!);

    /// <summary>
    /// Whether the save's folder exists. A missing folder isn't created again, because the player may just be replacing it by another one.
    /// </summary>
    public bool IsThere => Directory.Exists(folder);

    /// <summary>Whether no copy of the save could be made for a day, although the player has played.</summary>
    public bool IsLongWithoutCopy(DateTimeOffset now) => now - copiedUntil > TimeSpan.FromDays(1);

    public void MoveLog()
    {
        if (!LookForOverwriting()) SaveTables.Run(keeper!, "PRAGMA wal_checkpoint");
    }

    /// <summary>
    /// Copies the save, and replaces the copy of the same day. If the save's folder has just disappeared, this first waits for another one,
    /// but not at the program's end ("isLast").
    /// </summary>
    public void KeepCopy(DateTimeOffset now, bool isLast)
    {
        bool isWaitedFor = !IsThere && !wasGone && !isLast;
        wasGone = !IsThere;
        if (isWaitedFor || LookForOverwriting()) return;
        int number = SaveTables.NumberOf(keeper!);
        // The newest copy may have disappeared with the folder, and others may have come.
        if (newestCopy is { } newest && !IsNewest(newest)) (newestCopy, numberCopied) = (null, null);
        // If nobody plays here, the player may only be looking for his save, and will put it into this folder.
        if (number == numberCopied || !SaveTables.HasPlayers(keeper!))
        {
            copiedUntil = now;
            return;
        }

        string day = now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        string? earlier = newestCopy?.Folder.EndsWith(day, StringComparison.Ordinal) == true ? newestCopy.Value.Folder : null;
        // The step is random, so that two computers whose folders are synchronised later don't give the same name.
        int next = NumberIn(CopiesIn(folder).FirstOrDefault()) + Random.Shared.Next(1, 1000);
        string copy = Path.Combine(folder, CopiesName, $"copy-{next:D5}-{day}");
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(copy);
        else Directory.CreateDirectory(copy, OwnerOnly | UnixFileMode.UserExecute);

        string file = Path.Combine(copy, SaveName);
        try
        {
            Replace(file, keeper!);
        }
        catch (SqliteException)
        {
            // A full disk has left the folder empty.
            if (!Directory.EnumerateFileSystemEntries(copy).Any()) Directory.Delete(copy);
            throw;
        }
        // A request may have been answered while the copy was written.
        newestCopy = (copy, SaveTables.TryLookAt(file)?.Number ?? number);
        (numberCopied, copiedUntil) = (number, now);
        string secrets = Path.Combine(folder, SecretsName);
        if (IsReadable(secrets)) File.Copy(secrets, Path.Combine(copy, SecretsName), overwrite: true);
        string[] old = [.. CopiesByWorth(areReplaced: false).Skip(CopiesKept), .. CopiesByWorth(areReplaced: true).Skip(CopiesKept)];
        foreach (string worthless in earlier == null ? old : old.Append(earlier).Distinct())
            Try(() => Patiently(() => Directory.Delete(worthless, recursive: true)));
    }

    public void Dispose()
    {
        try
        {
            // The last connection that is closed moves the log into the save.
            if (keeper != null && LookForOverwriting()) SaveTables.LeaveLog(keeper);
        }
        catch (IOException)
        {
            // The disk is gone, and the log with it.
        }
        keeper?.Dispose();
        keeper = null;
        possession.Dispose();
    }

    /// <summary>Whether another program has written over the save: the number in its file has then changed in an impossible way.</summary>
    private bool LookForOverwriting()
    {
        if (IsOverwritten || lastSeen.HasNoLog) return IsOverwritten;
        var page = SaveTables.LookInto(keeper!);
        IsOverwritten = page is not { HasNoLog: false } || (uint)(page.Value.Number - lastSeen.Number) > MostChangesSinceCopy;
        lastSeen = page ?? lastSeen;
        return IsOverwritten;
    }

    /// <summary>
    /// Replaces a file by a database with these tables. Even after a power cut, either the old or the new file is there whole.
    /// </summary>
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
            if (oldName != null && File.Exists(file)) File.Replace(draft, file, oldName);
            else File.Move(draft, file, overwrite: true);
        });
    }

    /// <summary>Opens the saved database, or returns null if it is missing or damaged.</summary>
    private SqliteConnection? OpenSave()
    {
        if (!File.Exists(save)) return null;
        // On Windows, a program that only reads a file can prevent others from writing it. SQLite would then silently open it for reading
        // only.
        if (OperatingSystem.IsWindows())
            foreach (string file in new[] { save, log }.Where(File.Exists))
                Patiently(() => File.OpenHandle(file, access: FileAccess.ReadWrite, share: FileShare.ReadWrite | FileShare.Delete).Dispose());
        if (Patiently(() => SaveTables.LookAt(save)) is { } page)
        {
            if (page.IsNewer) throw new NewerSaveException(save);
            // The player has put this save in the place of another one, whose log is still there.
            if (File.Exists(log) && (page.HasNoLog || !Patiently(() => SaveTables.IsLogOf(log, page.Number))))
                Patiently(() => File.Delete(log));
        }
        // If the file belongs to another user, others may read it, so it is written anew. But on some disks everybody can read everything.
        bool isPrivate = OperatingSystem.IsWindows() || File.GetUnixFileMode(save) == File.GetUnixFileMode(possession.SafeFileHandle);
        Sketches.Clear();
        return isPrivate ? SaveTables.OpenSound(save, player => Sketches[player.Id] = new(player)) : null;
    }

    /// <summary>Fills the tables with what can still be read of the save, and with its copies. Null if nothing is lost.</summary>
    private SaveRepair? Fill(SqliteConnection tables, string[] copies)
    {
        if (File.Exists(save) ? SaveTables.Add(tables, save) : copies.Length == 0) return null;
        string[] own = Array.FindAll(copies, copy => SaveTables.IsOfSamePlayers(tables, copy));
        bool hasPlayers = SaveTables.HasPlayers(tables);
        // The players must come from the same copy as their teams.
        if (!hasPlayers) SaveTables.Clear(tables);
        if (!hasPlayers && own.Length == 0 && Array.Find(copies, static copy => SaveTables.TryLookAt(copy) is { IsNewer: true }) is { } newer)
            throw new NewerSaveException(newer);
        foreach (string copy in own)
            if (SaveTables.Add(tables, copy)) break;
        if (hasPlayers) return new(SaveRest.Part);
        return SaveTables.HasPlayers(tables) ? new(SaveRest.Copy, SaveTables.LastPlayed(tables)) : new(SaveRest.Nothing);
    }

    /// <summary>
    /// Returns the copies of the save in the order of their value; the last ones are deleted first. The newest copy of each day comes
    /// before further copies of the same day, and empty ones come last. Of saves that were replaced on the same day, the newest and the
    /// oldest come first.
    /// </summary>
    private IEnumerable<string> CopiesByWorth(bool areReplaced) => CopiesIn(folder)
        .Where(copy => IsReplacedCopy(copy) == areReplaced)
        .GroupBy(static copy => CopyName().Match(copy).Groups["day"].Value)
        .SelectMany(ofDay => (areReplaced
            ? ofDay.Take(1).Concat(ofDay.Skip(1).Reverse())
            : ofDay.OrderByDescending(static copy => File.Exists(Path.Combine(copy, SaveName)))).Index())
        .OrderBy(static copy => copy.Index)
        .Select(static copy => copy.Item);

    private static bool IsReplacedCopy(string copy) => copy.EndsWith(Replaced, StringComparison.Ordinal);

    /// <summary>Renames a copy of a replaced save, so that the player can recognise it and newer copies don't replace it.</summary>
    private static string KeepReplaced(string copy)
    {
        if (!IsReplacedCopy(copy)) Try(() => Patiently(() => Directory.Move(copy, copy + Replaced)));
        return Directory.Exists(copy) ? copy : copy + Replaced;
    }

    /// <summary>Whether this is still the newest copy. If another program holds the file, the copy counts as unchanged.</summary>
    private bool IsNewest((string Folder, int Number) copy) => FindInCopies(folder, SaveName).FirstOrDefault() is { } newest
        && Path.GetDirectoryName(newest) == copy.Folder && (SaveTables.TryLookAt(newest)?.Number ?? copy.Number) == copy.Number;

    /// <summary>
    /// Whether the save continues the one in this copy. If not, another save has taken its place. Each start of the game begins with a new
    /// number of changes, so the save also stores which copies existed at earlier starts.
    /// </summary>
    private static bool GoesOnFrom(SqliteConnection database, string copy, int copied) =>
        (uint)(SaveTables.NumberOf(database) - copied) <= MostChangesSinceCopy || SaveTables.HasMet(database, copied)
        || !SaveTables.HasMetCopies(database, copy);

    /// <summary>
    /// Renames or deletes copies of the save. If that fails, the error is printed and the program goes on, as the save itself isn't
    /// touched.
    /// </summary>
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

    /// <summary>The folders with copies, the newest first. Other folders there belong to the player and are left out.</summary>
    private static IEnumerable<string> CopiesIn(string folder)
    {
        string copies = Path.Combine(folder, CopiesName);
        if (!Directory.Exists(copies)) return [];
        return Directory.GetDirectories(copies, "*", new EnumerationOptions { AttributesToSkip = 0 })
            .Where(static copy => CopyName().IsMatch(copy))
            .OrderByDescending(NumberIn).ThenByDescending(static copy => copy, StringComparer.Ordinal);
    }

    /// <summary>The number in the copy's name. Copies of older versions have none: 0.</summary>
    private static int NumberIn(string? copy) =>
        int.TryParse(CopyName().Match(copy ?? "").Groups["number"].Value, CultureInfo.InvariantCulture, out int number) ? number : 0;

    [GeneratedRegex(@"[\\/](copy-(?<number>\d{5,9})-)?(?<day>\d{4}-\d\d-\d\d)(-replaced)?$")]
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
