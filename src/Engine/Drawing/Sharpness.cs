using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// Chooses how many pixels an object's image gets: those of the window while it moves, and exactly those of its place once it rests.
/// So nothing is drawn anew while it grows or shrinks; only a sudden change of its size shows at once.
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

    /// <summary>The size to draw the image for, in units.</summary>
    public Vector2 Size { get; private set; }

    public readonly bool IsResting => restingFrames > 0;

    /// <summary>True in the frame in which the image should be drawn anew.</summary>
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
            (Size, lastSize, restingFrames) = (size, size, 1);
        }
        else if (painter.Matrix != matrix || size != lastSize) restingFrames = 0;
        else if (++restingFrames == RestAfterFrames)
        {
            float scale = MathF.Sqrt(Math.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY));
            // A hair's difference would have every image drawn twice.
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
