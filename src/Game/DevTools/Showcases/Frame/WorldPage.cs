using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>
/// Shows objects for scenes of the game's world: a sign with a countdown, items to collect, and an arrow that points at them.
/// </summary>
public sealed class WorldPage : Component
{
    private const long SignMillis = 200_000_000;

    public LongVariable ServerTime = null!;
    public CountdownData WorldSignCountdown = null!;

    private readonly Text timeLeft = new() { RelativeSize = Vector2.One, FontSize = 34, MaxLines = 1, Style = PanelColor.Night.TextStyle };
    private readonly Picture basket = new() { Source = "GiftBox", Position = new(200, -380), Size = new(120) };
    private readonly Picture jar = new() { Source = "Coin", Position = new(-200, -380), Size = new(120) };
    private readonly Backdrop mask = new() { Dimming = 120, IsActive = false };
    private readonly Picture arrow = new()
    {
        Source = "ArrowRight", Position = new(200, -270), Size = new(90), Rotation = -90, IsActive = false,
    };
    private WorldPanelTimer timer = null!;

    protected override void Layout()
    {
        timer = new() { TextCountdown = timeLeft, CountdownData = WorldSignCountdown };
        var flight = new SlotOutcomeAnimationController { Items = [("Pizza", basket), ("Coin", jar)], Object = { Position = new(0, 60) } };
        var pointer = new ConnectionArrowAnimationController(mask, arrow);
        Object.Components.Add(timer);
        Object.Components.Add(pointer);
        Object.Components.Add(new EnableEventTrigger { TriggerDelay = 0.5f, TriggerResponse = flight.SpinEnd });
        Object.Children.Add(
            new Panel { Color = PanelColor.Night, Position = new(0, -520), Size = new(260, 70), Children = { timeLeft } },
            mask, basket, jar, arrow, flight,
            new Row
            {
                Position = new(0, 420), Size = new(620, 70), Spacing = 10,
                Children =
                {
                    Controls.Button("Collect", flight.SpinEnd), Controls.Button("Burst", flight.SpinEndWithPop),
                    Controls.Button("Point", () => Toggle(pointer)),
                },
            });
    }

    protected override void Start()
    {
        WorldSignCountdown.SetEndTime(ServerTime.Value + SignMillis);
        timer.ReceivedCountdownTick();
    }

    private void Toggle(ConnectionArrowAnimationController pointer)
    {
        if (arrow.IsActive) pointer.HideComponents();
        else pointer.ShowComponents();
    }
}
