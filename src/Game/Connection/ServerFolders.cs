using System.Text.Json;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>
/// What the game remembers of the player on servers other than its own has a folder for each of them, named by the server's address.
/// </summary>
public static class ServerFolders
{
    private const string IdFile = "server";
    private static readonly TimeSpan LongestQuestion = TimeSpan.FromSeconds(3);

    /// <summary>What leads to this machine, however it is written, as it stands in the names of folders.</summary>
    private static readonly string[] ThisMachine = ["localhost", "127.0.0.1", "--1"];

    /// <summary>The folder of the server that the settings name, which is asked for its id.</summary>
    public static string Find(string root, GameSettings settings)
    {
        var server = ServerConnection.Checked(settings.ApiBaseUrl);
        return Find(root, server, AskForWorld(server, settings));
    }

    /// <summary>
    /// The folder of the server at that address. Several can have been reached there, as through a tunnel: then the id tells them apart.
    /// It never leads to another address's folder. A server that doesn't tell its id is taken for the one that was played on last.
    /// </summary>
    public static string Find(string root, Uri server, string? id)
    {
        var folders = Directory.Exists(root)
            ? new DirectoryInfo(root).GetDirectories().Where(folder => IsOf(server, folder.Name))
                .OrderByDescending(folder => folder.LastWriteTimeUtc).ToList()
            : [];
        var found = id == null ? folders.FirstOrDefault() : folders.Find(folder => IdOf(folder) == id) ?? folders.Find(HasNoId);
        string path = found?.FullName ?? Path.Combine(root, FreeName(server, folders));
        if (id == null || (found != null && !HasNoId(found))) return path;
        Directory.CreateDirectory(path);
        File.WriteAllText(Path.Combine(path, IdFile), id);
        return path;
    }

    /// <summary>Null if the server can't be reached or doesn't know the question.</summary>
    private static string? AskForWorld(Uri server, GameSettings settings)
    {
        try
        {
            var way = settings.HttpHandler ?? ServerConnection.WayTo(server);
            using var http = new HttpClient(way, disposeHandler: way != settings.HttpHandler) { Timeout = LongestQuestion };
            using var request = new HttpRequestMessage(HttpMethod.Get, $"{settings.ApiBaseUrl.TrimEnd('/')}/api/v1/{WorldDto.Path}");
            request.Headers.Add("auth-token", settings.ClientAuthToken);
            using var reply = http.Send(request);
            if (!reply.IsSuccessStatusCode) return null;
            using var reader = new StreamReader(reply.Content.ReadAsStream());
            return WireJson.Read<WorldDto>(reader.ReadToEnd()).Id;
        }
        catch (Exception problem) when (problem is HttpRequestException or OperationCanceledException or IOException or JsonException)
        {
            return null;
        }
    }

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

    private static string? IdOf(DirectoryInfo folder) =>
        Path.Combine(folder.FullName, IdFile) is var file && File.Exists(file) ? File.ReadAllText(file) : null;

    private static bool HasNoId(DirectoryInfo folder) => IdOf(folder) == null;
}
