using System.Buffers;
using System.Net;
using System.Net.Http.Headers;
using System.Net.NetworkInformation;
using System.Net.Security;
using System.Security.Authentication;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>The connection to the game server: its address, the game's key, and the HTTP clients that all classes share.</summary>
public sealed class ServerConnection : Asset
{
    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(10);

    /// <summary>How long a request may go without a single byte before it fails. Connecting has a shorter time-out of its own.</summary>
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(11);

    /// <summary>How long a request to a server inside this program may go without a single byte. A busy disk may make it slow.</summary>
    private static readonly TimeSpan LongestSilenceWithin = TimeSpan.FromSeconds(30);

    /// <summary>How long an unused connection is kept. The server keeps it for the same time.</summary>
    private static readonly TimeSpan LongestPause = TimeSpan.FromMinutes(2);

    /// <summary>The largest reply in bytes. A longer one counts as an error, before it fills the memory.</summary>
    private const int LongestReply = 16 << 20;

    private const int SmallestPart = 8 << 10;

    public StringVariable FacebookGraphEndpoint = null!, CloudPPEndpoint = null!;

    public GameSettings Settings { get; private set; } = new() { ApiBaseUrl = "" };

    /// <summary>The HTTP client for the game server, which gets the player's tokens. It follows no redirects.</summary>
    public HttpClient Server { get; private set; } = new();

    /// <summary>The HTTP client for everything else, such as players' photographs.</summary>
    public HttpClient Web { get; private set; } = new();

    public bool IsServerLocal { get; private set; }

    /// <summary>The id of the server's world, which tells apart servers that use the same address. Null if it isn't known.</summary>
    public string? World { get; set; }

    /// <summary>Whether the server is one of this game's own, here or at a friend's. Such a server also replaces the store.</summary>
    public bool IsServerOurs => IsServerLocal || World != null;

    /// <summary>Whether the game's server has answered since the start. Until then, its address may be wrong.</summary>
    public bool HasAnswered { get; set; }

    public DateTimeOffset LoggedInAt { get; set; }

    /// <summary>Whether a request can succeed: the server is on this machine, or there is a network.</summary>
    public bool IsInternetReachable => IsServerLocal || NetworkInterface.GetIsNetworkAvailable();

    public void Open(GameSettings settings)
    {
        var server = Checked(settings.ApiBaseUrl);
        IsServerLocal = server.IsLoopback;
        HasAnswered = settings.IsServerWithin;
        string chatUrl = settings.TeamChatUrl == "" ? settings.ApiBaseUrl : settings.TeamChatUrl;
        Checked(chatUrl);
        Settings = settings with { ApiBaseUrl = settings.ApiBaseUrl.TrimEnd('/'), TeamChatUrl = chatUrl };
        FacebookGraphEndpoint.Value = PortraitEndpoint(settings.FacebookGraphEndpoint, "social");
        CloudPPEndpoint.Value = PortraitEndpoint(settings.CloudPPEndpoint, "uploaded");
        ProxyBeyondThisMachine.Use();
        Server = Create(NewServerHandler());
        Web = Create(NewWebHandler());
    }

    /// <summary>Creates the handler for the HTTP client of a game server. It follows no redirects.</summary>
    public static HttpMessageHandler NewServerHandler() => new SocketsHttpHandler
    {
        ConnectTimeout = ConnectTimeout, ConnectCallback = OpenLines.Connect, AllowAutoRedirect = false,
        PooledConnectionIdleTimeout = LongestPause, AutomaticDecompression = DecompressionMethods.All,
        // A password may contain any letters.
        RequestHeaderEncodingSelector = static (_, _) => Encoding.UTF8,
        SslOptions = { RemoteCertificateValidationCallback = Trust },
    };

    public static HttpMessageHandler NewWebHandler() => new SocketsHttpHandler
    {
        ConnectTimeout = ConnectTimeout, ConnectCallback = OpenLines.Connect,
    };

    public string AddressOf(BaseRequest request, string playerId)
    {
        string player = request.AuthType == RequestAuthType.Jwt ? $"players/{playerId}/" : "";
        return $"{Settings.ApiBaseUrl}/api/v{request.ApiVersion}/{player}{request.ApiPath}";
    }

    public ServerCall Send(BaseRequest request, string playerId, string jwt) =>
        new(() => SendAsync(Build(request, playerId, jwt)), request.IsSequential);

    /// <summary>
    /// Sends something beside the game's usual requests. It is neither kept for later nor reported. Before the login, "jwt" is null.
    /// </summary>
    public ServerCall Send(string path, object? body, string? jwt = null)
    {
        string id = BaseRequest.NewId();
        return new(() => SendAsync(Build(path, body, jwt, id)));
    }

    /// <summary>
    /// Reads what the server answers. A slow answer is fine as long as it continues. More than "longest" bytes are an error, before they
    /// fill the memory.
    /// </summary>
    internal async Task<(HttpStatusCode Status, ReadOnlyMemory<byte> Content)> Fetch(
        HttpRequestMessage message, long longest, Action<int>? received = null)
    {
        var patience = Settings.IsServerWithin ? LongestSilenceWithin : LongestSilence;
        using var silence = new CancellationTokenSource(patience);
        OpenLines.EndDead();
        try
        {
            using var response =
                await Server.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, silence.Token).ConfigureAwait(false);
            using var stream = await response.Content.ReadAsStreamAsync(silence.Token).ConfigureAwait(false);
            var content = new ArrayBufferWriter<byte>();
            while (await stream.ReadAsync(content.GetMemory(SmallestPart), silence.Token).ConfigureAwait(false) is > 0 and var length)
            {
                content.Advance(length);
                if (content.WrittenCount > longest) throw new InvalidDataException($"{message.RequestUri} is longer than it should be");
                received?.Invoke(length);
                silence.CancelAfter(patience);
            }
            return (response.StatusCode, content.WrittenMemory);
        }
        catch (OperationCanceledException) when (silence.IsCancellationRequested)
        {
            throw new TimeoutException("The line is dead");
        }
    }

    /// <summary>Checks a server's address. Throws unless it is encrypted or on this machine, as the player's token is sent there.</summary>
    internal static Uri Checked(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Host == "")
            throw new InvalidAddressException(url, $"{url} is no address of a server, as http://localhost:4820 is");
        if (address.Scheme != Uri.UriSchemeHttps && !address.IsLoopback)
            throw new InvalidAddressException(url, $"{address.Host} isn't encrypted: use https for a server that isn't on this machine");
        return address;
    }

    /// <summary>Accepts a valid certificate, and throws for a bad one: else it would look like a server that doesn't encrypt.</summary>
    private static bool Trust(object sender, X509Certificate? certificate, X509Chain? chain, SslPolicyErrors errors) =>
        errors == SslPolicyErrors.None ? true : throw new UntrustedCertificateException(errors, chain);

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

    private HttpRequestMessage Build(string path, object? body, string? jwt, string id)
    {
        var message = new HttpRequestMessage(body == null ? HttpMethod.Get : HttpMethod.Post, $"{Settings.ApiBaseUrl}/{path}");
        var (header, token) = jwt == null ? ("auth-token", Settings.ClientAuthToken) : ("X-JWT-Token", jwt);
        message.Headers.TryAddWithoutValidation(header, token);
        message.Headers.Add("X-Request-Id", id);
        if (body != null) message.Content = new StringContent(WireJson.Write(body), Encoding.UTF8, "application/json");
        return message;
    }

    private async Task<ServerCallResult> SendAsync(HttpRequestMessage message)
    {
        try
        {
            var (status, content) = await Fetch(message, LongestReply).ConfigureAwait(false);
            var reply = new ServerReply((int)status, Encoding.UTF8.GetString(content.Span));
            // Before the server's first answer, a web page rather comes from another program at this address.
            return HasAnswered && reply is { IsSuccess: true, IsWebPage: true }
                ? new ServerCallResult(ServerCallEnd.Error, default, "A web page came in place of the reply")
                : new ServerCallResult(ServerCallEnd.Reply, reply);
        }
        catch (TimeoutException exception)
        {
            return new ServerCallResult(ServerCallEnd.Timeout, default, exception.Message);
        }
        catch (OperationCanceledException exception)
        {
            return new ServerCallResult(ServerCallEnd.ConnectionTimeout, default, exception.Message);
        }
        catch (HttpRequestException exception) when (exception.GetBaseException() is UntrustedCertificateException distrust)
        {
            return new ServerCallResult(ServerCallEnd.Distrust, default, distrust.Message);
        }
        catch (HttpRequestException exception) when (exception.StatusCode == HttpStatusCode.ProxyAuthenticationRequired)
        {
            return new ServerCallResult(ServerCallEnd.ProxyRefusal, default, exception.Message);
        }
        catch (Exception exception)
        {
            // Whatever has happened, there is no answer, and the sender must not wait for ever.
            return new ServerCallResult(ServerCallEnd.Error, default, exception.Message);
        }
    }
}

/// <summary>Says what is wrong with a server's certificate.</summary>
public sealed class UntrustedCertificateException(SslPolicyErrors errors, X509Chain? chain)
    : AuthenticationException($"{errors}: {string.Join(", ", (chain?.ChainStatus ?? []).Select(static status => status.Status))}");
