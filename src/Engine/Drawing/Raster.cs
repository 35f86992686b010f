using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>The image of one drawing at one size. All objects that show the drawing share it.</summary>
internal sealed class Raster
{
    /// <summary>The width and height, in pixels, that the middle of an image has before it is stretched.</summary>
    private const float Middle = 4;

    /// <summary>The largest width and height of an image, in pixels. Not every graphics card takes larger ones.</summary>
    private const float MostPixels = 4096;

    private readonly Drawing drawing;
    private readonly Vector2 size;
    private readonly float pixelsPerUnit;
    private readonly SKSizeI pixels;
    private readonly Lock drawingLock = new();
    private SKImage? image, made;
    private Life? life;
    private bool isMade, isDone;
    private volatile bool isDropped;

    /// <summary>The pixels of a stretched image through which nothing behind it shows.</summary>
    private SKRectI solid;

    public Raster(Drawing drawing, Vector2 size, float pixelsPerUnit)
    {
        var whole = size + new Vector2(2 * drawing.Margin);
        this.drawing = drawing;
        this.size = size;
        this.pixelsPerUnit = LimitPixels(pixelsPerUnit, whole.X, whole.Y);
        pixels = new SKSizeI(ToPixels(whole.X * this.pixelsPerUnit), ToPixels(whole.Y * this.pixelsPerUnit));
    }

    /// <summary>The finished image. Null until the drawing is done, and after the image was dropped to make room.</summary>
    public SKImage? Image => image;

    /// <summary>Whether the image is still to come. False when it is finished, has failed or was dropped.</summary>
    public bool IsAwaited => !isDone && !isDropped;

    public bool Shows(Drawing other) => image != null && drawing.Equals(other);

    /// <summary>Whether this image can be shown until the other is ready: both show the same and differ only in their pixels.</summary>
    public bool CanStandInFor(Raster other) =>
        Shows(other.drawing) && (size.X == other.size.X || drawing.Borders.X > 0) && (size.Y == other.size.Y || drawing.Borders.Y > 0);

    public long Bytes => (long)pixels.Width * pixels.Height * 4 + (life?.Bytes ?? 0);

    /// <summary>Whether drawing the image takes long. It is then drawn on another thread, and appears some frames later.</summary>
    public bool IsSlow => drawing.IsSlow;

    /// <summary>The size that the image takes, in units. It may be a little larger than what was drawn.</summary>
    public Vector2 Extent => new Vector2(pixels.Width, pixels.Height) / pixelsPerUnit;

    public int LastFrame { get; set; }

    /// <summary>Whether another thread has been asked to draw the image.</summary>
    public bool IsOnItsWay { get; set; }

    public bool IsDropped => isDropped;

    /// <summary>The size at which a drawing must be drawn to fill the wanted size. Parts that are stretched can be drawn small.</summary>
    public static Vector2 SizeToDraw(Drawing drawing, Vector2 wanted, float pixelsPerUnit)
    {
        var least = drawing.Borders * 2 + new Vector2(Middle / pixelsPerUnit);
        return new Vector2(
            drawing.Borders.X > 0 ? Math.Min(wanted.X, least.X) : wanted.X,
            drawing.Borders.Y > 0 ? Math.Min(wanted.Y, least.Y) : wanted.Y);
    }

    /// <summary>Lowers the number of pixels per unit for images that would be too large, as on the largest screens.</summary>
    private static float LimitPixels(float pixelsPerUnit, float width, float height) =>
        Math.Min(pixelsPerUnit, MostPixels / Math.Max(width, height));

    private static int ToPixels(float length) => Math.Max(1, (int)MathF.Ceiling(length - 0.01f));

    /// <summary>Draws the image, unless that is done, and lets it appear at once. If another thread is drawing it, this waits.</summary>
    public void Draw(GameHost game)
    {
        Make(game);
        Appear();
    }

    /// <summary>Draws the image, on any thread. It is shown only after Appear.</summary>
    public void Make(GameHost game)
    {
        lock (drawingLock)
        {
            if (isMade || isDropped) return;
            try
            {
                made = CreateImage(game.Pictures);
            }
            catch (Exception exception)
            {
                game.Post(() => game.Report(exception));
            }
            isMade = true;
        }
    }

    /// <summary>Lets the finished image be shown. Must be called on the game's own thread.</summary>
    public void Appear()
    {
        if (isDone) return;
        if (isDropped) made?.Dispose();
        else image = made;
        (made, isDone) = (null, true);
    }

    /// <summary>Whether the whole drawing lies in a circle as wide as the image. It then takes the same room however it turns.</summary>
    public bool IsRound { get; private set; }

    /// <summary>
    /// Shows the image at this size, in units. With isResting, it is put on whole pixels, which keeps it sharp. IsCut tells that only a
    /// part of the image will be seen.
    /// </summary>
    public void Show(Painter painter, Vector2 shownSize, bool isResting, bool isCut = false, in Pose pose = default)
    {
        if (image == null) return;
        float margin = drawing.Margin;
        if (drawing.Borders != default && shownSize != size)
        {
            var area = new SKRect(-margin, -margin, shownSize.X + margin, shownSize.Y + margin);
            painter.DrawStretched(image, StretchedMiddle(), isCut ? default : solid, area, pixelsPerUnit, isResting);
            return;
        }
        // An image without a size would get a place that is no number.
        if (size.X == 0 || size.Y == 0) return;
        var stretch = shownSize / size;
        var corner = -margin * stretch;
        var extent = Extent * stretch;
        var target = SKRect.Create(corner.X, corner.Y, extent.X, extent.Y);
        if (life == null || pose == default) painter.DrawImage(image, target, isResting);
        else painter.DrawAlive(image, life, pose, target, isResting);
    }

    /// <summary>How opaque the image is at this point when it is shown at this size, from 0 to 1. Null while there is no image.</summary>
    public float? AlphaAt(Vector2 point, Vector2 shownSize)
    {
        using var pixmap = image?.PeekPixels();
        if (pixmap == null) return null;
        return pixmap.GetPixelColor(PixelAlong(0, pixels.Width), PixelAlong(1, pixels.Height)).Alpha / 255f;

        int PixelAlong(int axis, int count)
        {
            var (at, shown, drawn, border) = (point[axis], shownSize[axis], size[axis], drawing.Borders[axis]);
            float place = border == 0 ? at * drawn / shown : at < border ? at : Math.Max(border, drawn - (shown - at));
            return Math.Clamp((int)((place + drawing.Margin) * pixelsPerUnit), 0, count - 1);
        }
    }

    public void Drop()
    {
        isDropped = true;
        life?.Drop();
        image?.Dispose();
        image = null;
    }

    private SKImage CreateImage(Pictures pictures)
    {
        var info = new SKImageInfo(pixels.Width, pixels.Height);
        using var memory = SKData.Create(info.BytesSize);
        using var surface = SKSurface.Create(info, memory.Data);
        surface.Canvas.Clear();
        surface.Canvas.Scale(pixelsPerUnit);
        surface.Canvas.Translate(drawing.Margin, drawing.Margin);
        drawing.Draw(surface.Canvas, new SKSize(size.X, size.Y));
        // An image that is marked as opaque needs no blending, which is much of the work where there is no graphics card.
        using var drawn = surface.PeekPixels();
        life = Life.Find(drawing.FindLife(new SKSize(size.X, size.Y)), pixelsPerUnit, drawn, pictures);
        if (drawing.Borders != default) solid = FindSolid(drawn);
        else IsRound = drawing is SkeletonPart && HasClearCorners(drawn);
        return SKImage.FromPixels(drawn.ComputeIsOpaque() ? info.WithAlphaType(SKAlphaType.Opaque) : info, memory);
    }

    /// <summary>The opaque area of a stretched image: as wide as the part that is stretched, and as high as all of it is opaque.</summary>
    private SKRectI FindSolid(SKPixmap drawn)
    {
        var middle = StretchedMiddle();
        int top = drawn.Height / 2, bottom = top;
        while (top > 0 && IsRowOpaque(top - 1)) top--;
        while (bottom < drawn.Height && IsRowOpaque(bottom)) bottom++;
        return bottom - top > 2 ? new(middle.Left + 1, top + 1, middle.Right - 1, bottom - 1) : default;

        bool IsRowOpaque(int y)
        {
            for (int x = middle.Left; x < middle.Right; x++)
                if (drawn.GetPixelColor(x, y).Alpha < byte.MaxValue) return false;
            return true;
        }
    }

    private static bool HasClearCorners(SKPixmap drawn)
    {
        var bytes = drawn.GetPixelSpan();
        float radius = drawn.Width / 2f;
        for (int y = 0; y < drawn.Height; y++)
        {
            float height = y + 0.5f - drawn.Height / 2f;
            float corner = radius - MathF.Sqrt(Math.Max(0, radius * radius - height * height));
            for (int x = 0; x < corner; x++)
                if (bytes[y * drawn.RowBytes + 4 * x + 3] > 0 || bytes[(y + 1) * drawn.RowBytes - 4 * x - 1] > 0) return false;
        }
        return true;
    }

    private SKRectI StretchedMiddle()
    {
        var border = (drawing.Borders + new Vector2(drawing.Margin)) * pixelsPerUnit;
        int left = drawing.Borders.X > 0 ? (int)MathF.Ceiling(border.X) : 0;
        int top = drawing.Borders.Y > 0 ? (int)MathF.Ceiling(border.Y) : 0;
        return new SKRectI(left, top, pixels.Width - left, pixels.Height - top);
    }
}
