using SkiaSharp;

namespace Bistro.Engine;

/// Cuts off all below it that stands out of its box.
public class Mask : SceneObject
{
    /// Radius of the corners.
    public float Radius { get; set; }

    /// Makes the visible part smaller on each side (or larger, when negative).
    public SKRect Padding { get; set; }

    public override bool ClipsChildren => true;

    protected internal override void Draw(Painter painter)
    {
        painter.Canvas.Save();
        var area = new SKRect(Padding.Left, Padding.Top, Size.X - Padding.Right, Size.Y - Padding.Bottom);
        if (Radius > 0) painter.ClipRound(area, Radius);
        else painter.Canvas.ClipRect(area);
    }

    protected internal override void DrawOver(Painter painter) => painter.Canvas.Restore();
}
