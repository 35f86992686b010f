using System.Text;
using System.Text.RegularExpressions;
using Bistro.Engine;

namespace Bistro.Game.Connection;

/// <summary>
/// What the game remembers of the player on servers other than its own has a folder for each world. It is named by the server's address, at
/// which several worlds may answer one after the other, as through a tunnel or when the host starts another: then the id tells them apart.
/// Everybody who has played in a world knows its id, so at a new address only the player can say whether it is the same server.
/// </summary>
public static partial class ServerFolders
{
    private const string IdFile = "server";

    /// <summary>What leads to this machine, however it is written, as it stands in the names of folders.</summary>
    private static readonly string[] ThisMachine = ["localhost", "127.0.0.1", "--1"];

    /// <summary>Of the world at that address that was played on last. Which one answers this time is told by its first reply.</summary>
    public static string Latest(string wholeFolder, GameSettings settings)
    {
        var (root, server) = Place(wholeFolder, settings);
        return FoldersOf(root, server).FirstOrDefault()?.FullName ?? Path.Combine(root, FreeName(server, []));
    }

    /// <summary>One for all worlds at that address, which stays the same.</summary>
    public static string Oldest(string wholeFolder, GameSettings settings)
    {
        var (root, server) = Place(wholeFolder, settings);
        return FoldersOf(root, server).MinBy(folder => folder.Name, StringComparer.Ordinal)!.FullName;
    }

    /// <summary>
    /// Of the world that answers now, which becomes the latest. It never leads to another address's folder. A server that doesn't tell its
    /// id is taken for the one that was played on last, and the player's own game has only one folder.
    /// </summary>
    public static string Enter(HostOptions options, GameSettings settings, string? world)
    {
        if (options.DataFolder == options.WholeFolder || world == null) return options.DataFolder;
        var (root, server) = Place(options.WholeFolder, settings);
        var folders = FoldersOf(root, server);
        var known = folders.Find(folder => IdOf(folder) == world) ?? folders.Find(folder => IdOf(folder) == null);
        string path = known?.FullName ?? Path.Combine(root, FreeName(server, folders));
        Directory.CreateDirectory(path);
        // Written once and whole: with half of an id, a full disk would have made a stranger of the player at the next start.
        if (known == null || IdOf(known) != world) WholeFile.Write(Path.Combine(path, IdFile), Encoding.UTF8.GetBytes(world));
        Directory.SetLastWriteTimeUtc(path, DateTime.UtcNow);
        return path;
    }

    /// <summary>The address where this world was played in, if it answers from a new one now. Null when there is nothing to ask.</summary>
    public static string? KnownAddress(HostOptions options, GameSettings settings, string? world) =>
        FolderElsewhere(options, settings, world) is { } folder ? AddressIn().Replace(folder.Name, ":$1") : null;

    /// <summary>
    /// The player has said that it is the same server: what was remembered of him there comes along. Whole, or another world could get his
    /// keys at the next start.
    /// </summary>
    public static void TakeAlong(HostOptions options, GameSettings settings, string? world)
    {
        string known = FolderElsewhere(options, settings, world)!.FullName;
        var (root, server) = Place(options.WholeFolder, settings);
        string path = Path.Combine(root, FreeName(server, FoldersOf(root, server))), draft = $"{path}.new";
        if (Directory.Exists(draft)) Directory.Delete(draft, recursive: true);
        foreach (string name in new[] { IdFile, "secrets.json", "preferences.json" })
            if (WholeFile.Read(Path.Combine(known, name)) is { } content) WholeFile.Write(Path.Combine(draft, name), content, isPrivate: true);
        WholeFile.MoveFolder(draft, path);
    }

    private static DirectoryInfo? FolderElsewhere(HostOptions options, GameSettings settings, string? world)
    {
        if (options.DataFolder == options.WholeFolder || world == null) return null;
        var (root, server) = Place(options.WholeFolder, settings);
        if (!Directory.Exists(root) || FoldersOf(root, server).Exists(folder => IdOf(folder) == world)) return null;
        return new DirectoryInfo(root).GetDirectories()
            .Where(folder => !folder.Name.EndsWith(".new", StringComparison.Ordinal) && IdOf(folder) == world)
            .MaxBy(folder => folder.LastWriteTimeUtc);
    }

    [GeneratedRegex(@"-(\d+)(\.\d+)?$")]
    private static partial Regex AddressIn();

    private static (string Root, Uri Server) Place(string wholeFolder, GameSettings settings) =>
        (Path.Combine(wholeFolder, "servers"), ServerConnection.Checked(settings.ApiBaseUrl));

    /// <summary>The last one played on comes first.</summary>
    private static List<DirectoryInfo> FoldersOf(string root, Uri server) => !Directory.Exists(root) ? [] :
    [
        .. new DirectoryInfo(root).GetDirectories().Where(folder => IsOf(server, folder.Name)).OrderByDescending(folder => folder.LastWriteTimeUtc),
    ];

    private static string[] NamesOf(Uri server) =>
        [.. (server.IsLoopback ? ThisMachine : [server.IdnHost.Replace(':', '-')]).Select(host => $"{host}-{server.Port}")];

    private static bool IsOf(Uri server, string folder) => Array.Exists(NamesOf(server),
        name => folder == name || (folder.StartsWith($"{name}.", StringComparison.Ordinal) && int.TryParse(folder[(name.Length + 1)..], out _)));

    private static string FreeName(Uri server, List<DirectoryInfo> taken)
    {
        string name = NamesOf(server)[0];
        for (int number = 1; ; number++)
        {
            string free = number == 1 ? name : $"{name}.{number}";
            if (!taken.Exists(folder => folder.Name == free)) return free;
        }
    }

    /// <summary>Null while nothing is known of its world. Earlier versions left an empty file on a full disk.</summary>
    private static string? IdOf(DirectoryInfo folder) =>
        WholeFile.Read(Path.Combine(folder.FullName, IdFile)) is { Length: > 0 } id ? Encoding.UTF8.GetString(id) : null;
}
