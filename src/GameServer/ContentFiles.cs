using System.Text.RegularExpressions;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// The pictures and sounds that the game downloads. Only files in the index can be downloaded. "notes" is a file that keeps their hashes
/// for the next start.
/// </summary>
public sealed partial class ContentFiles(string? folder, string? notes)
{
    private readonly record struct Listed(string Path, string Address, string Label);

    private const string Levels = "levels";
    private const string Required = "required";

    /// <summary>The folder with groups of files. The game downloads all files of a subfolder together, by the subfolder's name.</summary>
    private const string Bundles = "bundles";

    /// <summary>How many different places the restaurants have. The second half of the restaurants shows the same places again.</summary>
    private const int Places = Restaurants.LevelCount / 2;

    private Dictionary<string, string>? files;

    /// <summary>Lists all files. It reads the folder each time, so that a changed picture is noticed while the server runs.</summary>
    public ContentIndex Index()
    {
        var index = new ContentIndex();
        var found = new Dictionary<string, string>();
        var own = List().ToList();
        var hashes = new ContentHashes(notes);
        foreach (var (path, address, label) in own.Concat(SeenAgain(own)))
        {
            var file = new FileInfo(path);
            index.Files.Add(new() { Address = address, Label = label, Size = file.Length, Hash = hashes.Of(file) });
            found[address] = path;
        }
        files = found;
        hashes.Keep();
        return index;
    }

    /// <summary>The path of the file with this address. Null if the index has no such address.</summary>
    public string? Find(string address)
    {
        if (Platform.Portraits.Find(folder, address) is { } portrait) return portrait;
        if (files == null) Index();
        return files!.GetValueOrDefault(address);
    }

    private IEnumerable<Listed> List()
    {
        foreach (string part in folder == null ? [] : new[] { Required, Levels, Bundles })
        {
            string root = Path.Combine(folder!, part);
            if (!Directory.Exists(root)) continue;
            foreach (string path in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            {
                string address = Path.GetRelativePath(folder!, path).Replace('\\', '/');
                yield return new(path, address, part == Required ? "RequiredAssets" : address.Split('/')[1]);
            }
        }
    }

    /// <summary>Lists the first places' pictures again for the later restaurants, which show the same places.</summary>
    private static IEnumerable<Listed> SeenAgain(List<Listed> own)
    {
        var drawn = own.Select(file => file.Address).ToHashSet();
        foreach (var (path, address, label) in own)
        {
            var number = NumberOfPlace().Match(address);
            if (!int.TryParse(number.Value, out int place) || place > Places) continue;
            string later = $"{place + Places:0000}";
            string again = NumberOfPlace().Replace(address, later, 1);
            if (!drawn.Contains(again)) yield return new(path, again, label.Replace(number.Value, later));
        }
    }

    /// <summary>Finds the number of the place in an address, such as "levels/Level0007/…" or "bundles/MapCards/Map_0007.svg".</summary>
    [GeneratedRegex(@"(?<=^levels/Level|^bundles/MapCards/Map_)\d{4}")]
    private static partial Regex NumberOfPlace();
}
