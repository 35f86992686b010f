/*
 * Plays raids of two kinds by turns in the whole game, against a server in the same process, and
 * prints what the game holds at the end beyond an earlier census. The server's script decides each
 * spin, so that every one leads to a raid. The game then clicks the listed names until the time
 * for the raid is over.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.GameServer;
using Bistro.GameServer.Raids;
using Bistro.Tests;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>Measures what two hundred raids in a row leave in memory, in the whole game.</summary>
public static class RaidBenchmark
{
    private const int Raids = 200;

    private static readonly string[] WhatToTap =
        ["GuestButton", "ConfirmGuest", "HeistCase0", "HeistCase1", "Crosshair0", "Crosshair1", "Crosshair2", "Crosshair3", "RaidTap"];

    public static void Run()
    {
        using var server = new InProcessServer(TimeProvider.System, new() { Level = 6 });
        using var game = Bench.NewHost();
        int spins = 0;
        // Only the path "spin" gets a scripted reply. The counter makes spin 0 a heist, spin 1 a
        // mega sabotage, and so on.
        server.Script = path => path == "spin" ? new ApiReply(200, server.Act(turn => WireJson.Write(Spin(turn, spins++ % 2 == 0)))) : null;
        game.Start(server);
        game.PlayClicking(WhatToTap, seconds: 20);

        // One raid of each kind comes before the census, so that what they load on first use
        // doesn't count as growth. The loop therefore starts at 2.
        Raid(game);
        Raid(game);
        var first = new Census(game);
        for (int i = 2; i < Raids; i++) Raid(game);
        Measure.Print($"what {spins} raids leave (nothing, under 20 MB)", new Census(game).GrowthSince(first));
    }

    /// <summary>
    /// Initialisers run in the order written, so State must stay last to be taken after the raid
    /// has begun.
    /// </summary>
    private static SpinPlayResponseV6 Spin(Turn turn, bool isHeist) => new()
    {
        IsSuccess = true,
        Code = isHeist ? SpinOutcome.Heist : SpinOutcome.MegaSabotage,
        Reels = [.. Enumerable.Repeat(isHeist ? Symbol.Heist : Symbol.MegaSabotage, 3)],
        Heist = isHeist ? Heists.Begin(turn, bet: 1) : null,
        MegaSabotage = isHeist ? null : Sabotages.Begin(turn, bet: 1, shots: 3),
        State = States.Of(turn),
    };

    private static void Raid(GameHost game)
    {
        game.Everything().Select(item => item.Get<SlotMachineController>()).OfType<SlotMachineController>().First().OnButtonClickSpin();
        game.PlayClicking(WhatToTap, seconds: 30);
        // A lock that is still held means that the raid needs more than its 30 seconds. The next
        // spin would then start in the middle of it.
        if (game.Assets.Get<LockStateController>().IsAnyObjectIdLocking())
            throw new InvalidOperationException("The raid hasn't ended");
    }
}
