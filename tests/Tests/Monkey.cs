using System.Numerics;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Tests;

/// Somebody who taps, drags, types and walks away without any plan, on a line that fails in every way.
/// In the end a patient player must be able to play on, with all that he owns.
public sealed class Monkey : ClientGame
{
    private const int DiaryLength = 40, LongestDelay = 30;

    private static readonly Key[] Keys = Enum.GetValues<Key>();
    private static readonly string[] RaidButtons =
        ["RaidContinue", "CloseVisitButton", "HeistCase0", "HeistCase1", "Crosshair0", "Crosshair1", "Crosshair2", "Crosshair3"];

    private readonly Random luck;

    public Monkey(int seed, Scenario? scenario = null) : base(scenario)
    {
        luck = new Random(seed);
        BistroGame.Start(Host, Settings);
    }

    /// What it did last, for whoever wants to know how it broke the game.
    public Queue<string> Diary { get; } = new();

    /// Out of 100 requests, so many go wrong or come late.
    public int BadLuck { get; init; } = 25;

    public bool IsIdle =>
        Host.Scenes.Loaded is [{ Name: SceneNames.Main }] && IsAtTheSlot && !IsOn("IsSlotSpinning") && !IsOn("IsAutoSpinEnabled")
        && !Asset<LockStateController>("LockStateController").IsAnyObjectIdLocking();

    private bool IsAtTheSlot => Amount("ScreenIndex") == (int)GamePage.Slot;

    public void Play(int deeds)
    {
        Server.Api.Faults.Next = _ => NextFault();
        for (int i = 0; i < deeds; i++) DoSomething();
    }

    /// The line is well again, and somebody who can read sits down at the game.
    public void HandOverToPlayer(int waitSeconds = LongestDelay)
    {
        Server.IsConnected = true;
        Server.Api.Faults.Next = null;
        Release(Vector2.Zero);
        foreach (var key in Keys) Host.Input.KeyUp(key);
        Advance(waitSeconds);
        int calmSeconds = 0;
        for (int second = 0; second < 120 && calmSeconds < 4; second++)
        {
            Advance(1);
            calmSeconds = IsIdle ? calmSeconds + 1 : 0;
            if (calmSeconds == 0) Help();
        }
        if (!IsIdle) throw new InvalidOperationException($"The game can't be played any more: {Describe()}");
    }

    /// What the server says that the player owns, less what the game shows: nothing, when all is well.
    public (long Coins, int Energy, int Shields) MissingInWallet()
    {
        string path = $"/api/v2/players/{Asset<StringVariable>("PlayerId").Value}/state";
        var reply = Server.Api.Answer(new ApiRequest("GET", path, "") { PlayerToken = Asset<StringVariable>("Jwt").Value });
        var wallet = WireJson.Read<StateDto>(reply.Body).Wallet!;
        return (wallet.Coin - Asset<LongVariable>("PlayerCoin").Value, wallet.Energy - Amount("PlayerEnergy"),
            wallet.Shield - Amount("PlayerShield"));
    }

    public string Describe()
    {
        var locks = Asset<LockStateController>("LockStateController");
        return $"scenes {string.Join(", ", Host.Scenes.Loaded)}, popup {Asset<VisiblePanels>("VisiblePanels").Top}, "
            + $"spinning {IsOn("IsSlotSpinning")}, automatic {IsOn("IsAutoSpinEnabled")}, locked {locks.IsAnyObjectIdLocking()}\n"
            + string.Join("\n", Diary);
    }

    private bool IsOn(string variable) => Asset<BoolVariable>(variable).Value;
    private int Amount(string variable) => Asset<IntVariable>(variable).Value;

    private void DoSomething()
    {
        switch (luck.Next(100))
        {
            case < 45: TapSomething(); break;
            case < 55: HoldSomething(); break;
            case < 60: DragAcross(); break;
            case < 68: HitKey(); break;
            case < 71: WalkAway(); break;
            case < 73: PullCable(); break;
            case < 76: DoubleTap(); break;
            case < 79: ResizeWindow(); break;
            default: Do("waits", () => Advance(luck.NextDouble() * luck.Next(1, 5))); break;
        }
    }

    private void Do(string deed, Action action)
    {
        Diary.Enqueue($"{Host.Time.Now:0.00} {deed}");
        if (Diary.Count > DiaryLength) Diary.Dequeue();
        action();
    }

    private void TapSomething()
    {
        var place = SomePlace();
        Do($"taps {At(place)}", () => Tap(place));
    }

    private void DoubleTap()
    {
        var place = SomePlace();
        Do($"taps twice {At(place)}", () =>
        {
            for (int i = 0; i < 2; i++)
            {
                Host.Input.PointerDown(Host.Input.Viewport.ToWindow(place));
                Host.Input.PointerUp(Host.Input.Viewport.ToWindow(place));
            }
            Advance(0.01);
        });
    }

    private void HoldSomething()
    {
        var place = SomePlace();
        Do($"holds {At(place)}", () =>
        {
            Press(place);
            Advance(luck.NextDouble() * 3);
            if (luck.Next(10) > 0) Release(place);
        });
    }

    private void DragAcross()
    {
        var (from, to) = (SomePlace(), AnyPlace());
        Do($"drags {At(from)} to {At(to)}", () => Drag(from, to, luck.NextDouble()));
    }

    private void HitKey()
    {
        var key = Keys[luck.Next(Keys.Length)];
        Do($"hits {key}", () =>
        {
            Host.Input.KeyDown(key);
            Advance(luck.NextDouble());
            if (luck.Next(10) > 0) Host.Input.KeyUp(key);
        });
    }

    /// As the window does it: no frame runs until the player is back.
    private void WalkAway()
    {
        double seconds = luck.Next(8) == 0 ? 3 * 3600 * luck.NextDouble() : 60 * luck.NextDouble();
        Do($"walks away for {seconds:0} seconds", () =>
        {
            Host.SetInBackground(true);
            Calendar.Advance(TimeSpan.FromSeconds(seconds));
            BeforeFrame();
            Host.SetInBackground(false, seconds);
            Advance(0.01);
        });
    }

    private void PullCable()
    {
        Do("pulls the cable", () =>
        {
            Server.IsConnected = false;
            Advance(3 * luck.NextDouble());
            Server.IsConnected = luck.Next(10) > 0;
        });
    }

    private void ResizeWindow()
    {
        int width = luck.Next(1, 500), height = luck.Next(1, 500);
        Do($"makes the window {width} x {height}", () =>
        {
            using var surface = SKSurface.Create(new SKImageInfo(width, height));
            Host.Draw(surface.Canvas, width, height);
        });
    }

    /// Mostly something that reacts, on the popup if there is one, and sometimes just anywhere.
    private Vector2 SomePlace()
    {
        var popup = luck.Next(4) > 0 ? Asset<VisiblePanels>("VisiblePanels").Top : null;
        var screens = Host.Scenes.Loaded.Append(Host.Scenes.Persistent);
        var targets = (popup == null ? screens.SelectMany(Buttons) : Buttons(popup.Object)).ToList();
        if (targets.Count == 0 || luck.Next(5) == 0) return AnyPlace();
        var target = targets[luck.Next(targets.Count)];
        return target.ToCanvas(target.Size * new Vector2(luck.NextSingle(), luck.NextSingle()));
    }

    private Vector2 AnyPlace() => GameHost.CanvasSize * new Vector2(1.2f * luck.NextSingle() - 0.1f, 1.2f * luck.NextSingle() - 0.1f);

    private static string At(Vector2 place) => $"at {place.X:0}, {place.Y:0}";

    private static IEnumerable<SceneObject> Buttons(SceneObject root)
    {
        if (!root.IsLive) return [];
        var below = root.Children.SelectMany(Buttons);
        return root.IsTouchable ? below.Append(root) : below;
    }

    private Fault? NextFault()
    {
        if (luck.Next(100) >= BadLuck) return null;
        return luck.Next(7) switch
        {
            0 => new Fault { Status = 500 },
            1 => new Fault { Status = 503 },
            2 => new Fault { Status = 401 },
            3 => new Fault { CutReply = true },
            4 => new Fault { NotJson = true },
            5 => new Fault { DelaySeconds = luck.Next(LongestDelay) },
            _ => new Fault { DelaySeconds = luck.NextDouble() },
        };
    }

    /// Answers what asks for an answer, closes what can be closed.
    private void Help()
    {
        if (Asset<VisiblePanels>("VisiblePanels").Top is { } popup)
        {
            var button = new[] { "CloseButton", "CloseMap", "Answer", "StoreCancel", "Claim" }.Select(popup.Object.Find)
                .FirstOrDefault(found => found is { IsLive: true });
            if (button != null) Do($"taps {button}", () => Tap(button));
        }
        else if (TryFind("GuestButton") is { } login) Do("logs in", () => Tap(login));
        else if ((TryFind("WildSpinButton") ?? TryFind("Start")) is { } wild) Do("plays the wild game", () => Tap(wild));
        else if (RaidButtons.Select(TryFind).OfType<Button>().ToArray() is { Length: > 0 } raid) Do("raids", () =>
            Array.ForEach(raid, Tap));
        else if (IsOn("IsChestOpeningActive")) Do("taps the chest stage", () => Tap(GameHost.CanvasSize / 2));
        else if (TryFind("CloseWheel") is { } close) Do("leaves the wheel", () => Tap(TryFind("CollectSpin") is { Scale.X: 1 } prize ? prize : close));
        else if (IsOn("IsAutoSpinEnabled")) Do("stops the spins", () => Tap("SpinButton"));
        else if (TryFind("NextLevel") is { } next) Do("moves on", () => Tap(next));
        else if (!IsAtTheSlot) Do("turns to the slot machine", () => Raise("OnButtonClickedCornerSlot"));
    }
}
