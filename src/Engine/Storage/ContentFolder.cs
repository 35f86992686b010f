using System.Collections.Concurrent;

namespace Bistro.Engine;

/// <summary>
/// A folder of the content that ships with the program, such as "pictures". A file in it is found by its address, such as "shop/PiggyBank",
/// or by its name alone, in any subfolder. If several files have this name, the one below "common" counts.
/// </summary>
public sealed class ContentFolder
{
    private static readonly ConcurrentDictionary<string, ContentFolder> Known = new();

    private readonly string root;
    private readonly Dictionary<string, string> pathsByName = [];

    private ContentFolder(string root)
    {
        this.root = root;
        if (!Directory.Exists(root)) return;
        string common = Path.Combine(root, "common");
        var paths = Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal);
        foreach (string path in paths.OrderByDescending(path => path.StartsWith(common, StringComparison.Ordinal)))
            pathsByName.TryAdd(Path.GetFileName(path), path);
    }

    public static ContentFolder Of(GameHost game, string name) =>
        Known.GetOrAdd(Path.Combine(game.Options.ContentFolder, name), static root => new ContentFolder(root));

    /// <summary>
    /// The path of this file, with the first of the endings that exists. Null if there is none. A whole path is valid, too.
    /// </summary>
    public string? Find(string address, params ReadOnlySpan<string> endings)
    {
        foreach (string ending in endings)
        {
            if (pathsByName.TryGetValue(address + ending, out string? path)) return path;
            path = Path.Combine(root, address + ending);
            if (File.Exists(path)) return path;
        }
        return null;
    }
}
