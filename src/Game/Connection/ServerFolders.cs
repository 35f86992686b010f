using System.Text;
using System.Text.RegularExpressions;
using Bistro.Engine;

namespace Bistro.Game.Connection;

/// <summary>
/// Finds the folder in which the game keeps what it remembers of the player on another server. Each world has a folder of its own, named
/// after the server's address. Several worlds may use the same address one after the other; their ids tell them apart. If a known world
/// answers at a new address, the player is asked whether it is the same server.
/// </summary>
public static partial class ServerFolders
{
    private const string IdFile = "server";

    /// <summary>The names of this machine, as they appear in the names of folders.</summary>
    private static readonly string[] ThisMachine = ["localhost", "127.0.0.1", "--1"];

    /// <summary>The folder of the world (a server's saved game) that was played last at this address. Another may be there now.</summary>
    public static string Latest(string wholeFolder, GameSettings settings)
    {
        var (root, server) = Place(wholeFolder, settings);
        return FoldersOf(root, server).FirstOrDefault()?.FullName ?? Path.Combine(root, FreeName(server, []));
    }

    /// <summary>The oldest folder for this address. It stays the same, whichever world is played.</summary>
    public static string Oldest(string wholeFolder, GameSettings settings)
    {
        var (root, server) = Place(wholeFolder, settings);
        return FoldersOf(root, server).MinBy(folder => folder.Name, StringComparer.Ordinal)!.FullName;
    }

    /// <summary>
    /// The folder of the world that answers now, which is created if needed. If the server doesn't tell its id, the last folder is used.
    /// The server inside this program always has the same folder.
    /// </summary>
    public static string Enter(HostOptions options, GameSettings settings, string? world)
    {
        if (options.DataFolder == options.WholeFolder || world == null) return options.DataFolder;
        var (root, server) = Place(options.WholeFolder, settings);
        var folders = FoldersOf(root, server);
        var known = folders.Find(folder => IdOf(folder) == world) ?? folders.Find(folder => IdOf(folder) == null);
        string path = known?.FullName ?? Path.Combine(root, FreeName(server, folders));
        Directory.CreateDirectory(path);
        // The id is written in one step. A half-written id would make the player a stranger at the next start.
        if (known == null || IdOf(known) != world) WholeFile.Write(Path.Combine(path, IdFile), Encoding.UTF8.GetBytes(world));
        Directory.SetLastWriteTimeUtc(path, DateTime.UtcNow);
        return path;
    }

    /// <summary>The address at which this world (a server's saved game) was played before, if it now has a new one. Or null.</summary>
    public static string? KnownAddress(HostOptions options, GameSettings settings, string? world) =>
        FolderElsewhere(options, settings, world) is { } folder ? AddressIn().Replace(folder.Name, ":$1") : null;

    /// <summary>
    /// Copies what was remembered of the player at the old address, after he has said that it is the same server. If that fails half-way,
    /// nothing is copied, so that no other world gets his keys.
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

    /// <summary>The folders for this address. The one that was played last comes first.</summary>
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

    /// <summary>The id of the folder's world. Null if it isn't known, or if a full disk has left an empty file.</summary>
    private static string? IdOf(DirectoryInfo folder) =>
        WholeFile.Read(Path.Combine(folder.FullName, IdFile)) is { Length: > 0 } id ? Encoding.UTF8.GetString(id) : null;
}
