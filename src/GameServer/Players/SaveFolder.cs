using System.Globalization;
using System.Text.Json;
using Bistro.GameServer.Calendar;
using Bistro.Wire;

namespace Bistro.GameServer.Players;

/// <summary>
/// Where the save lies: players.db, beside it a copy of each of the last days on which the game was played, and what was damaged
/// and set aside.
/// </summary>
internal sealed class SaveFolder(string folder)
{
    private const string SaveName = "players.db", CopiesName = "copies", DayFormat = "yyyy-MM-dd";
    private const int CopiesKept = 5, DamagedFilesKept = 15, LockAttempts = 500;

    /// <summary>The client's. Without them the player can't get at his save any more.</summary>
    private const string SecretsName = "secrets.json";

    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    public string Save { get; } = Path.Combine(folder, SaveName);

    private string InUse => Save + ".open";

    /// <summary>Copies of the client's secrets, the newest first. Nothing is opened before somebody asks for the first of them.</summary>
    public IEnumerable<string> SecretsCopies
    {
        get
        {
            foreach (var (day, _) in Copies())
            {
                string secrets = Path.Combine(day, SecretsName);
                if (File.Exists(secrets)) yield return secrets;
            }
        }
    }

    /// <summary>
    /// Whoever opens, mends or copies the save does it alone. Of two programs that start together, one would else see the file
    /// that the other is just making.
    /// </summary>
    public IDisposable Lock()
    {
        Directory.CreateDirectory(folder);
        for (int attempt = 1; ; attempt++)
        {
            try { return Create(Save + ".lock"); }
            catch (IOException) when (attempt < LockAttempts) { Thread.Sleep(10); }
        }
    }

    /// <summary>True when there is nothing wrong with the save, or none yet.</summary>
    public bool IsSound()
    {
        if (SaveTables.IsWhole(Save))
        {
            // A log beside it is that of another save, in whose place the player has put this one.
            SetAside(Parts.Where(part => part != ""));
            return SaveTables.IsSound(Save);
        }
        string[] all = NewestFirst();
        return File.Exists(Save) ? all.FirstOrDefault(SaveTables.IsSound) == Save : all.Length == 0 && FindMended() == null;
    }

    /// <summary>
    /// Sets the damaged save aside, for one with all that is still there or else for the newest copy. Fails while another program
    /// has the save open: it would go on writing into what was set aside.
    /// </summary>
    public SaveRepair Mend()
    {
        using var alone = Create(InUse);
        // An end after the first move leaves no save but a mended one, with which the next start goes on.
        var repair = (File.Exists(Save) ? null : FindMended()) ?? Refill();
        SetAside(Parts);
        if (repair.Rest != SaveRest.Nothing) File.Move(MendedAs(repair.Rest), Save);
        return repair;
    }

    /// <summary>Held by every program that has the save open.</summary>
    public IDisposable Use() => Open(InUse, FileMode.OpenOrCreate, FileAccess.Read, FileShare.Read);

    /// <summary>Keeps the save as it is now, in place of the day's earlier copy. A damaged one takes no copy's place.</summary>
    public void KeepCopy(DateTimeOffset now)
    {
        using var alone = Lock();
        string day = Path.Combine(folder, CopiesName, now.ToString(DayFormat, CultureInfo.InvariantCulture));
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(day);
        else Directory.CreateDirectory(day, OwnerOnly | UnixFileMode.UserExecute);

        string copy = Path.Combine(day, SaveName), unfinished = copy + ".new";
        if (IsOfAnotherSave(copy) || !SaveTables.TryCopy(Save, unfinished)) return;
        File.SetLastWriteTimeUtc(unfinished, now.UtcDateTime);
        File.Move(unfinished, copy, overwrite: true);
        string secrets = Path.Combine(folder, SecretsName);
        if (IsReadable(secrets)) File.Copy(secrets, Path.Combine(day, SecretsName), overwrite: true);
        foreach (var (old, _) in Copies().Skip(CopiesKept)) Directory.Delete(old, recursive: true);
    }

    /// <summary>SQLite gives the files that it makes beside the save the same rights.</summary>
    public void CloseToOthers()
    {
        if (!File.Exists(Save)) CreateSave();
        if (OperatingSystem.IsWindows()) return;
        foreach (string part in Parts) File.SetUnixFileMode(Save + part, OwnerOnly);
    }

    /// <summary>It gets its name when it is a database: an empty file counts as damaged.</summary>
    private void CreateSave()
    {
        // A log whose save is gone would be written into the new one.
        SetAside(Parts);
        string unfinished = Save + ".new";
        Create(unfinished).Dispose();
        SaveTables.Begin(unfinished);
        File.Move(unfinished, Save);
    }

    private static FileStream Create(string file) => Open(file, FileMode.Create, FileAccess.Write, FileShare.None);

    private static FileStream Open(string file, FileMode mode, FileAccess access, FileShare share)
    {
        var options = new FileStreamOptions { Mode = mode, Access = access, Share = share };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        return new FileStream(file, options);
    }

    /// <summary>Complete as soon as it has its name, which tells what it holds. Its time is the copy's.</summary>
    private SaveRepair Refill()
    {
        string unfinished = Save + ".new";
        var repair = Refill(unfinished);
        foreach (var rest in Enum.GetValues<SaveRest>()) File.Delete(MendedAs(rest));
        if (repair.Rest == SaveRest.Nothing) return repair;
        if (repair.Rest == SaveRest.Copy) File.SetLastWriteTimeUtc(unfinished, repair.CopiedAt.UtcDateTime);
        File.Move(unfinished, MendedAs(repair.Rest));
        return repair;
    }

    private SaveRepair? FindMended()
    {
        foreach (var rest in Enum.GetValues<SaveRest>())
            if (File.Exists(MendedAs(rest))) return new(rest, File.GetLastWriteTime(MendedAs(rest)));
        return null;
    }

    private string MendedAs(SaveRest rest) => $"{Save}.mended-{rest}";

    private SaveRepair Refill(string mended)
    {
        string[] files = NewestFirst();
        foreach (string file in files)
        {
            if (SaveTables.TryCopy(file, mended))
                return file == Save ? new(SaveRest.Everything) : new(SaveRest.Copy, File.GetLastWriteTime(file));
        }
        if (Array.Exists(files, file => SaveTables.TrySalvage(file, mended))) return new(SaveRest.Part);
        File.Delete(mended);
        return new(SaveRest.Nothing);
    }

    /// <summary>With the changes that SQLite hasn't yet written into it, so that it may still be rescued by hand.</summary>
    private void SetAside(IEnumerable<string> parts)
    {
        string newName = $"{Save}.damaged-{DateTime.UtcNow:yyyyMMddHHmmssfff}";
        foreach (string part in parts) File.Move(Save + part, newName + part);
        string[] damaged = Directory.GetFiles(folder, SaveName + ".damaged-*");
        foreach (string old in damaged.OrderDescending(StringComparer.Ordinal).Skip(DamagedFilesKept)) File.Delete(old);
    }

    private IEnumerable<string> Parts => new[] { "", "-wal", "-shm" }.Where(part => File.Exists(Save + part));

    /// <summary>
    /// The save and its copies. A save that has lost its log is sound, and yet older than they are.
    /// One that doesn't tell its age is tried first, as is one that lacks no log: if it is older, the player wants it so.
    /// </summary>
    private string[] NewestFirst()
    {
        var copies = Copies();
        if (!File.Exists(Save)) return Files(copies);
        var world = SaveTables.IsWhole(Save) ? null : SaveTables.FindWorld(Save);
        var newer = copies.Where(copy => world != null && copy.World?.Continues(world) == true).ToArray();
        return [.. Files(newer), Save, .. Files(copies.Except(newer))];

        static string[] Files(IEnumerable<(string Day, WorldRecord?)> copies) =>
            [.. copies.Select(copy => Path.Combine(copy.Day, SaveName)).Where(File.Exists)];
    }

    /// <summary>Nothing but this copy may know its player.</summary>
    private bool IsOfAnotherSave(string copy) =>
        File.Exists(copy) && SaveTables.FindWorld(copy) is { } world && world != WorldRecord.None
            && world.Seed != SaveTables.FindWorld(Save)?.Seed;

    /// <summary>
    /// The newest first, by the time of their worlds: the clock that has named them may have been wrong.
    /// Only the folders made here: what the player keeps beside them is his own.
    /// </summary>
    private (string Day, WorldRecord? World)[] Copies()
    {
        string copies = Path.Combine(folder, CopiesName);
        if (!Directory.Exists(copies)) return [];
        var found = Directory.GetDirectories(copies).Where(IsDay)
            .Select(day => (Day: day, World: SaveTables.FindWorld(Path.Combine(day, SaveName))));
        return [.. found.OrderByDescending(copy => copy.World?.Clock.Time).ThenByDescending(copy => copy.Day, StringComparer.Ordinal)];
    }

    private static bool IsDay(string path) =>
        DateOnly.TryParseExact(Path.GetFileName(path), DayFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out _);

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
