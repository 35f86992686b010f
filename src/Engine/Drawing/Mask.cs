using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Cuts off whatever part of its children lies outside its box.</summary>
public class Mask : SceneObject
{
    private SKPaint? fade;
    private Painter.OuterColor outer;

    /// <summary>The radius of the mask's round corners.</summary>
    public float Radius { get; set; }

    /// <summary>Makes the visible area smaller on each side, or larger where the number is negative.</summary>
    public SKRect Padding { get; set; }

    /// <summary>The width of the strips at the left and right (X) and at the top and bottom (Y) in which the children fade out.</summary>
    public Vector2 Softness { get; set; }

    public override bool ClipsChildren => true;

    internal SKRect Area => new(Padding.Left, Padding.Top, Size.X - Padding.Right, Size.Y - Padding.Bottom);

    protected internal override void Draw(Painter painter)
    {
        painter.Tell(Area, HashCode.Combine(Radius, Softness));
        painter.Canvas.Save();
        if (Radius > 0) painter.ClipRound(Area, Radius);
        else painter.Canvas.ClipRect(Area);
        if (Softness != default) outer = painter.BeginGroup();
    }

    protected internal override void DrawOver(Painter painter)
    {
        if (Softness != default)
        {
            FadeEdges(painter.Canvas, Area);
            painter.EndGroup(outer);
        }
        painter.Canvas.Restore();
    }

    protected override void OnDestroyed() => fade?.Dispose();

    private void FadeEdges(SKCanvas canvas, SKRect area)
    {
        if (Softness.X > 0)
        {
            Fade(canvas, new SKMatrix(Softness.X, 0, area.Left, 0, area.Height, area.Top, 0, 0, 1));
            Fade(canvas, new SKMatrix(-Softness.X, 0, area.Right, 0, area.Height, area.Top, 0, 0, 1));
        }
        if (Softness.Y > 0)
        {
            Fade(canvas, new SKMatrix(0, area.Width, area.Left, Softness.Y, 0, area.Top, 0, 0, 1));
            Fade(canvas, new SKMatrix(0, area.Width, area.Left, -Softness.Y, 0, area.Bottom, 0, 0, 1));
        }
    }

    /// <summary>Fades out the children at one edge of the mask. The matrix turns a unit square into the strip that fades.</summary>
    private void Fade(SKCanvas canvas, in SKMatrix edge)
    {
        fade ??= new SKPaint
        {
            BlendMode = SKBlendMode.DstOut,
            Shader = SKShader.CreateLinearGradient(default, new SKPoint(1, 0), [SKColors.Black, SKColors.Empty], SKShaderTileMode.Clamp),
        };
        canvas.Save();
        canvas.Concat(edge);
        canvas.DrawRect(0, 0, 1, 1, fade);
        canvas.Restore();
    }
}
