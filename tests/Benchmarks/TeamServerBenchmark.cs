using System.Text;
using Bistro.Game.Social;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>Measures what teams cost the server, and how long a chat message needs from one player's game to the server and back.</summary>
public static class TeamServerBenchmark
{
    public static void Run()
    {
        var clock = new SkippingClock();
        using var server = LocalGameServer.Start(new()
        {
            ClientAuthToken = "", Seed = 1, Clock = clock, Scenario = new() { Level = 12, HasTeams = true },
            DataFolder = Bench.NewDataFolder(),
        });
        var login = WireJson.Read<LoginResponse>(
            server.Api.Answer(new("POST", "/api/v2/login/guest", """{"deviceId":"benchmark"}""")).Body);
        string player = $"/api/v1/players/{login.Player!.Id}";
        Measure.Run("server: the list of all teams", () => Ask("team/search?q="));
        Ask("team/club1/join");
        // Not a whole month, after which his login would have ended.
        Measure.Run("server: a team after 28 days away (at most 50 ms)", () =>
        {
            clock.Ahead += TimeSpan.FromDays(28);
            Ask("team");
        });

        using var ear = new Ear();
        using var socket = ChatSocket.Open(new(server.BaseUrl), login.Token!, ear);
        using var http = new HttpClient { DefaultRequestHeaders = { { "X-JWT-Token", login.Token } } };
        ear.Await();
        Measure.Run("a post and its echo over the socket (at most 20 ms)", () =>
        {
            using var reply = http.Send(new(HttpMethod.Post, $"{server.BaseUrl}{player}/team/chat/message")
            {
                Content = new StringContent("""{"message":"echo"}""", Encoding.UTF8),
            });
            ear.Await();
        });

        void Ask(string path)
        {
            if (server.Api.Answer(new("GET", $"{player}/{path}") { PlayerToken = login.Token }).Status != 200) throw new IOException(path);
        }
    }

    private sealed class SkippingClock : TimeProvider
    {
        public TimeSpan Ahead { get; set; }

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Ahead;
    }

    /// <summary>
    /// Listens to the team's chat, so that the benchmark can wait for the connection and for each message that comes back.
    /// </summary>
    private sealed class Ear() : SemaphoreSlim(0), IChatListener
    {
        public void Await()
        {
            if (!Wait(TimeSpan.FromSeconds(10))) throw new TimeoutException("The socket is silent.");
        }

        public void Connected(string socketId) => Release();

        public void Received(string eventName, string json)
        {
            if (json.Contains("\"echo\"")) Release();
        }

        public void Disconnected()
        {
        }

        public void Failed(string error, bool isRefused)
        {
        }
    }
}
