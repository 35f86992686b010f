/*
 * Plays the arcade in the whole game against an in-process server. Enter logs in and clears the
 * screen, and a first opening is left unmeasured, so that the timed one shows the cost of coming
 * back. A play is then timed while its light runs, and 200 more follow. The count of lasting
 * tweens before and after them, and the popup's cells after a change to the party and back, show
 * what stays behind.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Ui;
using Bistro.GameServer.Calendar;
using Bistro.Tests;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures what it costs to open and play the arcade (a mini-game) in the whole game, and what many
/// plays leave in memory. Nothing is drawn.
/// </summary>
public static class GridGameBenchmark
{
    private const int Plays = 200, FramesOfLight = 180;
    /// <summary>
    /// FrameSeconds is the step of the measured frames. Advance takes steps of 1/20 s instead,
    /// which passes the same game time with a third of the frames.
    /// </summary>
    private const double FrameSeconds = 1 / 60.0, PlaySeconds = 11;

    public static void Run()
    {
        using var server = new InProcessServer(TimeProvider.System, new() { Level = 5, Events = [EventKind.Arcade, EventKind.PartyGrid] });
        using var game = Bench.NewHost();
        var popup = Enter(game, server);
        Open(MiniGameIds.Arcade);
        Close();

        int requests = server.Requests.Count;
        double start = Measure.Milliseconds;
        AskFor(game, MiniGameIds.Arcade);
        while (!popup.IsVisible) game.Frame(FrameSeconds);
        Measure.Print("opening the arcade again (at most 30 ms, no request)",
            $"{Measure.Milliseconds - start:0.0} ms, {server.Requests.Count - requests} requests");
        Advance(game, 1);

        // Starts a play and lets 1 s go by, so that the 180 frames timed next, 3 s in all, fall
        // within it.
        Play(seconds: 1);
        start = Measure.Milliseconds;
        for (int i = 0; i < FramesOfLight; i++) game.Frame(FrameSeconds);
        Measure.Print("a frame of the running light (at most 2 ms)",
            $"{(Measure.Milliseconds - start) / FramesOfLight:0.000} ms");
        Advance(game, PlaySeconds);

        // Taken once the first play has had time to end, so that its own motions don't raise the
        // baseline.
        int tweens = LastingTweens(game);
        for (int i = 0; i < Plays; i++) Play(PlaySeconds);
        // Empties the pending rewards on the server, then raises the request for the player's
        // state and gives it 1 s before the popup closes.
        server.Act(turn => turn.Player.Rewards.Pending.Clear());
        game.Assets.Get<GameEvent>("RequestPlayerState").Raise();
        Advance(game, 1);
        Close();
        Open(MiniGameIds.PartyGame);
        Close();
        Open(MiniGameIds.Arcade);
        Measure.Print($"after {server.Requests.Count(path => path == "arcade/claim")} plays and the party (16 cells, no tweens)",
            $"{popup.CellObjects.Count} cells, {LastingTweens(game) - tweens} more tweens");

        void Open(string id)
        {
            AskFor(game, id);
            Advance(game, 2);
        }

        void Close()
        {
            popup.HidePanel();
            Advance(game, 1);
        }

        // Keeps the arcade in its first mission, so that it never ends.
        void Play(double seconds)
        {
            // Set on the server before each claim, so that 200 plays neither run out of tokens nor
            // gather points.
            server.Act(turn => (turn.Player.Wallet.ArcadeToken, turn.Player.Arcade.Points) = (5, 0));
            popup.OnButtonClickedClaim();
            Advance(game, seconds);
        }
    }

    private static PanelHandlerRouletteGame Enter(GameHost game, InProcessServer server)
    {
        game.Start(server);
        Advance(game, 2);
        game.Assets.Get<GameEvent>("GuestLoginConfirmed").Raise();
        Advance(game, 15);
        game.Assets.Get<VisiblePanels>().HideAll();
        Advance(game, 2);
        return game.Assets.Get<IDToInstantiatorDictionary>().Get<PanelHandlerRouletteGame>();
    }

    /// <summary>
    /// Counts the motions that never end. Those of the screen behind the popup come and go, so this is the lowest of 40 counts.
    /// </summary>
    private static int LastingTweens(GameHost game) => Enumerable.Range(0, 40).Min(_ =>
    {
        Advance(game, 0.5);
        return game.Tweens.Count;
    });

    private static void AskFor(GameHost game, string id) =>
        game.Assets.Get<PopupOpener>().Open(game.Assets.Get<StringVariable>(id));

    /// <summary>
    /// Rounds up to whole frames: 0.5 s takes 10 frames, and 0.51 s takes 11.
    /// </summary>
    private static void Advance(GameHost game, double seconds)
    {
        for (int frame = 0; frame < seconds * 20; frame++) game.Frame(1 / 20.0);
    }
}
