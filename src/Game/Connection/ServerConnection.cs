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

/// <summary>The way to the game server: its address, our key, and the HTTP clients that all share.</summary>
public sealed class ServerConnection : Asset
{
    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(10);

    /// <summary>Without a single byte. Longer than connecting may take, which ends in another way.</summary>
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(11);

    /// <summary>Between the parts of this program no line can be dead, but a disk may be busy.</summary>
    private static readonly TimeSpan LongestSilenceWithin = TimeSpan.FromSeconds(30);

    /// <summary>As long as the server keeps its end. The first tap after a pause then needn't connect anew.</summary>
    private static readonly TimeSpan LongestPause = TimeSpan.FromMinutes(2);

    /// <summary>No reply and no picture is nearly as long. A longer one counts as an error, before it fills the memory.</summary>
    private const int LongestReply = 16 << 20;

    private const int SmallestPart = 8 << 10;

    public StringVariable FacebookGraphEndpoint = null!, CloudPPEndpoint = null!;

    public GameSettings Settings { get; private set; } = new() { ApiBaseUrl = "" };

    /// <summary>For the game server alone, which gets the player's tokens: follows nobody who points elsewhere.</summary>
    public HttpClient Server { get; private set; } = new();

    /// <summary>For everything else, such as players' photographs.</summary>
    public HttpClient Web { get; private set; } = new();

    public bool IsServerLocal { get; private set; }

    /// <summary>The world that has answered this start. Null if the server doesn't tell.</summary>
    public string? World { get; set; }

    /// <summary>It knows what the stand-ins ask for, wherever it is: a friend's may lie behind a web server.</summary>
    public bool IsServerOurs => IsServerLocal || World != null;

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
        Server = Create(NewServerHandler());
        Web = Create(NewWebHandler());
    }

    /// <summary>Follows nobody who points elsewhere.</summary>
    public static HttpMessageHandler NewServerHandler() => new SocketsHttpHandler
    {
        ConnectTimeout = ConnectTimeout, ConnectCallback = OpenLines.Connect, AllowAutoRedirect = false,
        PooledConnectionIdleTimeout = LongestPause, AutomaticDecompression = DecompressionMethods.All,
        // A password may hold any letter.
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
    /// For what the server answers beside the game's requests. Before a login there is no token. Nothing is kept for later or reported.
    /// </summary>
    public ServerCall Send(string path, object? body, string? jwt = null)
    {
        string id = BaseRequest.NewId();
        return new(() => SendAsync(Build(path, body, jwt, id)));
    }

    /// <summary>
    /// What the server answers, however slowly it comes, as long as it keeps coming. More than the longest is an error, before it fills
    /// the memory.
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

    /// <summary>The player's token goes there, and our key.</summary>
    internal static Uri Checked(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Host == "")
            throw new InvalidSettingException($"{url} is no address of a server, as http://localhost:5000 is");
        if (address.Scheme != Uri.UriSchemeHttps && !address.IsLoopback)
            throw new InvalidSettingException($"{address.Host} isn't encrypted: use https for a server that isn't on this machine");
        return address;
    }

    /// <summary>Without an exception of its own, a bad certificate would look like a server that doesn't encrypt at all.</summary>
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
            return reply is { IsSuccess: true, IsWebPage: true }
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
            // Whatever it was, the request is without an answer, and its sender must not wait for ever.
            return new ServerCallResult(ServerCallEnd.Error, default, exception.Message);
        }
    }
}

/// <summary>Says what is wrong with a server's certificate.</summary>
public sealed class UntrustedCertificateException(SslPolicyErrors errors, X509Chain? chain)
    : AuthenticationException($"{errors}: {string.Join(", ", (chain?.ChainStatus ?? []).Select(static status => status.Status))}");
