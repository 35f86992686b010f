using System.Diagnostics;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Slot;
using Bistro.GameServer.Calendar;
using Bistro.Tests;

namespace Bistro.Benchmarks;

/// What a thousand automatic spins of the coin slot cost and leave behind, and twenty visits to its three themes.
public static class CoinSlotBenchmark
{
    private const int Spins = 1000, Entries = 20;

    private static readonly string[] WhatToTap = ["GuestButton", "ConfirmGuest", "CoinSlotStart", "CloseButton"];

    public static void Run()
    {
        using var server = new InProcessServer(TimeProvider.System, new() { Level = 6, Events = [EventKind.CoinSlot] });
        using var game = new GameHost(new HostOptions
        {
            DataFolder = Directory.CreateTempSubdirectory("bistro-benchmark-").FullName,
            ContentFolder = Path.Combine(AppContext.BaseDirectory, "content"),
        });
        int theme = 0;
        server.Tamper = (_, body) => body.Replace("\"gameType\":1,\"eventEndsAt\"", $"\"gameType\":{theme % 3 + 1},\"eventEndsAt\"");
        game.Assets.Get<PushService>().IsPermitted = true;
        BistroGame.Start(game, new()
        {
            ApiBaseUrl = InProcessServer.BaseUrl, ClientAuthToken = InProcessServer.ClientAuthToken, HttpHandler = server,
        });
        Play(game, seconds: 20);

        for (; theme < 3; theme++) Visit(game, theme);
        long[] first = Count(game);
        for (; theme < 3 + Entries; theme++) Visit(game, theme);
        Report($"what {Entries} coin slot entries leave", first, Count(game));

        Raise(game, "StartEntryTransition");
        SpinOn(game, server, spins: 50);
        first = Count(game);
        (int wheels, double milliseconds) = SpinOn(game, server, Spins);
        Report($"what {Spins} coin spins, {wheels} wheels leave", first, Count(game));
        Measure.Print("a frame of the coin slot's spins (under 4 ms)", $"{milliseconds:0.000} ms");
    }

    /// The mission is taken back after every second, so that no gift comes between.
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
        Everything(game).Select(item => item.Get<SlotMachineControllerMagicalQuest>()).First(found => found != null)!.OnButtonClickSpin();
        var watch = new Stopwatch();
        for (; ended < spins; frames += 60)
        {
            if (frames > spins * 600) throw new InvalidOperationException("The spins have stopped");
            TakeBack();
            watch.Start();
            for (int frame = 0; frame < 60; frame++) game.Frame(1 / 60.0);
            watch.Stop();
        }

        Raise(game, "MagicalCoinSlotAutoSpinTurnOff");
        Play(game, seconds: 10);
        foreach (var counter in counters) counter.Disable();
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

        bool IsShown() => Everything(game).OfType<Picture>().Any(picture => picture.Source == backdrop);
    }

    private static void Raise(GameHost game, string name)
    {
        game.Assets.Get<GameEvent>(name).Raise();
        Play(game, seconds: 9);
    }

    private static void Play(GameHost game, int seconds)
    {
        for (int second = 0; second < seconds; second++)
        {
            foreach (var button in Everything(game).OfType<Button>().Where(button => WhatToTap.Contains(button.Name)).ToList())
                button.Click();
            for (int frame = 0; frame < 20; frame++) game.Frame(1 / 20.0);
        }
    }

    private static IEnumerable<SceneObject> Everything(GameHost game) =>
        game.Scenes.Loaded.Append(game.Scenes.Persistent).SelectMany(Below);

    private static IEnumerable<SceneObject> Below(SceneObject root) => root.Children.SelectMany(Below).Prepend(root);

    private static long[] Count(GameHost game) =>
    [
        Everything(game).Count(), game.Assets.All.OfType<GameEvent>().Sum(heard => heard.EventListeners.Count), game.Tweens.Count,
        GC.GetTotalMemory(true) / 1024,
    ];

    private static void Report(string what, long[] first, long[] last) => Measure.Print($"{what} (under 20 MB)",
        $"{last[0] - first[0]} objects, {last[1] - first[1]} listeners, {last[2] - first[2]} tweens, {last[3] - first[3]} KB");
}
