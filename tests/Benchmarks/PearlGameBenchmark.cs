/*
 * Starts the whole game against a server in the same process, clicks from the guest login to the
 * pearl game, and then plays the same phase over and over. Before each phase the server's record
 * of the run is set back, so that the clicks on a shell and on the claim button meet the same
 * state each time. Each click plays the game on and returns the times of its frames, which are
 * gathered and judged at the end.
 */
using Bistro.Engine;
using Bistro.Game.MiniGames;
using Bistro.GameServer.Calendar;
using Bistro.Tests;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>Measures the frames of the pearl game (a mini-game) over fifty of its phases, in the whole game. Nothing is drawn.</summary>
public static class PearlGameBenchmark
{
    private const int Phases = 50, WarmUps = 3, PhaseBeforeTheLargest = 6;

    public static void Run()
    {
        using var server = new InProcessServer(TimeProvider.System, new() { Level = 5, Events = [EventKind.PearlGame] });
        using var game = Bench.NewHost();
        game.Start(server);
        Play(game, 4);
        foreach (string button in (string[])["GuestButton", "ConfirmGuest", $"Button_{MiniGameIds.PearlGame}", "Dive2", "CloseButton"])
            Press(game, button, seconds: 12);

        List<double> frames = [];
        // Phases -3 to -1 are played like the others, but their times are dropped when phase 0
        // begins.
        for (int phase = -WarmUps; phase < Phases; phase++)
        {
            if (phase == 0) frames.Clear();
            server.Act(turn =>
            {
                // Run can be null, so the clicks above must have led into a run before this is
                // called.
                var run = turn.Player.PearlGame.Run!;
                (turn.Player.Wallet.Trident, run.Phase, run.Hidden) = (9, PhaseBeforeTheLargest, [new(ShellOutcome.PhaseWon)]);
                turn.Player.Rewards.Pending.Clear();
            });
            // A phase adds (3 + 7.5) * 60 = 630 frames, so the 50 that count give 31,500.
            frames.AddRange([.. Press(game, "Shell0", seconds: 3), .. Press(game, "ClaimPhase", seconds: 7.5)]);
        }
        Measure.Print("frames of 50 pearl phases (none over 8 ms)",
            $"{frames.Count(time => time > 8)} of {frames.Count} over, the longest {frames.Max():0.0} ms");
        Measure.Print("shells in the pool after them (12)", $"{game.Everything().OfType<PearlGameShellObject>().Count()}");
        Measure.Run("a frame that waits for a pick, with fish", () => game.Frame(1 / 6000.0));
    }

    private static List<double> Press(GameHost game, string name, double seconds)
    {
        // Takes the last live object of that name and the first button in it or below it. Last and
        // First throw when nothing fits, so a button that hasn't appeared stops the benchmark.
        game.Everything().Last(item => item.IsLive && item.Name == name).AndAllBelow().OfType<Button>().First().Click();
        return Play(game, seconds);
    }

    /// <summary>Plays on for some seconds. Returns how many milliseconds each frame took.</summary>
    private static List<double> Play(GameHost game, double seconds) => [.. Enumerable.Range(0, (int)(seconds * 60)).Select(_ =>
    {
        double start = Measure.Milliseconds;
        game.Frame(1 / 60.0);
        return Measure.Milliseconds - start;
    })];
}
