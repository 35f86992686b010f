using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Shows small common parts, loading animations and masks.</summary>
public sealed class PartsPage : Component
{
    public IntVariable PlayerEnergy = null!;

    private readonly LoadingArrowAnimation arrow = new() { Object = { Position = new(-230, -220), Size = new(110) } };
    private readonly Picture padlock = new() { Source = "Lock", RelativeSize = Vector2.One };
    private readonly PushButton hold = new() { Name = "Hold", Text = "Hold", Position = new(-140, 620), Size = new(220, 90) };
    private readonly Text total = new() { Name = "Total", Position = new(140, 620), Size = new(260, 60), FontSize = 44 };
    private readonly AlphaMask spotlight = Masked(isInverted: false, new Picture { Source = "Splash", Fit = PictureFit.Cover });
    private readonly AlphaMask hole = Masked(isInverted: true, new Backdrop { Dimming = 200 });

    protected override void Layout() => Object.Children.Add(
        new Avatar { Face = { Source = "Avatar10" }, Position = new(-230, -500), Children = { new Badge { Count = 3 } } },
        new SpeechBubble { Text = "A table for two, please!", Tail = Place.Left, Position = new(-176, -500) },
        new Button
        {
            Name = "Padlock", Position = new(-230, -360), Size = new(90), Clicked = () => padlock.ShakeLock(), Children = { padlock },
        },
        new InfoBubble { Text = "Gone in three seconds.", Position = new(60, -340) },
        arrow,
        new LoadingBarAnimation { Object = { Position = new(70, -220), Size = new(420, 56) } },
        new SceneObject { Position = new(0, 40), Size = new(600, 320), Children = { spotlight } },
        new SceneObject
        {
            Position = new(0, 400), Size = new(600, 320),
            Children = { UnderTheHole("Reachable", -140), UnderTheHole("Covered", 140), hole },
        },
        hold, total);

    protected override void Start()
    {
        arrow.RotateArrow();
        var readOut = new TextPanelScrambler(total, PlayerEnergy);
        total.Components.Add(readOut);
        hold.Components.Add(new CustomHoldingInteraction
        {
            IsHeld = () => hold.IsPressed, DelayBetweenPerformed = 0.2f, Performed = () => Earn(readOut),
        });
        spotlight.Window.MoveTo(new Vector2(140, 0), 2).Ease(Ease.InOutSine).Loop(-1, LoopKind.Yoyo);
    }

    private void Earn(TextPanelScrambler readOut)
    {
        PlayerEnergy.Value += 10;
        readOut.UpdateVar();
        hold.Children.Add(new Picture
        {
            Source = "Energy", Position = new(0, -70), Size = new(60), Components = { new ParticleDespawner { Lifetime = 0.3f } },
        });
    }

    private static AlphaMask Masked(bool isInverted, SceneObject content)
    {
        content.RelativeSize = Vector2.One;
        return new AlphaMask
        {
            MainTex = "MaskStandard", IsInverted = isInverted, LetsTapsThrough = isInverted, ClampAlphaHorizontally = true,
            ClampAlphaVertically = true, Window = { Position = new(-140, 0), Size = new(290, 220) }, Children = { content },
        };
    }

    private static PushButton UnderTheHole(string name, float x)
    {
        var button = new PushButton { Name = name, Text = name, Position = new(x, 0), Size = new(220, 90) };
        button.Clicked = () => button.Bump();
        return button;
    }
}
