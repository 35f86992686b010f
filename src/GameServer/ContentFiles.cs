using System.Text.RegularExpressions;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// The pictures and sounds that the game downloads: what there is, how large it is, and where it lies.
/// Only files that the index lists can be had. The notes are a file that keeps their hashes for the next start.
/// </summary>
public sealed partial class ContentFiles(string? folder, string? notes)
{
    private readonly record struct Listed(string Path, string Address, string Label);

    private const string Levels = "levels";
    private const string Required = "required";

    /// <summary>Every folder in it is a label.</summary>
    private const string Bundles = "bundles";

    /// <summary>Half of the restaurants bring a place of their own. Then each place is seen again, as it is later.</summary>
    private const int Places = Restaurants.LevelCount / 2;

    private Dictionary<string, string>? files;

    /// <summary>Reads the folder anew, so that a drawing changed while the server runs is seen.</summary>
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

    /// <summary>The file on the disk, or null when the index has no such address.</summary>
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

    /// <summary>A place that is seen again has drawings of its own for what has changed there. The others are those of the first visit.</summary>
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

    /// <summary>The number in "levels/Level0007/…" and "bundles/MapCards/Map_0007.svg".</summary>
    [GeneratedRegex(@"(?<=^levels/Level|^bundles/MapCards/Map_)\d{4}")]
    private static partial Regex NumberOfPlace();
}
