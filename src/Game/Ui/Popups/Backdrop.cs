using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>Darkens the whole screen behind a popup, and keeps taps from what lies there.</summary>
internal sealed class Backdrop : Button
{
    private readonly SKPaint paint = new();

    public Backdrop() => RelativeSize = Vector2.One;

    /// <summary>From 0 to 255.</summary>
    public float Dimming { get; set; }

    /// <summary>Darkens or clears the screen to that alpha, from 0 to 255, without touching what lies on top.</summary>
    public Tween DimTo(byte alpha, float seconds)
    {
        float from = 0;
        return this.Animate(seconds, t => Dimming = from + (alpha - from) * t, () => from = Dimming);
    }

    protected override void Draw(Painter painter)
    {
        paint.Color = SKColors.Black.WithAlpha((byte)(Dimming * painter.Alpha));
        painter.Tell(new SKRect(0, 0, Size.X, Size.Y), paint.Color.Alpha);
        painter.Canvas.DrawRect(0, 0, Size.X, Size.Y, paint);
    }
}
