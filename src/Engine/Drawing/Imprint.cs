using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// An object with all below it as one image, for windows without a graphics card: while only it moves, or something behind it,
/// nothing of it is drawn anew.
/// </summary>
internal sealed class Imprint : IDisposable
{
    /// <summary>What takes more is no card or row, and seldom moves as one.</summary>
    private const long MostPixels = 1 << 20;

    private long? look;
    private SKPointI scrolled;
    private bool isMoving, isDrawn, wasDrawn;

    /// <summary>It looks as it did in the frame before.</summary>
    public bool IsSteady { get; private set; }

    /// <summary>One that is drawn now and then needs no image.</summary>
    public bool IsUseful => IsSteady && (isMoving || wasDrawn || Image != null);

    /// <summary>The pixels that it takes, as if nothing had been scrolled.</summary>
    public SKRectI Area { get; private set; }

    /// <summary>Made when it is first shown.</summary>
    public SKImage? Image { get; set; }

    /// <summary>Told in every frame how the object looks. Null stands for one that doesn't say.</summary>
    public void Follow(long? newLook, SKRectI area, SKPointI newScrolled)
    {
        IsSteady = newLook != null && newLook == look && area == Area && (long)area.Width * area.Height <= MostPixels;
        (look, Area, isMoving, scrolled) = (newLook, area, newScrolled != scrolled, newScrolled);
        (wasDrawn, isDrawn) = (isDrawn, false);
        if (!IsSteady) Dispose();
    }

    /// <summary>A part of it has to be drawn in this frame.</summary>
    public void NoteDrawing() => isDrawn = true;

    public SKSurface CreateSurface() => SKSurface.Create(new SKImageInfo(Area.Width, Area.Height));

    public void Dispose()
    {
        Image?.Dispose();
        Image = null;
    }
}
