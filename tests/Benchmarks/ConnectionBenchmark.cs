/*
 * Times a request for the player's state in two ways: as a direct call into the server's Api, and
 * as a round trip in which a client asks and frames run until the answering event is raised. The
 * constructor does the untimed work first, logging in as a guest on a local server. The request
 * for the direct call is built once from that login and reused in each run.
 */
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures how long the server needs to answer a request for the player's state, and the game to ask for it and show it.
/// </summary>
public sealed class ConnectionBenchmark : IDisposable
{
    private readonly LocalGameServer server = LocalGameServer.Start(new GameServerOptions { ClientAuthToken = "benchmark" });
    private readonly GameHost game;
    private readonly ApiRequest stateRequest;

    private ConnectionBenchmark()
    {
        game = Bench.NewGame();
        game.Assets.Get<ServerConnection>("ServerConnection").Open(new GameSettings
        {
            ApiBaseUrl = server.BaseUrl, ClientAuthToken = "benchmark",
        });
        var asker = Add(new Asker());
        Add(new WebLoginManager()).AuthGuest();
        WaitFor("ResponsePlayerLogin");
        // Built after the login event, because it needs the player id and token that the login
        // brings.
        stateRequest = new ApiRequest("GET", $"/api/v2/players/{asker.PlayerId.Value}/state") { PlayerToken = asker.Jwt.Value };
    }

    public static void Run()
    {
        using var benchmark = new ConnectionBenchmark();
        benchmark.MeasureState();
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

    /// <summary>
    /// Runs frames of 1 ms game time until the event is raised, and returns only then.
    /// </summary>
    private void WaitFor(string eventName)
    {
        bool isRaised = false;
        var listener = new GameEventListener(game.Assets.Get<GameEvent>(eventName), () => isRaised = true);
        listener.Enable();
        while (!isRaised) game.Frame(0.001);
        // The round trip comes here 350 times (50 warm-ups, 300 measured), so listeners left
        // enabled would pile up and slow later runs.
        listener.Disable();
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
}
