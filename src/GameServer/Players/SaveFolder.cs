using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Bistro.Wire;
using Microsoft.Data.Sqlite;
using static Bistro.Engine.FileTools;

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

    private readonly string folder, save, log;
    private readonly FileStream possession;

    /// <summary>
    /// Null while this save has none. A copy never takes the name of an earlier one: an older folder that is copied over this one must not
    /// write over it.
    /// </summary>
    private (string Folder, int Number)? newestCopy;

    /// <summary>Null while something isn't in any copy.</summary>
    private int? numberCopied;

    /// <summary>What was played until then is in a copy.</summary>
    private DateTimeOffset copiedUntil;

    /// <summary>The whole folder, when a copy was last due.</summary>
    private bool wasGone;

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
        foreach (string file in new[] { save, log, save + ".open" }) MakePrivate(file);
        foreach (string copy in CopiesIn(folder)) MakePrivate(copy, OwnerOnly | UnixFileMode.UserExecute);
        possession = Patiently(() => CreatePrivate(save + ".open"));
    }

    /// <summary>Copies of the client's secrets, the newest first. Nothing is opened before somebody asks for the first of them.</summary>
    public static IEnumerable<string> SecretsCopies(string folder) => FindInCopies(folder, SecretsName);

    /// <summary>What was done about a save that was damaged, or whose place another one has taken. Null when all is as it was.</summary>
    public SaveRepair? Repair { get; private set; }

    /// <summary>Of all players in the save that was opened, by their ids.</summary>
    public SortedList<string, PlayerSketch> Sketches { get; } = new(StringComparer.Ordinal);

    /// <summary>What is lost of the save comes from the newest copy of the same players.</summary>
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
        // A program that keeps folders equal puts another computer's anywhere among them.
        int looked = Repair == null && SaveTables.HasMetAllCopies(database) ? copies.Length : 1;
        string? other = copies.Zip(numbers).Take(looked).FirstOrDefault(copy => copy.Second is { } copied
            && (Repair != null || !GoesOnFrom(database, copy.First, copied))).First;
        // The player may want it again.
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
    /// Somebody has written another save over this one, as "cp" does. The next start opens that one as he left it, and finds this one among
    /// the copies. Until then nothing more can be kept.
    /// </summary>
    public bool IsOverwritten { get; private set; }

    /// <summary>Another file bears the save's name, as when a program keeps folders equal. What is played now is only in the copies.</summary>
    public bool IsReplaced => IsOverwritten || SaveTables.HasMoved(keeper!);

    /// <summary>Where the whole folder is gone, another may be about to come into its place, and would find itself within the new one.</summary>
    public bool IsThere => Directory.Exists(folder);

    /// <summary>For a day nothing that he played could be copied.</summary>
    public bool IsLongWithoutCopy(DateTimeOffset now) => now - copiedUntil > TimeSpan.FromDays(1);

    public void MoveLog()
    {
        if (!LookForOverwriting()) SaveTables.Run(keeper!, "PRAGMA wal_checkpoint");
    }

    /// <summary>Keeps what was played, in place of the day's earlier copy. Clocks may be wrong: numbers tell which is the newest.</summary>
    public void KeepCopy(DateTimeOffset now, bool isLast)
    {
        bool isWaitedFor = !IsThere && !wasGone && !isLast;
        wasGone = !IsThere;
        if (isWaitedFor || LookForOverwriting()) return;
        int number = SaveTables.NumberOf(keeper!);
        // It may have gone with the folder, and others have come.
        if (newestCopy is { } newest && !IsNewest(newest)) (newestCopy, numberCopied) = (null, null);
        // Where nobody plays, he may only have been asked for his save, and will put it here.
        if (number == numberCopied || !SaveTables.HasPlayers(keeper!))
        {
            copiedUntil = now;
            return;
        }

        string day = now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        string? earlier = newestCopy?.Folder.EndsWith(day, StringComparison.Ordinal) == true ? newestCopy.Value.Folder : null;
        // Two computers whose folders are made equal later mustn't give the same name.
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
            // A full disk has left it empty.
            if (!Directory.EnumerateFileSystemEntries(copy).Any()) Directory.Delete(copy);
            throw;
        }
        // A request may have been answered while it was written.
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
            // Who closes the save last moves its log.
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

    /// <summary>Null when there is none that the game can go on with as it is.</summary>
    private SqliteConnection? OpenSave()
    {
        if (!File.Exists(save)) return null;
        // On Windows, who only reads one of them keeps others from writing it, and SQLite would make do with reading, too.
        if (OperatingSystem.IsWindows())
            foreach (string file in new[] { save, log }.Where(File.Exists))
                Patiently(() => File.OpenHandle(file, access: FileAccess.ReadWrite, share: FileShare.ReadWrite | FileShare.Delete).Dispose());
        if (Patiently(() => SaveTables.LookAt(save)) is { } page)
        {
            if (page.IsNewer) throw new NewerSaveException(save);
            // The player has put this one in the place of another save, whose log is still there.
            if (File.Exists(log) && (page.HasNoLog || !Patiently(() => SaveTables.IsLogOf(log, page.Number))))
                Patiently(() => File.Delete(log));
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
        if (!hasPlayers && own.Length == 0 && Array.Find(copies, static copy => SaveTables.TryLookAt(copy) is { IsNewer: true }) is { } newer)
            throw new NewerSaveException(newer);
        foreach (string copy in own)
            if (SaveTables.Add(tables, copy)) break;
        if (hasPlayers) return new(SaveRest.Part);
        return SaveTables.HasPlayers(tables) ? new(SaveRest.Copy, SaveTables.LastPlayed(tables)) : new(SaveRest.Nothing);
    }

    /// <summary>
    /// Each crash brings the day another copy. Those count less than the newest ones of earlier days, and nothing counts for less than what
    /// a full disk has left empty. Of what was replaced on one day, he has just been told of the newest, has played the first, and has mostly
    /// only looked at the others.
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

    /// <summary>Its name tells the player which one to take, and that it doesn't give way to newer copies of the same day.</summary>
    private static string KeepReplaced(string copy)
    {
        if (!IsReplacedCopy(copy)) Try(() => Patiently(() => Directory.Move(copy, copy + Replaced)));
        return Directory.Exists(copy) ? copy : copy + Replaced;
    }

    /// <summary>One that another program holds doesn't tell, and is left alone.</summary>
    private bool IsNewest((string Folder, int Number) copy) => FindInCopies(folder, SaveName).FirstOrDefault() is { } newest
        && Path.GetDirectoryName(newest) == copy.Folder && (SaveTables.TryLookAt(newest)?.Number ?? copy.Number) == copy.Number;

    /// <summary>
    /// Whether the save is the copy's, as it was then or after more play. Else another one has come into its place. Numbers begin anew with
    /// each run, so the save itself knows the copies that it has met.
    /// </summary>
    private static bool GoesOnFrom(SqliteConnection database, string copy, int copied) =>
        (uint)(SaveTables.NumberOf(database) - copied) <= MostChangesSinceCopy || SaveTables.HasMet(database, copied)
        || !SaveTables.HasMetCopies(database, copy);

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
        return Directory.GetDirectories(copies, "*", new EnumerationOptions { AttributesToSkip = 0 })
            .Where(static copy => CopyName().IsMatch(copy))
            .OrderByDescending(NumberIn).ThenByDescending(static copy => copy, StringComparer.Ordinal);
    }

    /// <summary>Older versions gave no numbers. Theirs come last.</summary>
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
