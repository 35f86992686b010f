using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Bistro.Game;
using Bistro.Game.Connection;

namespace Bistro.Tests.Connection;

/// <summary>Tests the connection to the server. Runs alone, because it changes the usual proxy of the whole program.</summary>
[Collection("Alone")]
public sealed class ServerConnectionTests
{
    [Fact]
    public void TheTokensReachNobodyButTheGameServer()
    {
        using var stranger = new Listener("200 OK", "");
        using var server = new Listener("302 Found", $"Location: {stranger.Address}\r\n");
        var usualProxy = HttpClient.DefaultProxy;
        HttpClient.DefaultProxy = new WebProxy(stranger.Address);
        try
        {
            Assert.Equal(302, Ask(server.Address).Reply.StatusCode);
        }
        finally
        {
            HttpClient.DefaultProxy = usualProxy;
        }
        Assert.StartsWith("GET /api/v2/players/ana/state", server.Heard);
        Assert.Contains("X-JWT-Token: Schlüssel", server.Heard);
        Assert.Equal("", stranger.Heard);
    }

    [Theory]
    [InlineData("Content-Encoding: gzip\r\nContent-Length: 2\r\n\r\n{}")]
    [InlineData("Content-Length: 2000000000\r\n")]
    public void AReplyThatCannotBeReadIsALostOne(string headers)
    {
        using var server = new Listener("200 OK", headers);
        Assert.Equal(ServerCallEnd.Error, Ask(server.Address).End);
    }

    [Theory, InlineData(true, ServerCallEnd.Distrust), InlineData(false, ServerCallEnd.Error)]
    public void OnlyACertificateIsEverDistrusted(bool isEncrypted, ServerCallEnd expected)
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=stranger", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        using var draft = request.CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.MaxValue);
        using var certificate = X509CertificateLoader.LoadPkcs12(draft.Export(X509ContentType.Pkcs12), null);
        using var server = new Listener("200 OK", "", isEncrypted ? certificate : null);
        Assert.Equal(expected, Ask(server.Address.Replace("http:", "https:")).End);
    }

    [Fact]
    public async Task AnAddressThatNeverAnswersKeepsNobodyFromTheNext()
    {
        using var server = new Listener("200 OK", "");
        var address = new Uri(server.Address);
        using var line = await OpenLines.Connect([IPAddress.Parse("198.51.100.1"), IPAddress.Parse(address.Host)], address.Port, default);
        Assert.True(line.Connected);

        var timeout = new CancellationToken(canceled: true);
        var end = await Assert.ThrowsAnyAsync<OperationCanceledException>(() => OpenLines.Connect([IPAddress.Loopback], address.Port, timeout));
        Assert.Equal(timeout, end.CancellationToken);
    }

    private static ServerCallResult Ask(string address)
    {
        using var game = new TestGame();
        var connection = game.Asset<ServerConnection>();
        connection.Open(new GameSettings { ApiBaseUrl = address });
        var request = new BaseRequest
        {
            Type = RequestType.GetRequest, AuthType = RequestAuthType.Jwt, ApiPath = "state", ApiVersion = 2, IsSequential = true,
            Callback = static _ => { }, Owner = new WebStateManager(), PlayerId = "ana",
        };
        return connection.Send(request, "ana", "Schlüssel").Result;
    }

    /// <summary>A small web server that gives everybody the same answer, and remembers what it was sent.</summary>
    private sealed class Listener : IDisposable
    {
        private readonly TcpListener listener = new(IPAddress.Loopback, 0);

        public Listener(string status, string headers, X509Certificate2? certificate = null)
        {
            listener.Start();
            _ = Answer($"HTTP/1.1 {status}\r\n{headers}\r\n", certificate);
        }

        public string Address => $"http://{listener.LocalEndpoint}/";
        public string Heard { get; private set; } = "";

        public void Dispose() => listener.Dispose();

        private async Task Answer(string reply, X509Certificate2? certificate)
        {
            using var caller = await listener.AcceptTcpClientAsync();
            if (certificate != null) await new SslStream(caller.GetStream()).AuthenticateAsServerAsync(certificate);
            byte[] request = new byte[4096];
            Heard = Encoding.UTF8.GetString(request, 0, await caller.GetStream().ReadAsync(request));
            await caller.GetStream().WriteAsync(Encoding.ASCII.GetBytes(reply));
        }
    }
}
