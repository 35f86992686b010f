using System.Globalization;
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
/// The folder with the save: players.db with its log, its copies, and damaged files. Only one program can use the folder at a time.
/// </summary>
internal sealed class SaveFolder : IDisposable
{
    private const int DamagedFilesKept = 5;

    private readonly string folder, save, log;
    private readonly FileStream possession;
    private readonly SaveCopies copies;

    /// <summary>Whether the folder with the save was missing when the last copy was due.</summary>
    private bool wasGone;

    /// <summary>A connection to the save for copies and the log, which works at the same time as that of the requests.</summary>
    private SqliteConnection? keeper;
    private SaveWatch? watch;

    public SaveFolder(string folder)
    {
        this.folder = folder;
        save = Path.Combine(folder, "players.db");
        log = save + "-wal";
        copies = new(folder);
        Directory.CreateDirectory(folder);
        foreach (string file in new[] { save, log, save + ".open" }) MakePrivate(file);
        possession = Patiently(() => CreatePrivate(save + ".open"));
    }

    /// <summary>What was done about a save that was damaged or replaced by another one. Null if everything is as it was.</summary>
    public SaveRepair? Repair { get; private set; }

    /// <summary>The sketches (short descriptions) of all players in the save, by their ids.</summary>
    public SortedList<string, PlayerSketch> Sketches { get; } = new(StringComparer.Ordinal);

    /// <summary>
    /// Whether another program has written its own save over this one. Nothing more can be saved then. The next start opens the new save,
    /// and keeps this one among the copies.
    /// </summary>
    public bool IsOverwritten => watch?.IsOverwritten == true;

    /// <summary>
    /// Whether another program has put its own file in the place of the save. What is played now is then kept only in the copies.
    /// </summary>
    public bool IsReplaced => IsThere && (IsOverwritten || watch!.HasMoved);

    /// <summary>A missing folder isn't created again at once, because the player may just be replacing it by another one.</summary>
    private bool IsThere => Directory.Exists(folder);

    /// <summary>
    /// Opens the save. If a part of it is damaged, that part comes from the newest copy with the same players. If it has replaced another
    /// save, that one stays among the copies.
    /// </summary>
    public SqliteConnection Open(DateTimeOffset now)
    {
        copies.Protect();
        SaveCopy[] found = [.. copies.WithSave];
        Prepare();
        var database = OpenIfSound() ?? Mend(found);

        // The number of the save's last change, and of the last one in each copy. Null stands for a copy that can't be read.
        int lastChange = SaveTables.LastChange(database);
        int?[] copied = Array.ConvertAll(found, static copy => copy.FirstPage?.LastChange);
        // A mended save may lack what its newest copy has, so the player may want that one back, too.
        var other = Repair == null ? KnownCopies.FindOther(database, found, copied) : copied is [not null, ..] ? found[0] : null;
        if (other != null)
        {
            string kept = SaveCopies.KeepReplaced(other);
            Repair ??= new(SaveRest.Exchanged, Copy: kept);
        }

        var knownSince = KnownCopies.Note(database, copied, now);
        // With a new number but without the list, the save would look like another one at the next start.
        SaveLog.Begin(database, countsAnew: knownSince != null);
        bool isCopied = other == null && copied.FirstOrDefault() == lastChange;
        copies.GoOnFrom(isCopied ? (found[0], lastChange, SaveTables.LastChange(database)) : null, copiedUntil: knownSince ?? now);
        keeper = SaveTables.Connect(save);
        watch = new(keeper);
        return database;
    }

    /// <summary>Moves the log's changes into the save.</summary>
    public void MoveLog()
    {
        if (!watch!.LookForOverwriting()) SaveTables.Run(keeper!, "PRAGMA wal_checkpoint");
    }

    /// <summary>
    /// Copies the save. If the save's folder has just disappeared, this first waits for another one, but not at the program's end
    /// ("isLast").
    /// </summary>
    public void KeepCopy(DateTimeOffset now, bool isLast)
    {
        bool isWaitedFor = !IsThere && !wasGone && !isLast;
        wasGone = !IsThere;
        if (!isWaitedFor && !watch!.LookForOverwriting()) copies.Keep(keeper!, now);
    }

    /// <summary>Whether no copy of the save could be made for a day, although the player has played.</summary>
    public bool IsLongWithoutCopy(DateTimeOffset now) => copies.IsLongWithout(now);

    public void Dispose()
    {
        try
        {
            // The last connection that is closed moves the log into the save. That would damage another program's file, and one that
            // couldn't be read at the start may be such a file.
            if (keeper != null && watch?.LookForOverwriting() != false) SaveLog.Leave(keeper);
        }
        catch (IOException)
        {
            // The disk is gone, and the log with it.
        }
        keeper?.Dispose();
        keeper = null;
        possession.Dispose();
    }

    /// <summary>
    /// Makes sure that SQLite can open the save without harm: waits until no other program holds it, refuses one of a newer version, and
    /// deletes a log that belongs to another save.
    /// </summary>
    private void Prepare()
    {
        if (!File.Exists(save)) return;
        // On Windows, a program that only reads a file can prevent others from writing it. SQLite would then silently open it for reading
        // only.
        if (OperatingSystem.IsWindows())
            foreach (string file in new[] { save, log }.Where(File.Exists))
                Patiently(() => File.OpenHandle(file, access: FileAccess.ReadWrite, share: FileShare.ReadWrite | FileShare.Delete).Dispose());
        if (Patiently(() => SavePage.Of(save)) is not { } page) return;
        if (page.IsNewer) throw new NewerSaveException(save);
        // The player has put this save in the place of another one, whose log is still there.
        if (File.Exists(log) && (page.HasNoLog || !Patiently(() => SaveLog.Fits(log, page.LastChange))))
            Patiently(() => File.Delete(log));
    }

    /// <summary>Opens the save, and reads all of its players. Null if it is missing or damaged.</summary>
    private SqliteConnection? OpenIfSound()
    {
        if (!File.Exists(save)) return null;
        // If the file belongs to another user, others may read it, so it is written anew. But on some disks everybody can read everything.
        bool isPrivate = OperatingSystem.IsWindows() || File.GetUnixFileMode(save) == File.GetUnixFileMode(possession.SafeFileHandle);
        Sketches.Clear();
        return isPrivate ? SaveMending.OpenIfSound(save, player => Sketches[player.Id] = new(player)) : null;
    }

    /// <summary>
    /// Writes a new save from what is left of the old one and of its copies. At the very first start, it is empty. If a player may miss
    /// something, the old one is set aside.
    /// </summary>
    private SqliteConnection Mend(SaveCopy[] found)
    {
        using (var tables = SaveTables.Create())
        {
            Repair = SaveMending.Fill(tables, save, found);
            string time = DateTime.UtcNow.ToString("yyyyMMddHHmmssfff", CultureInfo.InvariantCulture);
            SaveTables.WriteTo(save, tables, nameForOld: Repair == null ? null : $"{save}.damaged-{time}");
        }
        string[] damaged = Directory.GetFiles(folder, Path.GetFileName(save) + ".damaged-*");
        foreach (string old in damaged.OrderDescending(StringComparer.Ordinal).Skip(DamagedFilesKept)) File.Delete(old);
        Prepare();
        return OpenIfSound() ?? throw new IOException($"{save} can't be read");
    }
}
