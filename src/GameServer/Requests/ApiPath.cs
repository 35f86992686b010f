using System.Globalization;
using System.Web;

namespace Bistro.GameServer;

/// <summary>
/// The parts of a request's path, such as "/api/v5/players/{playerId}/init". Before the login, it has no player: "/api/v1/version-check".
/// "/store/{playerId}/orders" is for the test store.
/// </summary>
internal sealed record ApiPath(int Version, string? PlayerId, string[] Parts, string Query)
{
    public static ApiPath Read(string path)
    {
        string[] halves = path.Split('?', 2);
        string query = halves.Length > 1 ? halves[1] : "";
        string[] parts = halves[0].Split('/').Select(Uri.UnescapeDataString).ToArray();
        if (parts is ["", "store", var account, var call]) return new(Shop.Store.Version, account, ["store", call], query);
        if (parts is not ["", "api", ['v', .. var version], .. var rest]
            || !int.TryParse(version, CultureInfo.InvariantCulture, out int number))
            throw new RefusedException(404);
        return rest is ["players", var playerId, .. var playerPath]
            ? new(number, playerId, playerPath, query)
            : new(number, null, rest, query);
    }

    /// <summary>The value of a key in the query. Empty if the key is missing, and the key itself if it has no value.</summary>
    public string QueryValue(string key) => Query.Split('&').Contains(key) ? key : HttpUtility.ParseQueryString(Query)[key] ?? "";
}
