using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>Golden dots that move in a circle, to say that the player must wait.</summary>
public sealed class WaitingDots : SceneObject
{
    private const int Count = 8;
    private const float RoundsPerSecond = 0.9f;

    private readonly SKPaint fill = new() { IsAntialias = true }, edge = new() { IsAntialias = true };

    protected override void Draw(Painter painter)
    {
        float radius = Size.X / 2, largest = radius * 0.27f;
        double turn = Game.Time.RealNow * RoundsPerSecond;
        // The edges of the dots reach a little beyond the bottom.
        painter.Tell(new SKRect(0, 0, Size.X, Size.Y + largest), Game.Time.FrameCount);
        for (int i = 0; i < Count; i++)
        {
            // The size of the dot: 1 for the first dot, and smaller for each one behind it.
            float share = (float)(((double)i / Count - turn) % 1 + 1) % 1;
            var (sin, cos) = MathF.SinCos(2 * MathF.PI * i / Count);
            float x = radius + sin * (radius - largest), y = radius - cos * (radius - largest), size = largest * (0.35f + 0.65f * share);
            byte alpha = (byte)(255 * painter.Alpha * (0.35f + 0.65f * share));
            edge.Color = PaletteColors.GoldEdge.WithAlpha(alpha);
            fill.Color = Colors.Mix(PaletteColors.GoldDark, PaletteColors.Gold, share).WithAlpha(alpha);
            painter.Canvas.DrawCircle(x, y + size * 0.15f, size, edge);
            painter.Canvas.DrawCircle(x, y - size * 0.05f, size * 0.82f, fill);
        }
    }
}
