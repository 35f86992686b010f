using System.Globalization;
using System.Text.Json;
using Microsoft.Data.Sqlite;
using static Bistro.Engine.FileTools;

namespace Bistro.GameServer.Players;

/// <summary>
/// Keeps the copies of the save: one for each of the last days on which the game was played, and those of saves that were replaced by
/// others. Every copy has a new name, so that an old folder that is copied over this one never overwrites a copy.
/// </summary>
internal sealed class SaveCopies(string saveFolder)
{
    private const int Kept = 10;

    /// <summary>The file with the client's secrets, which is copied as well. Without it, the player can't log in to his game.</summary>
    private const string SecretsName = "secrets.json";

    private readonly string folder = FolderIn(saveFolder);

    /// <summary>
    /// The newest copy, if it was made since the start or had everything by then: the last change in it, and that of the save when it was
    /// copied. The two differ if a request was answered meanwhile, and after a start, from which the save counts anew.
    /// </summary>
    private (SaveCopy Copy, int LastChange, int CopiedChange)? newest;

    /// <summary>The latest time up to which a copy contains everything that was played.</summary>
    private DateTimeOffset copiedUntil;

    /// <summary>The copies that hold a save, the newest first. After a full disk, a folder may be without one.</summary>
    public IEnumerable<SaveCopy> WithSave => SaveCopy.AllIn(folder).Where(static copy => File.Exists(copy.Save));

    /// <summary>The copies of the client's secrets, the newest first.</summary>
    public static IEnumerable<string> OfSecrets(string saveFolder) =>
        SaveCopy.AllIn(FolderIn(saveFolder)).Select(static copy => Path.Combine(copy.Folder, SecretsName)).Where(File.Exists);

    /// <summary>Renames a copy of a replaced save, so that the player can recognise it and newer copies don't replace it.</summary>
    public static string KeepReplaced(SaveCopy copy)
    {
        string kept = copy.AsReplaced().Folder;
        if (!copy.IsReplaced) Tidy(() => Directory.Move(copy.Folder, kept));
        return Path.GetFileName(Directory.Exists(copy.Folder) ? copy.Folder : kept);
    }

    /// <summary>Lets only the user open the copies.</summary>
    public void Protect()
    {
        foreach (var copy in SaveCopy.AllIn(folder)) MakePrivate(copy.Folder, OwnerOnly | UnixFileMode.UserExecute);
    }

    /// <summary>Says at the start what is copied: see "newest" and "copiedUntil".</summary>
    public void GoOnFrom((SaveCopy Copy, int LastChange, int CopiedChange)? newest, DateTimeOffset copiedUntil) =>
        (this.newest, this.copiedUntil) = (newest, copiedUntil);

    /// <summary>Whether no copy of the save could be made for a day, although the player has played.</summary>
    public bool IsLongWithout(DateTimeOffset now) => now - copiedUntil > TimeSpan.FromDays(1);

    /// <summary>Copies what was played since the last copy, and replaces the copy of the same day.</summary>
    public void Keep(SqliteConnection database, DateTimeOffset now)
    {
        int lastChange = SaveTables.LastChange(database);
        // The newest copy may have disappeared with the folder, and others may have come.
        if (!IsStillNewest()) newest = null;
        // If nobody plays here, the player may only be looking for his save, and will put it into this folder.
        if (lastChange == newest?.CopiedChange || !SaveTables.HasPlayers(database))
        {
            copiedUntil = now;
            return;
        }

        string day = now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        var ofSameDay = newest?.Copy is { IsReplaced: false } last && last.Day == day ? last : null;
        var copy = Create(database, day);
        // A request may have been answered while the copy was written.
        newest = (copy, copy.FirstPage?.LastChange ?? lastChange, lastChange);
        copiedUntil = now;
        string secrets = Path.Combine(saveFolder, SecretsName);
        if (IsReadable(secrets)) File.Copy(secrets, Path.Combine(copy.Folder, SecretsName), overwrite: true);

        SaveCopy?[] worthless = [.. ByWorth(areReplaced: false).Skip(Kept), .. ByWorth(areReplaced: true).Skip(Kept), ofSameDay];
        foreach (var old in worthless.OfType<SaveCopy>().Distinct()) Tidy(() => Directory.Delete(old.Folder, recursive: true));
    }

    private static string FolderIn(string saveFolder) => Path.Combine(saveFolder, "copies");

    private SaveCopy Create(SqliteConnection database, string day)
    {
        // The step is random, so that two computers whose folders are synchronised later don't give the same name.
        int number = (SaveCopy.AllIn(folder).FirstOrDefault()?.Number ?? 0) + Random.Shared.Next(1, 1000);
        var copy = new SaveCopy(Path.Combine(folder, $"copy-{number:D5}-{day}"));
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(copy.Folder);
        else Directory.CreateDirectory(copy.Folder, OwnerOnly | UnixFileMode.UserExecute);
        try
        {
            SaveTables.WriteTo(copy.Save, database);
            return copy;
        }
        catch (SqliteException)
        {
            // A full disk has left the folder empty.
            if (!Directory.EnumerateFileSystemEntries(copy.Folder).Any()) Directory.Delete(copy.Folder);
            throw;
        }
    }

    /// <summary>Whether the newest copy is still the one that was made last. If another program holds it, it counts as unchanged.</summary>
    private bool IsStillNewest() => newest is { } known && WithSave.FirstOrDefault() == known.Copy
        && (known.Copy.FirstPage?.LastChange ?? known.LastChange) == known.LastChange;

    /// <summary>
    /// Returns the copies in the order of their value; the last ones are deleted first. The newest copy of each day comes before further
    /// copies of the same day, and empty ones come last. Of saves that were replaced on the same day, the newest and the oldest come first.
    /// </summary>
    private IEnumerable<SaveCopy> ByWorth(bool areReplaced) => SaveCopy.AllIn(folder)
        .Where(copy => copy.IsReplaced == areReplaced)
        .GroupBy(static copy => copy.Day)
        .SelectMany(ofDay => (areReplaced
            ? ofDay.Take(1).Concat(ofDay.Skip(1).Reverse())
            : ofDay.OrderByDescending(static copy => File.Exists(copy.Save))).Index())
        .OrderBy(static copy => copy.Index)
        .Select(static copy => copy.Item);

    /// <summary>
    /// Renames or deletes a copy. If that fails, the error is printed and the program goes on, as the save itself isn't touched.
    /// </summary>
    private static void Tidy(Action change)
    {
        try
        {
            Patiently(change);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The copies of the save can't be sorted: {failure.Message}");
        }
    }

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
