using System.Diagnostics;
using System.Net;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// What server and client need for their messages: the player's state, and the large first reply of a start.
public sealed class ConnectionBenchmark : IDisposable
{
    private const int InitLength = 200_000;

    private readonly LocalGameServer server = LocalGameServer.Start(new GameServerOptions { ClientAuthToken = "benchmark" });
    private readonly GameHost game;
    private readonly ApiRequest stateRequest;
    private string init = "";

    private ConnectionBenchmark()
    {
        game = Bench.NewGame();
        game.Assets.Get<ServerConnection>("ServerConnection").Open(new GameSettings
        {
            ApiBaseUrl = server.BaseUrl, ClientAuthToken = "benchmark", HttpHandler = new FullInit(this),
        });
        var asker = Add(new Asker());
        Add(new WebLoginManager()).AuthGuest();
        WaitFor("ResponsePlayerLogin");
        stateRequest = new ApiRequest("GET", $"/api/v2/players/{asker.PlayerId.Value}/state") { PlayerToken = asker.Jwt.Value };
    }

    public static void Run()
    {
        using var benchmark = new ConnectionBenchmark();
        benchmark.MeasureState();
        benchmark.MeasureInit();
    }

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    private void MeasureState()
    {
        Measure.Run("server: one \"state\" reply", () => server.Api.Answer(stateRequest));
        var asker = Add(new Asker());
        Measure.Run("client: \"state\" asked for, received and shown", () =>
        {
            asker.AskForState();
            WaitFor("ResponsePlayerState");
        });
    }

    /// Only the frame counts that applies the reply: the rest of the time the game is waiting.
    private void MeasureInit()
    {
        init = FillUp(server.Api.Answer(stateRequest with { Path = stateRequest.Path.Replace("v2", "v5").Replace("state", "init") }).Body);
        var manager = Add(new WebConfigManager());
        double[] times = new double[40];
        for (int i = 0; i < times.Length; i++)
        {
            if (i > 0) manager.RequestInitialConfig();
            times[i] = WaitFor("ResponseInitialConfig");
        }
        double usual = times.Skip(times.Length / 2).Order().ElementAt(times.Length / 4);
        Measure.Print($"client: \"init\" of {init.Length / 1000} kB applied (at most 30 ms)",
            $"{usual:0.000} ms, the first time {times[0]:0.0} ms");
    }

    /// The server's own reply, with as many more chests as it takes to weigh what the finished game's will.
    private static string FillUp(string reply)
    {
        var full = WireJson.Read<InitV5Dto>(reply);
        while (reply.Length < InitLength)
        {
            for (int i = 0; i < 50; i++) full.Config.Chests.Add(NewChest(full.Config.Chests.Count));
            reply = WireJson.Write(full);
        }
        return reply;
    }

    private static Chest NewChest(int id) => new()
    {
        SkinId = id, Name = "CommonChest", DisplayType = DisplayType.Default,
        Content = [.. Enumerable.Range(1, 5).Select(i => new ChestContentData { Name = "coin", MinValue = i * 1000, MaxValue = i * 9000 })],
    };

    /// Runs frames until the event is raised. Returns the milliseconds of the frame that did it.
    private double WaitFor(string eventName)
    {
        bool isRaised = false;
        var listener = new GameEventListener(game.Assets.Get<GameEvent>(eventName), () => isRaised = true);
        listener.Enable();
        while (true)
        {
            long start = Stopwatch.GetTimestamp();
            game.Frame(0.001);
            if (!isRaised) continue;
            listener.Disable();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }

    private T Add<T>(T component) where T : Component
    {
        game.Scenes.Persistent.Children.Add(component);
        return component;
    }

    private sealed class Asker : HttpClientBase
    {
        public PlayerStateHandler PlayerStateHandler = null!;

        public void AskForState() =>
            SendGetRequest("state", 2, isSequential: false, reply => PlayerStateHandler.Apply(reply.Read<StateDto>()));
    }

    /// Answers "init" itself and lets everything else through to the server.
    private sealed class FullInit(ConnectionBenchmark benchmark) : DelegatingHandler(new SocketsHttpHandler())
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation) =>
            request.RequestUri!.AbsolutePath.EndsWith("/init")
                ? Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(benchmark.init) })
                : base.SendAsync(request, cancellation);
    }
}
