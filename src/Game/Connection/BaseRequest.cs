using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Connection;

public enum RequestType
{
    GetRequest,
    PostRequest,
}

/// <summary>Who the request speaks for.</summary>
public enum RequestAuthType
{
    /// <summary>The logged-in player: the path names the player, the login token is sent along.</summary>
    Jwt,

    /// <summary>Nobody yet: the version check and the logins.</summary>
    Token,

    /// <summary>Somebody who brings a header of his own: a developer.</summary>
    Custom,
}

/// <summary>Everything needed to send a request, and to send it again later.</summary>
public sealed class BaseRequest
{
    /// <summary>Stays the same through all attempts, so that the server does the work once.</summary>
    public string Id { get; } = NewId();

    public required RequestType Type { get; init; }
    public required RequestAuthType AuthType { get; init; }
    public required string ApiPath { get; init; }
    public required int ApiVersion { get; init; }
    public string? BodyJson { get; init; }
    public (string Name, string Value) CustomHeader { get; init; }

    /// <summary>A sequential request that gets lost asks the player to try again; the others go out again by themselves.</summary>
    public required bool IsSequential { get; init; }

    public required Action<ServerReply> Callback { get; init; }

    /// <summary>The manager that waits for the reply. Nobody is told when it is gone.</summary>
    public required Component Owner { get; init; }

    /// <summary>The player it was made for. It is never sent for another one.</summary>
    public required string PlayerId { get; init; }

    /// <summary>The game can go on without it: its manager decides what follows when the server has refused it for the last time.</summary>
    public bool IsDispensable { get; init; }

    /// <summary>Its answer has been lost before.</summary>
    public bool IsRepeated { get; set; }

    /// <summary>A login decides by itself what follows when it is refused.</summary>
    public bool IsLogin => AuthType == RequestAuthType.Token && ApiPath.StartsWith("login/", StringComparison.Ordinal);

    /// <summary>Bodies and replies of these hold credentials, which have no place in a log.</summary>
    public bool IsSecret => IsLogin || AuthType == RequestAuthType.Custom
        || ApiPath is "register-fcm" || ApiPath.StartsWith("shop/purchase", StringComparison.Ordinal);

    public static string NewId() => Guid.NewGuid().ToString("N");
}

/// <summary>A request that its manager keeps, to send it once more: the one that reports a watched video.</summary>
public sealed record PostRequestRecord(string ApiPath, int ApiVersion, string Body, bool IsSequential,
    Action<ServerReply> ResponseCallback);

/// <summary>What the server answered.</summary>
public readonly record struct ServerReply(int StatusCode, string Text)
{
    public bool IsSuccess => StatusCode is >= 200 and <= 299 or 304;

    /// <summary>Somebody on the way answered, such as a hotel's login wall: the request never got there.</summary>
    public bool IsWebPage => Text.AsSpan().TrimStart().StartsWith("<");

    public T Read<T>() => WireJson.ReadAnswer<T>(Text);
}
