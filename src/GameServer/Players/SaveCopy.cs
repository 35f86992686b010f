using System.Globalization;
using System.Text.RegularExpressions;

namespace Bistro.GameServer.Players;

/// <summary>
/// A folder with a copy of the save, such as copy-00012-2030-01-31. It ends with "-replaced" if another save has taken the place of the one
/// that was copied.
/// </summary>
internal sealed partial record SaveCopy(string Folder)
{
    private const string Replaced = "-replaced";

    public string Save => Path.Combine(Folder, "players.db");

    public string Day => Name().Match(Folder).Groups["day"].Value;

    public bool IsReplaced => Folder.EndsWith(Replaced, StringComparison.Ordinal);

    /// <summary>The first page of the copied save. Null if it can't be read or is in use.</summary>
    public SavePage? FirstPage => SavePage.OfCopy(Save);

    /// <summary>Higher ones are newer, whatever the clock said. Copies of older versions have none: 0.</summary>
    public int Number =>
        int.TryParse(Name().Match(Folder).Groups["number"].Value, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>All copies, the newest first. Other folders there belong to the player and are left out.</summary>
    public static IEnumerable<SaveCopy> AllIn(string copies) => !Directory.Exists(copies) ? []
        : Directory.GetDirectories(copies, "*", new EnumerationOptions { AttributesToSkip = 0 })
            .Where(static folder => Name().IsMatch(folder))
            .Select(static folder => new SaveCopy(folder))
            .OrderByDescending(static copy => copy.Number).ThenByDescending(static copy => copy.Folder, StringComparer.Ordinal);

    public SaveCopy AsReplaced() => IsReplaced ? this : new(Folder + Replaced);

    [GeneratedRegex(@"[\\/](copy-(?<number>\d{5,9})-)?(?<day>\d{4}-\d\d-\d\d)(-replaced)?$")]
    private static partial Regex Name();
}
