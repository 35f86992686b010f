/*
 * Runs the whole game against a server in the same process and compares a Census before and after
 * a long stretch of play. Each stretch is preceded by a shorter one that isn't counted, so that
 * things loaded just once don't look like growth. Run's theme counter is shared with the server's
 * Tamper hook, which picks the look of the next visit by it. Visit and SpinOn throw if the coin
 * slot doesn't behave as expected, since a slot that stands still would leave little memory and
 * seem a good result.
 */
using System.Diagnostics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.GameServer.Calendar;
using Bistro.Tests;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures what a thousand automatic spins of the coin slot (a mini-game) cost and leave in memory, and what twenty visits to it leave.
/// </summary>
public static class CoinSlotBenchmark
{
    private const int Spins = 1000, Entries = 20;

    /// <summary>
    /// PlayClicking clicks just those that are live at the moment, so one list serves the start,
    /// the visits and the spins.
    /// </summary>
    private static readonly string[] WhatToTap = ["GuestButton", "ConfirmGuest", "CoinSlotStart", "CloseButton"];

    public static void Run()
    {
        using var server = new InProcessServer(TimeProvider.System, new() { Level = 6, Events = [EventKind.CoinSlot] });
        using var game = Bench.NewHost();
        int theme = 0;
        // The lambda reads theme anew for each body, so raising the counter changes later ones: 0,
        // 1, 2, 3 give game types 1, 2, 3, 1. The searched text must match the server's JSON
        // exactly, or the type stays as it was.
        server.Tamper = (_, body) => body.Replace("\"gameType\":1,\"eventEndsAt\"", $"\"gameType\":{theme % 3 + 1},\"eventEndsAt\"");
        game.Start(server);
        game.PlayClicking(WhatToTap, seconds: 20);

        // Shows each of the three themes once before the first count. The counted loop goes on
        // from 3 to 22.
        for (; theme < 3; theme++) Visit(game, theme);
        var first = new Census(game);
        for (; theme < 3 + Entries; theme++) Visit(game, theme);
        Measure.Print($"what {Entries} coin slot entries leave (under 20 MB)", new Census(game).GrowthSince(first));

        Raise(game, "StartEntryTransition");
        SpinOn(game, server, spins: 50);
        first = new Census(game);
        (int wheels, double milliseconds) = SpinOn(game, server, Spins);
        Measure.Print($"what {Spins} coin spins, {wheels} wheels leave (under 20 MB)", new Census(game).GrowthSince(first));
        Measure.Print("a frame of the coin slot's spins (under 4 ms)", $"{milliseconds:0.000} ms");
    }

    /// <summary>
    /// Lets the coin slot spin by itself that many times. The player's progress is reset every second, because a
    /// mission's reward would interrupt the spins.
    /// </summary>
    private static (int Wheels, double Milliseconds) SpinOn(GameHost game, InProcessServer server, int spins)
    {
        int ended = 0, wheels = 0, frames = 0;
        GameEventListener[] counters =
        [
            new(game.Assets.Get<GameEvent>("CoinSlotSpinPaid"), () => ended++),
            new(game.Assets.Get<GameEvent>("WheelGameWheelSpinningAnimationCompleted"), () => wheels++),
        ];
        foreach (var counter in counters) counter.Enable();
        TakeBack();
        game.Assets.Get<LongVariable>("PlayerCoin").Value = 1_000_000_000;
        game.Assets.Get<BoolVariable>("IsCoinSlotAutoSpinEnabled").Value = true;
        game.Everything().Select(item => item.Get<SlotMachineControllerCoinSlot>()).First(found => found != null)!.OnButtonClickSpin();
        var watch = new Stopwatch();
        for (; ended < spins; frames += 60)
        {
            // Allows 600 frames, ten seconds of game time, for each spin on average; without a
            // limit, a stuck slot would keep this loop running forever.
            if (frames > spins * 600) throw new InvalidOperationException("The spins have stopped");
            TakeBack();
            // The watch runs during the frames alone, so resetting the progress isn't counted.
            watch.Start();
            for (int frame = 0; frame < 60; frame++) game.Frame(1 / 60.0);
            watch.Stop();
        }

        // The spin under way gets time to end before the counters are disabled; a wheel that comes
        // in this time is still counted, but its frames aren't timed.
        Raise(game, "CoinSlotAutoSpinTurnOff");
        game.PlayClicking(WhatToTap, seconds: 10);
        foreach (var counter in counters) counter.Disable();
        // The server shares the process, so its list of requests would otherwise count as memory
        // in the caller's Census.
        server.Requests.Clear();
        return (wheels, watch.Elapsed.TotalMilliseconds / frames);

        void TakeBack() => server.Act(turn => { (turn.Player.CoinSlot, turn.Player.Wallet.Coin) = (new(), 1_000_000_000); });
    }

    private static void Visit(GameHost game, int theme)
    {
        Raise(game, "StartEntryTransition");
        string backdrop = $"coinslot/{CoinSlotThemes.NameOf(theme % 3 + 1)}/Backdrop";
        if (!IsShown()) throw new InvalidOperationException($"{backdrop} hasn't come");
        Raise(game, "OnButtonClickedTopBarBack");
        if (IsShown()) throw new InvalidOperationException("The coin slot hasn't closed");

        bool IsShown() => game.Everything().OfType<Picture>().Any(picture => picture.Source == backdrop);
    }

    private static void Raise(GameHost game, string name)
    {
        game.Assets.Get<GameEvent>(name).Raise();
        game.PlayClicking(WhatToTap, seconds: 9);
    }
}
