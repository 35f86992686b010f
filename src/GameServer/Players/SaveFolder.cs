using System.Globalization;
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
/// Where the save lies: players.db, which is only ever replaced as a whole, beside it a copy of each of the last days on which the
/// game was played, and what was damaged. One program has the folder at a time.
/// </summary>
internal sealed partial class SaveFolder : IDisposable
{
    private const string SaveName = "players.db", CopiesName = "copies";
    private const int CopiesKept = 10, DamagedFilesKept = 5, Attempts = 20;

    /// <summary>The client's. Without them the player can't get at his save any more.</summary>
    private const string SecretsName = "secrets.json";

    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    private readonly string folder, save, draft;
    private readonly FileStream possession;

    /// <summary>Null while this save has none. On the same day it is replaced, but never one with which this save doesn't go on.</summary>
    private string? newestCopy;
    private bool isWritten;

    public SaveFolder(string folder)
    {
        this.folder = folder;
        save = Path.Combine(folder, SaveName);
        draft = save + ".new";
        Directory.CreateDirectory(folder);
        possession = CreatePrivate(save + ".open");
    }

    /// <summary>Copies of the client's secrets, the newest first. Nothing is opened before somebody asks for the first of them.</summary>
    public static IEnumerable<string> SecretsCopies(string folder) => FindInCopies(folder, SecretsName);

    /// <summary>Fills the tables. What is lost comes from the newest copy of the same players. Null when nothing is.</summary>
    public SaveRepair? Load(SqliteConnection tables)
    {
        string[] copies = [.. FindInCopies(folder, SaveName)];
        bool isSound = File.Exists(save) ? LoadSave(tables) : copies.Length == 0;
        if (isSound)
        {
            if (copies.Length > 0 && IsSaveIn(copies[0])) newestCopy = Path.GetDirectoryName(copies[0]);
            return null;
        }

        string[] own = Array.FindAll(copies, copy => SaveTables.IsOfSamePlayers(tables, copy));
        bool hasPlayers = SaveTables.HasPlayers(tables);
        // The players of a copy go with its teams.
        if (!hasPlayers) SaveTables.Clear(tables);
        string? whole = Array.Find(own, copy => SaveTables.Add(tables, copy));
        if (hasPlayers) return new(SaveRest.Part);
        return SaveTables.HasPlayers(tables) ? new(SaveRest.Copy, File.GetLastWriteTime(whole ?? own[0])) : new(SaveRest.Nothing);
    }

    /// <summary>Writes the tables beside the save, and then puts them in its place. Whatever happens meanwhile, one of the two is there.</summary>
    public void Replace(SqliteConnection tables)
    {
        CreatePrivate(draft).Dispose();
        SaveTables.Write(tables, draft);
        // On Windows a virus scanner looks at every new file, and holds it for a moment.
        for (int attempt = 1; ; attempt++)
        {
            try
            {
                Publish();
                return;
            }
            catch (Exception failure) when (attempt < Attempts && failure is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(50);
            }
        }
    }

    /// <summary>
    /// Keeps the save that this program has written, in place of the day's earlier copy. The clock may have been wrong: numbers tell
    /// which copy is the newest.
    /// </summary>
    public void KeepCopy(DateTimeOffset now)
    {
        if (!isWritten) return;
        string day = now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        if (newestCopy?.EndsWith(day, StringComparison.Ordinal) != true)
        {
            _ = int.TryParse(CopyName().Match(CopiesIn(folder).FirstOrDefault() ?? "").Groups["number"].Value, out int last);
            newestCopy = Path.Combine(folder, CopiesName, $"copy-{last + 1:D5}-{day}");
        }
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(newestCopy);
        else Directory.CreateDirectory(newestCopy, OwnerOnly | UnixFileMode.UserExecute);

        string copy = Path.Combine(newestCopy, SaveName), secrets = Path.Combine(folder, SecretsName);
        File.Copy(save, copy + ".new", overwrite: true);
        File.Move(copy + ".new", copy, overwrite: true);
        if (IsReadable(secrets)) File.Copy(secrets, Path.Combine(newestCopy, SecretsName), overwrite: true);
        foreach (string old in CopiesIn(folder).Skip(CopiesKept)) Directory.Delete(old, recursive: true);
    }

    public void Dispose() => possession.Dispose();

    private void Publish()
    {
        // A power cut would else leave the name and not the content.
        using (var file = File.OpenHandle(draft, access: FileAccess.Write)) RandomAccess.FlushToDisk(file);
        File.Move(draft, save, overwrite: true);
        isWritten = true;
    }

    private static FileStream CreatePrivate(string file)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        return new FileStream(file, options);
    }

    /// <summary>False when something is lost. The file then stays as it was, under another name, so that it may still be rescued by hand.</summary>
    private bool LoadSave(SqliteConnection tables)
    {
        var (isNewer, hasNoLog) = SaveTables.LookAt(save);
        if (isNewer) throw new NewerSaveException(save);
        // Only older versions left logs. Here it is that of another save, in whose place the player has put this one.
        if (hasNoLog) foreach (string log in new[] { "-wal", "-shm", "-journal" }) File.Delete(save + log);
        if (SaveTables.Add(tables, save)) return true;
        File.Copy(save, $"{save}.damaged-{DateTime.UtcNow:yyyyMMddHHmmssfff}", overwrite: true);
        string[] damaged = Directory.GetFiles(folder, SaveName + ".damaged-*");
        foreach (string old in damaged.OrderDescending(StringComparer.Ordinal).Skip(DamagedFilesKept)) File.Delete(old);
        return false;
    }

    /// <summary>False when the player has put another save in place, and after a crash. What can't be read may not be replaced either.</summary>
    private bool IsSaveIn(string copy)
    {
        try
        {
            return File.Exists(save) && File.ReadAllBytes(save).AsSpan().SequenceEqual(File.ReadAllBytes(copy));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return false;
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
    [GeneratedRegex(@"[\\/](copy-(?<number>\d{5})-)?\d{4}-\d\d-\d\d$")]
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
