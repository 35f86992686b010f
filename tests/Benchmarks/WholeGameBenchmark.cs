using System.Numerics;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;

namespace Bistro.Benchmarks;

/// <summary>Measures the whole game while every event runs at once, which is more than the calendar ever brings.</summary>
public sealed class WholeGameBenchmark
{
    private const int Second = TimedGame.FramesPerSecond, LongestFrame = 50;

    /// <summary>The buttons that a player taps to go on, whatever is shown. A number at the end of a button's name is ignored.</summary>
    private static readonly string[] WaysOn =
    [
        "ConfirmGuest", "GuestButton", "Claim", "TapToClaim", "CollectPrize", "CollectDeckPrize", "HeistCase", "Crosshair", "RaidTap",
        "WildSpinButton", "WildContinue", "Start", "Card", "Cup", "ConfirmLeave", "GiveUp", "CloseButton", "Answer",
        "ClaimPhase", "CollectOutfit", "ContinueChef", "LeaveCompletedGame", "Continue", "Okay", "LeaveGame",
    ];

    private readonly TimedGame game;
    private readonly Random luck = new(1);

    private WholeGameBenchmark(TimedGame game) => this.game = game;

    private PanelHandler? Top => game.Get<VisiblePanels>().Top;

    private bool IsCalm => game.Host.Scenes.Loaded is [{ Name: SceneNames.Main }] && Top == null
        && !game.Get<LockStateController>().IsAnyObjectIdLocking() && !IsOn("IsSlotSpinning");

    public static void Run()
    {
        using var game = new TimedGame(new Scenario
        {
            Level = 40, Events = Enum.GetValues<EventKind>(), HasFriends = true, HasTeams = true, HasOffers = true,
        });
        var benchmark = new WholeGameBenchmark(game);
        benchmark.MeasureInit();
        benchmark.MeasurePopups();
        benchmark.MeasureScenes();
        Measure.Print("memory after every screen (under 400 MiB)", $"{Environment.WorkingSet >> 20} MiB");
        // Starts the game anew, as the screens that were opened here without a reason may have left something behind.
        BistroGame.StartAnew(game.Host);
        benchmark.Settle();
        benchmark.MeasureQuietFrames();
        benchmark.MeasureAnHour();
    }

    private void MeasureInit()
    {
        bool isApplied = false;
        new GameEventListener(game.Get<GameEvent>("ResponseInitialConfig"), () => isApplied = true).Enable();
        double first = UntilApplied();
        Settle();
        var manager = Game.Features.Of(game.Host).InMainScene<WebConfigManager>();
        manager.RequestInitialConfig();
        Measure.Print("the frame that applies \"init\" (under 30 ms)", $"{UntilApplied():0.0} ms, the first time {first:0.0} ms");
        Settle();

        double UntilApplied()
        {
            double last = 0;
            for (isApplied = false; !isApplied;) last = game.Frame(game.Host.Time.FrameCount % Second == 0 ? GoOn : null).Milliseconds;
            return last;
        }
    }

    /// <summary>
    /// Opens every popup and prints which took longest. Popups that have greeted the player before are opened for the second time. A few
    /// don't open, because they need a reason to show.
    /// </summary>
    private void MeasurePopups()
    {
        var longest = new Dictionary<string, double>();
        foreach (var id in game.Get<IDToInstantiatorDictionary>().Elements.Keys)
        {
            double milliseconds = game.Play(1, () => game.Host.Post(() => game.Get<PopupOpener>().Open(id)));
            if (Top != null) longest[id.Name] = milliseconds;
            game.Play(0.4, game.Get<VisiblePanels>().HideAll);
            // Removes a popup that insists on an answer, as it would cover all that follow.
            while (Top is { } popup) popup.Object.Destroy();
        }
        PrintLongest($"opening {longest.Count} popups", longest);
    }

    private void MeasureScenes()
    {
        var longest = new Dictionary<string, double>();
        var pages = game.Host.Scenes.Active!.GetAll<ScreenSelectionController>().Single();
        foreach (var page in (GamePage[])[GamePage.Restaurant, GamePage.Chefs, GamePage.Slot])
            longest[$"{page}"] = game.Play(1.5, () => pages.ChangeScreenToIndex((int)page));
        var miniGames = game.Get<Transitions>().All.Where(way => way.Scene != null).ToList();
        foreach (var way in miniGames.Where(way => way.Label != null)) game.Get<ContentStore>().Download(way.Label!);
        game.Play(3);
        foreach (string scene in miniGames.Select(way => way.Scene!).Append(AdditiveSceneLoader.MapView).Distinct())
        {
            longest[scene] = game.Play(1.5, () => game.Host.Scenes.Load(scene, SceneMode.Additive));
            game.Play(0.2, () => game.Host.Scenes.Unload(scene));
        }
        PrintLongest($"opening {longest.Count} pages and scenes", longest);
    }

    private static void PrintLongest(string what, Dictionary<string, double> longest)
    {
        var sorted = longest.OrderByDescending(pair => pair.Value).ToList();
        Measure.Print($"{what}, longest frame (at most {LongestFrame} ms)",
            $"{sorted[0].Value:0.0} ms in {sorted[0].Key}, usually {sorted[sorted.Count / 2].Value:0.0} ms");
        foreach (var (name, milliseconds) in sorted.Skip(1).Where(pair => pair.Value > LongestFrame / 2))
            Measure.Print($"  {name}", $"{milliseconds:0.0} ms");
    }

    private void MeasureQuietFrames()
    {
        game.Play(20);
        var frames = Enumerable.Range(0, 30 * Second).Select(_ => game.Frame()).ToList();
        int icons = game.Get<FloatingIcons>().Rows.Count(row => row is { Page: GamePage.Slot, Icon.IsVisible: true });
        Measure.Print($"a quiet frame with {icons} icons", $"{Usual(frames.Select(frame => frame.Milliseconds)):0.00} ms");
        Measure.Print("  frames a second that allocate (1, for the timers)",
            $"{frames.Count(frame => frame.Bytes > 0) / 30.0:0.0}, {frames.Sum(frame => frame.Bytes) / 30} bytes a second");
    }

    private void MeasureAnHour()
    {
        var spinFrames = new List<double>(60 * 60 * Second);
        int spins = 0;
        new GameEventListener(game.Get<GameEvent>("RequestSpin"), () => spins++).Enable();
        game.Act(turn => turn.Player.Wallet.Energy = 5000);
        game.Get<GameEvent>("RequestPlayerState").Raise();
        var (half, end) = (PlayHalfAnHour(), PlayHalfAnHour());
        spinFrames.Sort();
        Measure.Print($"a frame of {spins} spins, not drawn (under 4 ms)",
            $"{Usual(spinFrames):0.000} ms, 999 of 1000 under {spinFrames[spinFrames.Count * 999 / 1000]:0.000} ms");
        Measure.Print("memory after half an hour, and an hour (no growth)",
            $"{half.All >> 20} and {end.All >> 20} MiB, of that objects {half.Objects >> 10} and {end.Objects >> 10} KiB");

        (long All, long Objects) PlayHalfAnHour()
        {
            for (int frame = 0; frame < 30 * 60 * Second; frame++)
            {
                bool isDrawn = frame % 4 == 0, isTapping = frame % (Second / 2) == 0;
                double milliseconds = game.Frame(isTapping ? SpinOrGoOn : null, isDrawn).Milliseconds;
                if (!isDrawn && !isTapping && IsOn("IsSlotSpinning")) spinFrames.Add(milliseconds);
            }
            Settle();
            return (Environment.WorkingSet, GC.GetTotalMemory(forceFullCollection: true));
        }
    }

    private void SpinOrGoOn()
    {
        if (IsCalm) game.Tap(game.Shown().First(shown => shown.Name == "SpinButton"));
        else GoOn();
    }

    private void Settle()
    {
        for (int calm = 0, glances = 0; calm < 8; calm = IsCalm ? calm + 1 : 0)
        {
            if (++glances > 600) throw new InvalidOperationException(Stuck());
            game.Play(0.5, IsCalm ? null : GoOn);
        }
    }

    private string Stuck() => $"The player is stuck before {string.Join(", ", game.Shown().OfType<Button>().TakeLast(20))}, "
        + $"held by {game.Get<LockStateController>().LockingIDsToString()}";

    private void GoOn()
    {
        var ways = game.Shown().Where(shown => WaysOn.Contains(shown.Name.TrimEnd([.. "0123456789"])))
            .Where(way => Top == null || way.IsBelow(Top.Object)).ToList();
        if (ways.Count > 0 && luck.Next(8) > 0) game.Tap(ways[luck.Next(ways.Count)]);
        else if (Top != null || IsOn("IsChestOpeningActive")) game.Tap(new Vector2(320, 1250));
    }

    private bool IsOn(string variable) => game.Get<BoolVariable>(variable).Value;

    private static double Usual(IEnumerable<double> times) => times.Order().ElementAt(times.Count() / 2);
}
