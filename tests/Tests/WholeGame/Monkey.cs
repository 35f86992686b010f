using System.Numerics;
using Bistro.Engine;
using Bistro.GameServer;
using Bistro.GameServer.Rewards;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Tests.WholeGame;

/// <summary>
/// Taps, drags, types and walks away without any plan, while many requests fail or come late. Now and then it plays sensibly, which leads
/// it deep into a feature, and then stops at any moment. Afterwards, a patient player must be able to go on with everything that he owns.
/// </summary>
public sealed class Monkey(int seed, Scenario scenario) : SensiblePlayer(scenario)
{
    private const int LongestDelay = 30;

    private static readonly Key[] Keys = Enum.GetValues<Key>();

    private readonly Random luck = new(seed);
    private int framesOfSense;

    /// <summary>How many of 100 requests fail or come late.</summary>
    public int BadLuck { get; init; } = seed % 2 == 0 ? 8 : 25;

    /// <summary>Logs in, and gives the player enough coins and tokens to play everything that is running.</summary>
    public void GetRich()
    {
        Settle();
        Server.Act(turn => Prizes.Credit(turn, Trigger.WelcomeReward,
        [
            Prizes.Coins(turn, spins: 150), new("energy", 100), new("diamond", 30), new("chef_food", 3), new("chef_exp", 500),
            .. GameTokens.Running(turn).Select(token => new RewardDataObject(token.Name, 30)),
        ]));
        Raise("RequestPlayerState");
        Settle();
    }

    public void Play(int deeds)
    {
        Server.Api.Faults.Next = _ => NextFault();
        for (int i = 0; i < deeds; i++) DoSomething();
    }

    /// <summary>
    /// Ends the monkey's play and lets a patient player go on. The connection works again, and he finds his way back to the slot machine.
    /// </summary>
    public void HandOverToPlayer()
    {
        Server.IsConnected = true;
        Server.Api.Faults.Next = null;
        Release(Vector2.Zero);
        foreach (var key in Keys) Host.Input.KeyUp(key);
        Advance(LongestDelay);
        Settle();
    }

    /// <summary>Spins once, as soon as the slot machine is ready and no banner covers its button.</summary>
    public void SpinOnce()
    {
        for (int glances = 0; glances < 60 && !(IsCalm && TapOneOf("SpinButton")); glances++) Settle();
        Settle();
    }

    protected override void BeforeFrame()
    {
        base.BeforeFrame();
        if (framesOfSense > 0 && --framesOfSense == 0) throw new LossOfInterest();
    }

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
            case < 80: Do("restarts the program", RestartProgram); break;
            case < 84: Help(); break;
            case < 92: PlaySensibly(); break;
            default: Do("waits", () => Advance(luck.NextDouble() * luck.Next(1, 5))); break;
        }
    }

    private void PlaySensibly()
    {
        Server.IsConnected = true;
        framesOfSense = luck.Next(1, 900);
        try
        {
            Settle();
            while (true)
            {
                Occupations[luck.Next(Occupations.Length)]();
                Advance(Glance);
            }
        }
        catch (LossOfInterest)
        {
            if (luck.Next(4) == 0) Do("restarts the program", RestartProgram);
        }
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

    private void WalkAway()
    {
        double seconds = luck.NextDouble() * luck.Next(8) switch { 0 => 3 * 3600, 1 => 2 * 24 * 3600, _ => 60 };
        WalkAway(TimeSpan.FromSeconds(seconds));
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

    /// <summary>Returns a place on the screen to tap or drag: mostly on something that reacts, and sometimes just anywhere.</summary>
    private Vector2 SomePlace()
    {
        var targets = Shown().FindAll(shown => shown.IsTouchable && IsInReach(shown));
        if (targets.Count == 0 || luck.Next(8) == 0) return AnyPlace();
        var target = targets[luck.Next(targets.Count)];
        return target.ToCanvas(target.Size * new Vector2(luck.NextSingle(), luck.NextSingle()));
    }

    private Vector2 AnyPlace() => GameHost.CanvasSize * new Vector2(1.2f * luck.NextSingle() - 0.1f, 1.2f * luck.NextSingle() - 0.1f);

    private static string At(Vector2 place) => $"at {place.X:0}, {place.Y:0}";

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

    private sealed class LossOfInterest : Exception;
}
