using System.Net.Http.Headers;
using System.Net.NetworkInformation;
using System.Text;
using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>How a request ended.</summary>
public enum ServerCallEnd
{
    Reply,
    Error,
    Timeout,
    ConnectionTimeout,
}

/// <summary>The way to the game server: its address, our key, and the HTTP clients that all share.</summary>
public sealed class ServerConnection : Asset
{
    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan RequestTimeout = TimeSpan.FromSeconds(30);

    /// <summary>No reply and no picture is nearly as long. A longer one counts as an error, before it fills the memory.</summary>
    private const int LongestReply = 16 << 20;

    public StringVariable FacebookGraphEndpoint = null!, CloudPPEndpoint = null!;

    public GameSettings Settings { get; private set; } = new() { ApiBaseUrl = "" };

    /// <summary>For the game server alone, which gets the player's tokens: follows nobody who points elsewhere.</summary>
    public HttpClient Server { get; private set; } = new();

    /// <summary>For everything else, such as players' photographs.</summary>
    public HttpClient Web { get; private set; } = new();

    public bool IsServerLocal { get; private set; }

    /// <summary>The world that has answered this start. Null if the server doesn't tell.</summary>
    public string? World { get; set; }

    public DateTimeOffset LoggedInAt { get; set; }

    /// <summary>True while requests have a chance: the server is on this machine, or a network is there.</summary>
    public bool IsInternetReachable => IsServerLocal || NetworkInterface.GetIsNetworkAvailable();

    public void Open(GameSettings settings)
    {
        var server = Checked(settings.ApiBaseUrl);
        IsServerLocal = server.IsLoopback;
        string chatUrl = settings.TeamChatUrl == "" ? settings.ApiBaseUrl : settings.TeamChatUrl;
        Checked(chatUrl);
        Settings = settings with { ApiBaseUrl = settings.ApiBaseUrl.TrimEnd('/'), TeamChatUrl = chatUrl };
        FacebookGraphEndpoint.Value = PortraitEndpoint(settings.FacebookGraphEndpoint, "social");
        CloudPPEndpoint.Value = PortraitEndpoint(settings.CloudPPEndpoint, "uploaded");
        ProxyBeyondThisMachine.Use();
        Server = Create(new SocketsHttpHandler { ConnectTimeout = ConnectTimeout, AllowAutoRedirect = false });
        Web = Create(new SocketsHttpHandler { ConnectTimeout = ConnectTimeout });
    }

    public string AddressOf(BaseRequest request, string playerId)
    {
        string player = request.AuthType == RequestAuthType.Jwt ? $"players/{playerId}/" : "";
        return $"{Settings.ApiBaseUrl}/api/v{request.ApiVersion}/{player}{request.ApiPath}";
    }

    public ServerCall Send(BaseRequest request, string playerId, string jwt) => new(SendAsync(Build(request, playerId, jwt)));

    /// <summary>
    /// For what the server answers beside the game's requests. Before a login there is no token. Nothing is sent again or reported.
    /// </summary>
    public ServerCall Send(string path, object? body, string? jwt = null)
    {
        var message = new HttpRequestMessage(body == null ? HttpMethod.Get : HttpMethod.Post, $"{Settings.ApiBaseUrl}/{path}");
        var (header, token) = jwt == null ? ("auth-token", Settings.ClientAuthToken) : ("X-JWT-Token", jwt);
        message.Headers.TryAddWithoutValidation(header, token);
        if (body != null) message.Content = new StringContent(WireJson.Write(body), Encoding.UTF8, "application/json");
        return new(SendAsync(message));
    }

    /// <summary>The player's token goes there, and our key.</summary>
    internal static Uri Checked(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Host == "")
            throw new InvalidSettingException($"{url} is no address of a server, as http://localhost:5000 is");
        if (address.Scheme != Uri.UriSchemeHttps && !address.IsLoopback)
            throw new InvalidSettingException($"{address.Host} isn't encrypted: use https for a server that isn't on this machine");
        return address;
    }

    private string PortraitEndpoint(string setting, string kind) =>
        setting == "" ? $"{Settings.ApiBaseUrl}/content/portraits/{kind}/" : setting;

    private HttpClient Create(HttpMessageHandler handler) => new(Settings.HttpHandler ?? handler)
    {
        Timeout = Timeout.InfiniteTimeSpan,
        MaxResponseContentBufferSize = LongestReply,
    };

    private HttpRequestMessage Build(BaseRequest request, string playerId, string jwt)
    {
        var method = request.Type == RequestType.PostRequest ? HttpMethod.Post : HttpMethod.Get;
        var message = new HttpRequestMessage(method, AddressOf(request, playerId));
        var (header, token) = request.AuthType switch
        {
            RequestAuthType.Jwt => ("X-JWT-Token", jwt),
            RequestAuthType.Token => ("auth-token", Settings.ClientAuthToken),
            _ => request.CustomHeader,
        };
        message.Headers.TryAddWithoutValidation(header, token);
        message.Headers.Add("X-Request-Id", request.Id);
        if (!string.IsNullOrEmpty(request.BodyJson))
            message.Content = new StringContent(request.BodyJson, Encoding.UTF8, new MediaTypeHeaderValue("application/json", "utf-8"));
        return message;
    }

    private async Task<ServerCallResult> SendAsync(HttpRequestMessage message)
    {
        using var timeout = new CancellationTokenSource(RequestTimeout);
        try
        {
            using var response = await Server.SendAsync(message, timeout.Token).ConfigureAwait(false);
            string text = await response.Content.ReadAsStringAsync(timeout.Token).ConfigureAwait(false);
            var reply = new ServerReply((int)response.StatusCode, text);
            return reply is { IsSuccess: true, IsWebPage: true }
                ? new ServerCallResult(ServerCallEnd.Error, default, "A web page came in place of the reply")
                : new ServerCallResult(ServerCallEnd.Reply, reply);
        }
        catch (OperationCanceledException exception)
        {
            var end = timeout.IsCancellationRequested ? ServerCallEnd.Timeout : ServerCallEnd.ConnectionTimeout;
            return new ServerCallResult(end, default, exception.Message);
        }
        catch (Exception exception)
        {
            // Whatever it was, the request is without an answer, and its sender must not wait for ever.
            return new ServerCallResult(ServerCallEnd.Error, default, exception.Message);
        }
    }
}

public readonly record struct ServerCallResult(ServerCallEnd End, ServerReply Reply, string Error = "")
{
    /// <summary>Null without an answer, and for one that refuses or makes no sense.</summary>
    public T? ReadOrNull<T>() where T : class
    {
        try { return End == ServerCallEnd.Reply && Reply.IsSuccess ? Reply.Read<T>() : null; }
        catch (JsonException) { return null; }
    }
}

/// <summary>A request on its way.</summary>
public sealed class ServerCall(Task<ServerCallResult> task)
{
    public ServerCallResult Result => task.Result;
    public Wait WaitForEnd() => Wait.Until(() => task.IsCompleted);
}
