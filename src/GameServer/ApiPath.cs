using System.Globalization;

namespace Bistro.GameServer;

/// "/api/v5/players/{playerId}/init", or "/api/v1/version-check" before the login, taken apart.
internal sealed record ApiPath(int Version, string? PlayerId, string[] Parts)
{
    public static ApiPath Read(string path)
    {
        string[] parts = path.Split('?')[0].Split('/').Select(Uri.UnescapeDataString).ToArray();
        if (parts is not ["", "api", ['v', .. var version], .. var rest]
            || !int.TryParse(version, CultureInfo.InvariantCulture, out int number))
            throw new RefusedException(404);
        return rest is ["players", var playerId, .. var playerPath] ? new(number, playerId, playerPath) : new(number, null, rest);
    }
}
