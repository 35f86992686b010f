using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// Chooses for how many pixels an object's image is drawn: for the window's scale while the object moves, and for exactly the pixels that
/// it takes once it rests. So no image is drawn anew while the object grows or shrinks; only a sudden change of its size shows at once.
/// </summary>
internal struct Sharpness
{
    public const int RestAfterFrames = 8;

    private SKMatrix matrix;
    private float windowPixels;
    private int restingFrames;
    private Vector2 lastSize;
    private bool isResizing;

    public float PixelsPerUnit { get; private set; }

    /// <summary>The size for which the image is drawn, in units.</summary>
    public Vector2 Size { get; private set; }

    public readonly bool IsResting => restingFrames > 0;

    /// <summary>Whether the image should be drawn anew in this frame.</summary>
    public bool HasChanged { get; private set; }

    public void Follow(Painter painter, Vector2 size)
    {
        if (painter.IsSecondTime)
        {
            HasChanged = false;
            return;
        }
        var before = (PixelsPerUnit, Size);
        if (windowPixels != painter.PixelsPerUnit)
        {
            PixelsPerUnit = windowPixels = painter.PixelsPerUnit;
            Size = size;
            lastSize = size;
            restingFrames = 1;
        }
        else if (painter.Matrix != matrix || size != lastSize) restingFrames = 0;
        else if (++restingFrames == RestAfterFrames)
        {
            float scale = MathF.Sqrt(Math.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY));
            // If the smallest difference counted, every image would be drawn twice.
            if (scale > 0.01f && Math.Abs(scale / PixelsPerUnit - 1) > 0.0001f) PixelsPerUnit = scale;
            Size = size;
        }
        if (size != lastSize && !isResizing) Size = size;
        isResizing = size != lastSize;
        lastSize = size;
        matrix = painter.Matrix;
        HasChanged = before != (PixelsPerUnit, Size);
    }
}
