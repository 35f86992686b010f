using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Bistro.Game.Social;
using Bistro.GameServer;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Social;

/// <summary>Tests the team's chat over a real network connection within this machine.</summary>
public sealed class TeamSocketTests : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    private readonly SteppedClock clock = new();
    private readonly LocalGameServer server;
    private readonly TeamMate ann, bob;
    private bool isStopped;

    public TeamSocketTests()
    {
        server = LocalGameServer.Start(
            new() { ClientAuthToken = ServerPlayer.AuthToken, Seed = 1, Clock = clock, Scenario = new() { Level = 4, HasTeams = true } });
        (ann, bob) = (new(server.Api, "ann"), new(server.Api, "bob"));
    }

    public void Dispose()
    {
        if (!isStopped) server.Dispose();
    }

    [Fact]
    public void TwoMembersHearEachOtherUntilOneIsKickedAndTheServerStops()
    {
        bob.Try($"team/{ann.Found()}/join");
        using Ear first = new(server, ann.Login.Token!), second = new(server, bob.Login.Token!), stranger = new(server, "no token");
        Assert.Equal(["connected", "connected", "refused"], [first.Next(), second.Next(), stranger.Next()]);

        string text = "\"Ünï\" 🍕 <b>" + new string('x', 380);
        bob.Try("team/chat/message", new RequestChatMessage(text));
        Assert.All([first, second], ear => Assert.Equal(text, ear.NextMessage().MessageText));

        ann.Try($"team/kick/{bob.Id}");
        Assert.All([first, second], ear => Assert.Equal(TeamChatMessageType.Leave, ear.NextMessage().MessageType));
        Assert.Equal("disconnected", second.Next());

        isStopped = true;
        server.Dispose();
        Assert.Equal("disconnected", first.Next());
    }

    [Fact]
    public void AConnectionToNoServerFails()
    {
        string address = server.BaseUrl;
        isStopped = true;
        server.Dispose();
        using var ear = new Ear(new Uri(address), "token");
        Assert.Equal("failed", ear.Next());
    }

    [Fact]
    public async Task APlainClientGetsTheHandshakeAndWhatTheClockBringsWithoutAsking()
    {
        ann.Try("team/club1/join");
        using var timeout = new CancellationTokenSource(Patience);
        using var socket = new ClientWebSocket();
        socket.Options.SetRequestHeader("x-jwt-token", ann.Login.Token);
        await socket.ConnectAsync(new($"{server.BaseUrl.Replace("http", "ws")}/socket.io/?EIO=4&transport=websocket"), timeout.Token);

        Assert.Matches("""^0\{"sid":"\w+","upgrades":\[\],"pingInterval":25000,"pingTimeout":20000""", await Receive());
        await socket.SendAsync("40"u8.ToArray(), WebSocketMessageType.Text, true, timeout.Token);
        Assert.StartsWith("""40{"sid":""", await Receive());
        clock.Now += TimeSpan.FromSeconds(11);
        Assert.StartsWith("""42["newMessage",{"messageId":"club1-""", await Receive());

        async Task<string> Receive()
        {
            byte[] buffer = new byte[4096];
            return Encoding.UTF8.GetString(buffer, 0, (await socket.ReceiveAsync(buffer, timeout.Token)).Count);
        }
    }

    /// <summary>
    /// A stranger is refused by the chat. The server must then close the connection, because he could ask again and again, and the friends
    /// have to wait whenever the server looks him up.
    /// </summary>
    [Fact]
    public async Task AStrangerAsksOnlyOnce()
    {
        using var timeout = new CancellationTokenSource(Patience);
        using var socket = new ClientWebSocket();
        await socket.ConnectAsync(new($"{server.BaseUrl.Replace("http", "ws")}/socket.io/?EIO=4&transport=websocket"), timeout.Token);
        await socket.SendAsync("40"u8.ToArray(), WebSocketMessageType.Text, true, timeout.Token);
        // Skips handshake and refusal.
        for (int packet = 0; packet < 2; packet++) await socket.ReceiveAsync(new byte[4096], timeout.Token);
        Assert.Equal(WebSocketMessageType.Close, (await socket.ReceiveAsync(new byte[4096], timeout.Token)).MessageType);
    }

    [Fact]
    public async Task AClientThatPollsHearsTheChatUntilItIsKicked()
    {
        bob.Try($"team/{ann.Found()}/join");
        using var http = new HttpClient { BaseAddress = new(server.BaseUrl), Timeout = Patience };
        http.DefaultRequestHeaders.Add("x-jwt-token", bob.Login.Token);
        const string Door = "/socket.io/?EIO=4&transport=polling";
        using var stranger = new HttpClient();
        Assert.Equal(HttpStatusCode.Forbidden, (await stranger.GetAsync(server.BaseUrl + Door)).StatusCode);
        string line = $"{Door}&sid={JsonNode.Parse((await http.GetStringAsync(Door))[1..])!["sid"]}";
        Assert.Equal(HttpStatusCode.BadRequest, (await http.GetAsync($"{Door}&sid=guessed")).StatusCode);

        await http.PostAsync(line, new StringContent("40"));
        Assert.StartsWith("""40{"sid":""", await http.GetStringAsync(line));
        var waiting = http.GetStringAsync(line);
        ann.Try("team/chat/message", new RequestChatMessage("Ünï"));
        Assert.Equal("Ünï", (string?)JsonNode.Parse((await waiting)[2..])![1]!["messageText"]);

        ann.Try($"team/kick/{bob.Id}");
        List<string> rest = [];
        while (!rest.Contains("1")) rest.AddRange((await http.GetStringAsync(line)).Split('\u001e'));
        Assert.Equal(["41", "1"], rest[^2..]);
    }

    /// <summary>
    /// The chat may run on another server, which lives under a path, numbers its events and sends some that aren't for the game. The game
    /// must hear its messages until its pings stay away or a message has no end.
    /// </summary>
    [Theory]
    [InlineData("""0{"pingInterval":200,"pingTimeout":100}""", 0)]
    [InlineData("""42["newMessage",3]""", 2_000_000)]
    public async Task AnotherServerIsHeardUntilItsPingsStayAwayOrAPacketHasNoEnd(string last, int more)
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var ear = new Ear(new Uri($"http://{listener.LocalEndpoint}/bistro/"), "token");
        using var socket = await Accept(listener);
        string[] packets =
        [
            """0{"pingInterval":25000,"pingTimeout":20000}""", """40{"sid":"a"}""", """427["newMessage",1]""", """451-["picture"]""",
            """42["newMessage",2]""", last + new string(' ', more),
        ];
        foreach (string packet in packets) await socket.SendAsync(Encoding.UTF8.GetBytes(packet), WebSocketMessageType.Text, true, default);
        Assert.Equal(["connected", "1", "2", "disconnected"], [ear.Next(), ear.Next(), ear.Next(), ear.Next()]);
    }

    /// <summary>
    /// Something that isn't the chat may answer at its address, and hang up at once. This must count as a failure, so that it is logged and
    /// whoever looks for the fault learns of it.
    /// </summary>
    [Fact]
    public async Task AServerThatHangsUpBeforeTheChatBeginsHasFailed()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var ear = new Ear(new Uri($"http://{listener.LocalEndpoint}/bistro/"), "token");
        using var socket = await Accept(listener);
        await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, default);
        Assert.Equal("failed", ear.Next());
    }

    private static async Task<WebSocket> Accept(TcpListener listener)
    {
        var stream = new NetworkStream(await listener.AcceptSocketAsync(), ownsSocket: true);
        byte[] buffer = new byte[4096];
        string request = Encoding.ASCII.GetString(buffer, 0, await stream.ReadAsync(buffer));
        Assert.StartsWith("GET /bistro/socket.io/?EIO=4&transport=websocket ", request);
        string key = Regex.Match(request, "Sec-WebSocket-Key: (.+)\r").Groups[1].Value;
        string accepted = Convert.ToBase64String(SHA1.HashData(Encoding.ASCII.GetBytes($"{key}258EAFA5-E914-47DA-95CA-C5AB0DC85B11")));
        await stream.WriteAsync(Encoding.ASCII.GetBytes(
            $"HTTP/1.1 101 Switching Protocols\r\nConnection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Accept: {accepted}\r\n\r\n"));
        return WebSocket.CreateFromStream(stream, new() { IsServer = true });
    }

    private sealed class Ear : IChatListener, IDisposable
    {
        private readonly BlockingCollection<string> heard = [];
        private readonly IDisposable socket;

        public Ear(LocalGameServer server, string token) : this(new Uri(server.BaseUrl), token)
        {
        }

        public Ear(Uri address, string token) => socket = ChatSocket.Open(address, token, this);

        public string Next() => heard.TryTake(out string? next, Patience) ? next : "nothing";

        public MessageDto NextMessage() => WireJson.Read<MessageDto>(Next());

        public void Connected(string socketId) => heard.Add("connected");

        public void Disconnected() => heard.Add("disconnected");

        public void Failed(string error, bool isRefused) => heard.Add(isRefused ? "refused" : "failed");

        public void Received(string eventName, string json) => heard.Add(json);

        public void Dispose() => socket.Dispose();
    }
}
