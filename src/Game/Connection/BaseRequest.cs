using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Connection;

public enum RequestType
{
    GetRequest,
    PostRequest,
}

/// <summary>For whom a request is sent, and how the server knows that.</summary>
public enum RequestAuthType
{
    /// <summary>The request is for the player who is logged in. The path contains his id, and his login token is sent along.</summary>
    Jwt,

    /// <summary>The request is for nobody yet: the version check and the logins.</summary>
    Token,

    /// <summary>The request is for a developer, who sends a header of his own.</summary>
    Custom,
}

/// <summary>Everything that is needed to send a request, and to send it again later.</summary>
public sealed class BaseRequest
{
    /// <summary>The id of the request. It stays the same when the request is repeated, so that the server works only once.</summary>
    public string Id { get; } = NewId();

    public required RequestType Type { get; init; }
    public required RequestAuthType AuthType { get; init; }
    public required string ApiPath { get; init; }
    public required int ApiVersion { get; init; }
    public string? BodyJson { get; init; }
    public (string Name, string Value) CustomHeader { get; init; }

    /// <summary>Whether the player is asked to try again if the request gets lost. Other requests are repeated automatically.</summary>
    public required bool IsSequential { get; init; }

    public required Action<ServerReply> Callback { get; init; }

    /// <summary>The component that has sent the request. If it is destroyed, the reply is dropped.</summary>
    public required Component Owner { get; init; }

    /// <summary>The player for whom the request was made. It is never sent for another one.</summary>
    public required string PlayerId { get; init; }

    /// <summary>Whether the game can continue without a reply. If the server keeps refusing, the callback is called anyway.</summary>
    public bool IsDispensable { get; init; }

    /// <summary>Whether the request has been sent before and got no answer.</summary>
    public bool IsRepeated { get; set; }

    /// <summary>Whether the request is a login. A login decides itself what happens when it is refused.</summary>
    public bool IsLogin => AuthType == RequestAuthType.Token && ApiPath.StartsWith("login/", StringComparison.Ordinal);

    /// <summary>Whether the request and its reply contain secrets, which mustn't be written into a log.</summary>
    public bool IsSecret => IsLogin || AuthType == RequestAuthType.Custom
        || ApiPath is "register-fcm" || ApiPath.StartsWith("shop/purchase", StringComparison.Ordinal);

    public static string NewId() => Guid.NewGuid().ToString("N");
}

/// <summary>A request that its manager keeps to send it once more, such as the one that reports a watched advertisement.</summary>
public sealed record PostRequestRecord(string ApiPath, int ApiVersion, string Body, bool IsSequential,
    Action<ServerReply> ResponseCallback);

/// <summary>The answer of the server.</summary>
public readonly record struct ServerReply(int StatusCode, string Text)
{
    public bool IsSuccess => StatusCode is >= 200 and <= 299 or 304;

    /// <summary>Whether the answer is a web page, such as a hotel's login page. The request hasn't reached the server then.</summary>
    public bool IsWebPage => Text.AsSpan().TrimStart().StartsWith("<");

    public T Read<T>() => WireJson.ReadAnswer<T>(Text);
}
