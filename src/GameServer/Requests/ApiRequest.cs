using System.Text.Json;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// A request of the game, which comes over the network or directly from a test. In its path, special characters are still encoded.
/// </summary>
public sealed record ApiRequest(string Method, string Path, string Body = "")
{
    public const int LongestBody = 64 * 1024, LongestPath = 2 * 1024;

    /// <summary>The longest id of a request. It is limited because it is saved with the reply.</summary>
    public const int LongestId = 100;

    /// <summary>The "auth-token" header, which proves that the request comes from a game client. Used before the login.</summary>
    public string? AuthToken { get; init; }

    /// <summary>The "X-JWT-Token" header, which proves who the player is.</summary>
    public string? PlayerToken { get; init; }

    /// <summary>The "X-Request-Id" header. It is the same for every repetition of a request.</summary>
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

/// <summary>The answer to a request. Only tests set a delay or cut the reply off.</summary>
public sealed record ApiReply(int Status, string Body)
{
    public double DelaySeconds { get; init; }

    /// <summary>Whether the reply breaks off before the game has read it. The server has still carried out the request.</summary>
    public bool IsCut { get; init; }
}

/// <summary>
/// Refuses a request with a status other than 200, for things that no honest client sends. For a normal refusal, such as too few coins,
/// send a reply with "isSuccess" false.
/// </summary>
public sealed class RefusedException(int status) : Exception($"Refused with status {status}.")
{
    public int Status => status;
}
