using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// Keeps an image of an object with all its children, for windows without a graphics card. While the object only moves, or something moves
/// behind it, the image is copied and the object isn't drawn anew.
/// </summary>
internal sealed class Imprint : IDisposable
{
    /// <summary>The largest number of pixels for which an image is kept. Larger objects seldom move as a whole.</summary>
    private const long MostPixels = 1 << 20;

    private long? look;
    private SKPointI scrolled;
    private bool isMoving, isDrawn, wasDrawn;

    /// <summary>Whether the object looks as it did in the frame before.</summary>
    public bool IsSteady { get; private set; }

    /// <summary>Whether an image of the object saves work. An object that is drawn only now and then needs none.</summary>
    public bool IsUseful => IsSteady && (isMoving || wasDrawn || Image != null);

    /// <summary>The pixels that the object covers, as if nothing had been scrolled.</summary>
    public SKRectI Area { get; private set; }

    /// <summary>The kept image of the object. Null until it is first needed, and after the object's look has changed.</summary>
    public SKImage? Image { get; set; }

    /// <summary>Compares the object with the last frame. NewLook is a hash of how it looks now, or null if that is unknown.</summary>
    public void Follow(long? newLook, SKRectI area, SKPointI newScrolled)
    {
        IsSteady = newLook != null && newLook == look && area == Area && (long)area.Width * area.Height <= MostPixels;
        look = newLook;
        Area = area;
        isMoving = newScrolled != scrolled;
        scrolled = newScrolled;
        (wasDrawn, isDrawn) = (isDrawn, false);
        if (!IsSteady) Dispose();
    }

    /// <summary>Notes that some part of the object has to be drawn in this frame.</summary>
    public void NoteDrawing() => isDrawn = true;

    public SKSurface CreateSurface() => SKSurface.Create(new SKImageInfo(Area.Width, Area.Height));

    public void Dispose()
    {
        Image?.Dispose();
        Image = null;
    }
}
