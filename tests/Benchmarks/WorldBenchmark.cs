using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures what the simulated world costs the local server: ranks among its people, a player who comes back after a
/// year, and one who has played for a year.
/// </summary>
public sealed class WorldBenchmark : TimeProvider, IDisposable
{
    private readonly GameApi api;
    private readonly LoginResponse login;
    private DateTimeOffset now = DateTimeOffset.UtcNow;

    private WorldBenchmark()
    {
        api = new(new() { ClientAuthToken = "", Clock = this, Seed = 1, Scenario = Scenario.Real with { Level = 12 } });
        login = LogIn();
    }

    public static void Run()
    {
        using WorldBenchmark newcomer = new(), veteran = new(), absent = new();
        newcomer.MeasureRanks();
        Measure.Run("server: the login after a year away (at most 5 ms)", () =>
        {
            absent.now += TimeSpan.FromDays(365);
            absent.LogIn();
        });

        for (int sitting = 0; sitting < 365 * 3; sitting++) veteran.PlayASitting();
        Measure.Run("server: a new player's spin", newcomer.Spin);
        Measure.Run("server: a spin after a year's play (at most 2 ms)", veteran.Spin);
    }

    public override DateTimeOffset GetUtcNow() => now;

    public void Dispose() => api.Dispose();

    private LoginResponse LogIn() =>
        WireJson.Read<LoginResponse>(api.Answer(new("POST", "/api/v2/login/guest", """{"deviceId":"benchmark"}""")).Body);

    private void MeasureRanks()
    {
        var turn = api.Act(login.Player!.Id!, turn => turn);
        var people = new SimulatedPlayers(turn.World);
        Measure.Run("server: two ranks and two lists of 100 (at most 5 ms)", () =>
            _ = (people.RankOf(250), people.RankOf(250, People.HomeCountry), people.Best(100), people.Best(100, People.HomeCountry)));
        var run = new ScheduledEvent(EventKind.Tournament, 0, turn.EndOfDay - Millis.Day, turn.EndOfDay, turn.Level);
        Measure.Run("server: the standings in a room of 100 (at most 5 ms)", () => new Room(turn, run, 99, 1000).Standings(turn));
    }

    /// <summary>
    /// Lets eight hours pass, then logs the player in for ten spins. He also collects his waiting
    /// rewards, as the game makes every player do.
    /// </summary>
    private void PlayASitting()
    {
        now += TimeSpan.FromHours(8);
        Ask("GET", 5, "init");
        for (int i = 0; i < 10; i++) Spin();
        api.Act(login.Player!.Id!, turn => turn.Player.Rewards.Pending.Clear());
    }

    /// <summary>Spins once. Before that it gives the player enough energy, so the measured time includes saving him twice.</summary>
    private void Spin()
    {
        api.Act(login.Player!.Id!, turn => turn.Player.Wallet.Energy = 50);
        Ask("POST", 6, "spin", """{"bet":1}""");
    }

    private void Ask(string method, int version, string path, string body = "")
    {
        var reply = api.Answer(new(method, $"/api/v{version}/players/{login.Player!.Id}/{path}", body) { PlayerToken = login.Token });
        if (reply.Status != 200) throw new InvalidOperationException($"{path} ended with {reply.Status}.");
    }
}
