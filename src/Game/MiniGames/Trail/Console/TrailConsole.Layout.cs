using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed partial class TrailConsole
{
    private static readonly Vector2 Hub = new(0, 474), RingSize = new(470);

    private readonly Picture consoleSpriteRenderer = new() { Size = new(640, 260), Position = new(0, 560) };
    private readonly Picture buttonBackSpriteRenderer = new() { Size = new(164), Position = Hub };
    private readonly Picture buttonFrontSpriteRenderer = new() { Size = new(164), Position = Hub };

    private readonly TrailPrizeWheel wheel = new(Hub);
    private readonly TrailSpinButtonController spinButton = new() { Object = { Name = "TrailSpinButton", Position = Hub } };
    private readonly PushButton betButton = new() { Name = "TrailBet", Size = new(104, 80), Position = new(-254, 626), ClickSound = "" };

    /// <summary>Shows how many items a spin costs with the current bet.</summary>
    private readonly Picture betCostIcon = new() { Size = new(52), Position = new(-276, 558) };
    private readonly Text betCost = new()
    {
        Name = "TrailBetCost", Size = new(56, 44), Position = new(-226, 558), FontSize = 32, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    private readonly Picture trailTokenIcon = new() { Size = new(80), Position = new(258, 574) };
    private readonly Text countTrailItem = new()
    {
        Name = "TrailItems", Size = new(90, 44), Position = new(0, -2), FontSize = 32, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    private readonly TimeLeft countdownTrail = new(type: TimerType.Hms) { Position = new(208, -440), Scale = new(0.85f) };
    private readonly MovingTextureLineRenderer wheelLineRenderer = new() { Object = { Size = RingSize, Position = Hub } };
    private readonly Particles vfxWheelPoof = Bursts.Sparkles();
    private readonly Picture vfxWheelLightWave = new() { Source = "trail/TrailBonusRing", Size = RingSize, Position = Hub, Alpha = 0 };

    protected override void Layout()
    {
        (spinButton.ButtonActions, betButton.Clicked) = (ReceivedOnButtonClickRush, ReceivedOnButtonClickBetMultiplier);
        (vfxWheelPoof.Position, vfxWheelPoof.Burst, vfxWheelPoof.Speed) = (Hub, 30, new(500, 1000));
        countdownTrail.Countdown = TrailConfig.CountdownData;
        TrailConsoleItemTarget.ObjectHeld = trailTokenIcon;
        Object.Children.Add(
            consoleSpriteRenderer, wheelLineRenderer, wheel, buttonBackSpriteRenderer, buttonFrontSpriteRenderer, spinButton, betButton,
            betCostIcon, betCost,
            new Panel
            {
                Color = PanelColor.Night, Size = new(108, 54), Position = new(254, 638), EdgeDepth = 4, Children = { countTrailItem },
            },
            trailTokenIcon, countdownTrail, vfxWheelLightWave, vfxWheelPoof);
    }
}
