using System.Text.Json;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// A request as it comes from the game, over the network or straight from a test.
/// The path is still percent-encoded and may carry a query.
/// </summary>
public sealed record ApiRequest(string Method, string Path, string Body = "")
{
    public const int LongestBody = 64 * 1024, LongestPath = 2 * 1024;

    /// <summary>It is saved with the reply, as the path is.</summary>
    public const int LongestId = 100;

    /// <summary>Header "auth-token": the game itself, before a player is logged in.</summary>
    public string? AuthToken { get; init; }

    /// <summary>Header "X-JWT-Token": the player.</summary>
    public string? PlayerToken { get; init; }

    /// <summary>Header "X-Request-Id": the same for every repeat of one request.</summary>
    public string? RequestId { get; init; }

    public TBody Read<TBody>()
    {
        try
        {
            return WireJson.Read<TBody>(Body);
        }
        catch (JsonException)
        {
            throw new RefusedException(400);
        }
    }
}

/// <summary>What goes back. Delay and cut come from a fault only.</summary>
public sealed record ApiReply(int Status, string Body)
{
    public double DelaySeconds { get; init; }

    /// <summary>The reply breaks off on its way: the work is done, but the game never learns of it.</summary>
    public bool IsCut { get; init; }
}

/// <summary>
/// Ends a request with a status other than 200. For what no honest client sends;
/// a refusal that belongs to the game (too few coins) is a reply with "isSuccess" false.
/// </summary>
public sealed class RefusedException(int status) : Exception($"Refused with status {status}.")
{
    public int Status => status;
}
