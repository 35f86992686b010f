using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Slot;
using Bistro.GameServer;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Slot;
using Bistro.Tests;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// What two hundred raids in a row leave behind in the whole game.
public static class RaidBenchmark
{
    private const int Raids = 200;
    private const double FrameSeconds = 1 / 20.0;

    private static readonly string[] WhatToTap =
        ["GuestButton", "ConfirmGuest", "HeistCase0", "HeistCase1", "Crosshair0", "Crosshair1", "Crosshair2", "Crosshair3", "RaidContinue"];

    public static void Run()
    {
        using var server = new InProcessServer(TimeProvider.System, new() { Level = 6 });
        using var game = new GameHost(new HostOptions
        {
            DataFolder = Directory.CreateTempSubdirectory("bistro-benchmark-").FullName,
            ContentFolder = Path.Combine(AppContext.BaseDirectory, "content"),
        });
        int spins = 0;
        server.Script = path => path == "spin" ? new ApiReply(200, server.Act(turn => WireJson.Write(Spin(turn, spins++ % 2 == 0)))) : null;
        game.Assets.Get<PushService>().IsPermitted = true;
        BistroGame.Start(game, new()
        {
            ApiBaseUrl = InProcessServer.BaseUrl, ClientAuthToken = InProcessServer.ClientAuthToken,
            HttpHandler = server
        });
        Play(game, seconds: 20);

        Raid(game);
        Raid(game);
        var first = Count(game);
        for (int i = 2; i < Raids; i++) Raid(game);
        var last = Count(game);
        Measure.Print($"what {spins} raids leave (nothing, under 20 MB)",
            $"{last.Objects - first.Objects} objects, {last.Listeners - first.Listeners} listeners, {last.Tweens - first.Tweens} tweens, "
            + $"{(last.Bytes - first.Bytes) / 1024} KB");
    }

    private static SpinPlayResponseV6 Spin(Turn turn, bool isHeist) => new()
    {
        IsSuccess = true,
        Code = (int)(isHeist ? SpinOutcome.Heist : SpinOutcome.MegaSabotage),
        Reels = [.. Enumerable.Repeat(isHeist ? Symbol.Heist : Symbol.MegaSabotage, 3)],
        Heist = isHeist ? Heists.Begin(turn, bet: 1) : null,
        MegaSabotage = isHeist ? null : Sabotages.Begin(turn, bet: 1, shots: 3),
        State = States.Of(turn),
    };

    private static void Raid(GameHost game)
    {
        Everything(game).Select(item => item.Get<SlotMachineController>()).OfType<SlotMachineController>().First().OnButtonClickSpin();
        Play(game, seconds: 30);
        if (game.Assets.Get<LockStateController>().IsAnyObjectIdLocking())
            throw new InvalidOperationException("The raid hasn't ended");
    }

    private static void Play(GameHost game, int seconds)
    {
        for (int second = 0; second < seconds; second++)
        {
            foreach (var button in Everything(game).OfType<Button>().Where(button => button.IsLive && WhatToTap.Contains(button.Name))
                .ToList())
                button.Click();
            for (int frame = 0; frame < 1 / FrameSeconds; frame++) game.Frame(FrameSeconds);
        }
    }

    private static IEnumerable<SceneObject> Everything(GameHost game) =>
        game.Scenes.Loaded.Append(game.Scenes.Persistent).SelectMany(Below);

    private static IEnumerable<SceneObject> Below(SceneObject root) => root.Children.SelectMany(Below).Prepend(root);

    private static (int Objects, int Listeners, int Tweens, long Bytes) Count(GameHost game) => (Everything(game).Count(),
        game.Assets.All.OfType<GameEvent>().Sum(heard => heard.EventListeners.Count), game.Tweens.Count, GC.GetTotalMemory(true));
}
