using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>Makes the screen behind a popup dark, and takes all taps that would go there.</summary>
internal sealed class Backdrop : Button
{
    private readonly SKPaint paint = new();

    public Backdrop() => RelativeSize = Vector2.One;

    /// <summary>How dark the screen behind the popup is, from 0 to 255.</summary>
    public float Dimming { get; set; }

    /// <summary>Changes how dark the screen behind the popup is, from 0 to 255. The popup itself keeps its colours.</summary>
    public Tween DimTo(byte alpha, float seconds)
    {
        float from = 0;
        return this.Animate(seconds, t => Dimming = from + (alpha - from) * t, () => from = Dimming);
    }

    /// <summary>
    /// Closes the popup, unless the player is writing in it. A click that only brings the window back to the front would lose his text.
    /// </summary>
    protected override void OnClick()
    {
        if (Game.Input.Focus is not { IsChanged: true, Value: not "" } field || !field.IsBelow(this)) base.OnClick();
    }

    protected override void Draw(Painter painter)
    {
        paint.Color = SKColors.Black.WithAlpha((byte)(Dimming * painter.Alpha));
        painter.Tell(new SKRect(0, 0, Size.X, Size.Y), paint.Color.Alpha);
        painter.Canvas.DrawRect(0, 0, Size.X, Size.Y, paint);
    }
}
