/*
 * Follows the chosen button by working out its place anew in each drawing, and draws nothing while
 * none is chosen.
 */
using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>Draws a ring around the button that a player without a mouse has chosen with the Tab key.</summary>
public sealed class ChoiceRing : SceneObject
{
    private const float Gap = 7, Radius = 22;

    private readonly SKPaint paint = new() { IsAntialias = true, Style = SKPaintStyle.Stroke };

    public ChoiceRing() => RelativeSize = Vector2.One;

    protected override void Draw(Painter painter)
    {
        if (Game.Input.Chosen is not { } chosen) return;
        // Going through canvas coordinates makes the ring fit wherever the button sits in the
        // scene.
        var (from, to) = (ToLocal(chosen.ToCanvas(Vector2.Zero)), ToLocal(chosen.ToCanvas(chosen.Size)));
        // Puts the edges in order if a mirrored button swaps its corners.
        var ring = new SKRect(from.X, from.Y, to.X, to.Y).Standardized;
        ring.Inflate(Gap, Gap);
        painter.Tell(SKRect.Inflate(ring, Gap, Gap), ring.GetHashCode());
        // The wide dark line goes first. The gold one covers its middle and leaves 2.5 of dark on
        // either side.
        Stroke(painter, ring, PaletteColors.Night, 10);
        Stroke(painter, ring, PaletteColors.Gold, 5);
    }

    protected override void OnDestroyed() => paint.Dispose();

    private void Stroke(Painter painter, SKRect ring, SKColor color, float width)
    {
        (paint.Color, paint.StrokeWidth) = (color, width);
        painter.Canvas.DrawRoundRect(ring, Radius, Radius, paint);
    }
}
