/*
 * Builds a rounded plate with a single line of text and attaches a PanelHandlerTimer that writes
 * the countdown into it. The plate hands itself to the timer, so it turns transparent whenever the
 * timer hides the text.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>A dark plate with a countdown.</summary>
public sealed class TimeLeft : Panel
{
    private readonly PanelHandlerTimer timer;

    public TimeLeft(CountdownData? countdown = null, TimerType type = TimerType.Days)
    {
        Name = "TimeLeft";
        Color = PanelColor.Night;
        Size = new(type is TimerType.Hms or TimerType.Days ? 210 : 330, 52);
        EdgeDepth = 4;
        Radius = 24;
        var text = new Text { RelativeSize = Vector2.One, Size = new(-28, -6), FontSize = 28, MaxLines = 1, Style = Color.TextStyle };
        Children.Add(text);
        Components.Add(timer = new PanelHandlerTimer { TextCountdown = text, Plate = this, Type = type, CountdownData = countdown });
    }

    public CountdownData? Countdown { set => timer.CountdownData = value; }

    /// <summary>
    /// A new type shows at the next tick or when Countdown is set; the width stays as the
    /// constructor chose it.
    /// </summary>
    public TimerType Type { set => timer.Type = value; }
}
