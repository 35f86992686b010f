using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Draws all objects of the scenes. Each object finds here the canvas, in its own coordinates, and its inherited colour.</summary>
public sealed class Painter
{
    // Without mipmaps: without a graphics card they cost seven times as much, and pictures have the right size already.
    internal static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    private static readonly SKSamplingOptions Exact = new(SKFilterMode.Nearest);

    private SKCanvas canvas = null!;
    private SKMatrix matrix = SKMatrix.Identity;
    private bool isMatrixSet;
    private int layer;

    /// <summary>
    /// How far scrolled content has moved, in whole pixels. The matrix leaves this out, so content that is only scrolled keeps exactly the
    /// same pixels.
    /// </summary>
    private SKPointI scrolled;

    /// <summary>The object with which drawing begins, as it hides everything behind it. Null once it is reached.</summary>
    private SceneObject? awaitedCover;

    private readonly SKNoDrawCanvas nowhere = new(1, 1);
    private readonly SKPaint imagePaint = new() { Color = SKColors.White };
    private readonly SKRoundRect clip = new();
    private readonly Dictionary<SKColor, SKColorFilter> tintFilters = [];
    private byte paintAlpha = 255;
    private SKColor paintTint = SKColors.White;

    /// <summary>The list in which objects note what they would draw. While it isn't null, nothing is really drawn.</summary>
    private Changes? changes;
    private SceneObject drawn = null!;
    private bool hasTold, isAnySilent, isInImprint;

    /// <summary>The pixels that the masks around the present object leave visible.</summary>
    private SKRectI window = Everywhere;
    private static readonly SKRectI Everywhere = new(int.MinValue, int.MinValue, int.MaxValue, int.MaxValue);

    /// <summary>A hash of the groups and masks around the present object, which change how it looks.</summary>
    private int surroundings;

    /// <summary>
    /// The canvas, set to the coordinates of the object being drawn. Before an object draws on it, it should call Tell. Otherwise the whole
    /// screen is drawn anew in each frame.
    /// </summary>
    public SKCanvas Canvas
    {
        get
        {
            if (!hasTold) AddSilent();
            if (!isMatrixSet) canvas.SetMatrix(OnScreen(matrix));
            isMatrixSet = true;
            return canvas;
        }
    }

    public float Alpha { get; private set; } = 1;
    public SKColor Tint { get; private set; } = SKColors.White;

    /// <summary>Converts coordinates of the object being drawn to pixels of the window, as if nothing had been scrolled.</summary>
    public SKMatrix Matrix => matrix;

    /// <summary>
    /// How many pixels one canvas unit takes in this window, whatever an object's own scale is. Images are first made for this size.
    /// </summary>
    public float PixelsPerUnit { get; private set; } = 1;

    /// <summary>An object that has nothing to show yet, because its picture is still being drawn. Null if there is none.</summary>
    internal SceneObject? Late { get; set; }

    /// <summary>Whether the drawing only prepares images and doesn't reach the screen. Objects then draw all they may show later.</summary>
    internal bool IsAhead { get; private set; }

    /// <summary>Whether this frame is gone through for the second time: first its changes are found, then it is drawn.</summary>
    internal bool IsSecondTime { get; private set; }

    /// <summary>Whether there is no graphics card, so that each pixel costs time.</summary>
    internal bool IsOnProcessor => changes != null || IsSecondTime;

    /// <summary>
    /// Notes what the object is about to draw: the area, in its own coordinates, and a number that changes whenever the look does.
    /// </summary>
    public void Tell(in SKRect area, long look)
    {
        hasTold = true;
        Tell(area, look, matrix, scrolled);
    }

    /// <summary>
    /// Notes which pixels a round picture will cover: the box around the circle, not around its turned square, which would be larger.
    /// </summary>
    internal void TellRound(in SKRect area, long look, in SKMatrix place)
    {
        float radius = area.Width / 2;
        var middle = place.MapPoint(area.MidX, area.MidY);
        // A stretched circle is an ellipse that leans.
        var box = SKRect.Inflate(new(middle.X, middle.Y, middle.X, middle.Y),
            radius * new Vector2(place.ScaleX, place.SkewX).Length(), radius * new Vector2(place.SkewY, place.ScaleY).Length());
        Tell(box, HashCode.Combine(look, place), SKMatrix.Identity);
    }

    internal void Tell(in SKRect area, long look, in SKMatrix place, SKPointI moved = default)
    {
        if (changes == null) return;
        changes.Add(new(drawn, look, place, moved, area, HashCode.Combine(surroundings, Alpha, Tint), window));
    }

    /// <summary>
    /// Draws an image into the target rectangle, in the inherited colour. If the image rests and has exactly as many pixels as its place,
    /// it is put on whole pixels, which keeps it sharp.
    /// </summary>
    internal void DrawImage(SKImage image, in SKRect target, bool isResting)
    {
        bool isOnPixels = isResting && HasPixelsOf(image, target);
        if (changes != null)
        {
            Tell(target, image.UniqueId * 2L + (isOnPixels ? 1 : 0), matrix, scrolled);
            return;
        }
        if (isOnPixels)
        {
            bool isMirrored = matrix.ScaleX < 0;
            var corner = matrix.MapPoint(isMirrored ? target.Right : target.Left, target.Top);
            DrawOnPixels(image, new((int)MathF.Round(corner.X), (int)MathF.Round(corner.Y)), ImagePaint, isMirrored);
        }
        else if (matrix.SkewX == 0) Canvas.DrawImage(image, target, Smooth, ImagePaint);
        else
        {
            // Without this, the edges of a tilted image are stairs. Upright images that touch would show a seam with it.
            var paint = ImagePaint;
            paint.IsAntialias = true;
            Canvas.DrawImage(image, target, Smooth, paint);
            paint.IsAntialias = false;
        }
    }

    /// <summary>Draws an image with its living parts. The parts that are bent in this pose take their places in the image.</summary>
    internal void DrawAlive(SKImage image, Life life, in Pose pose, in SKRect target, bool isResting)
    {
        // An image that moves as a whole needs no living parts.
        if (!isResting || matrix.ScaleX < 0 || !HasPixelsOf(image, target))
        {
            DrawImage(image, target, isResting);
            return;
        }
        var place = matrix.MapPoint(target.Left, target.Top);
        var corner = new SKPointI((int)MathF.Round(place.X), (int)MathF.Round(place.Y));
        canvas.Save();
        for (int i = 0; i < life.Count; i++)
        {
            if (life.StepOf(i, pose) is not 0 and var step) DrawBent(image, life, i, step, corner);
        }
        DrawImage(image, target, isResting);
        canvas.Restore();
        isMatrixSet = false;
    }

    /// <summary>Draws one bent part of an image. Nothing else is drawn in its area until the canvas is restored.</summary>
    private void DrawBent(SKImage image, Life life, int index, int step, SKPointI corner)
    {
        var area = life.AreaOf(index);
        area.Offset(corner);
        if (changes != null)
        {
            Tell(area, HashCode.Combine(image.UniqueId, index, step), SKMatrix.Identity, scrolled);
            return;
        }
        DrawOnPixels(life.Show(image, index, step), area.Location, ImagePaint);
        area.Offset(scrolled);
        canvas.SetMatrix(SKMatrix.Identity);
        canvas.ClipRect(area, SKClipOperation.Difference);
    }

    /// <summary>
    /// Draws an image whose middle (in pixels) is stretched until the image fills the area, while its borders keep their shape. While it
    /// rests, it is put on whole pixels.
    /// </summary>
    internal void DrawStretched(
        SKImage image, in SKRectI middle, in SKRectI solid, in SKRect area, float pixelsPerUnit, bool isResting)
    {
        if (changes != null) Tell(area, image.UniqueId * 2L + (isResting ? 1 : 0), matrix, scrolled);
        var filter = SKFilterMode.Linear;
        var pixels = SKMatrix.CreateScale(pixelsPerUnit, pixelsPerUnit).MapRect(area);
        var place = SKMatrix.Concat(matrix, SKMatrix.CreateScale(1 / pixelsPerUnit, 1 / pixelsPerUnit));
        if (isResting && place is { SkewX: 0, SkewY: 0 } && Math.Abs(place.ScaleX - 1) < 0.001f && Math.Abs(place.ScaleY - 1) < 0.001f)
        {
            var exact = SKRect.Create(pixels.Left + place.TransX, pixels.Top + place.TransY, pixels.Width, pixels.Height);
            pixels = new SKRect(MathF.Round(exact.Left), MathF.Round(exact.Top), MathF.Round(exact.Right), MathF.Round(exact.Bottom));
            place = SKMatrix.Identity;
            // The stretched columns are all alike, so smoothing would change nothing, and take six times as long.
            filter = SKFilterMode.Nearest;
            if (changes != null) TellSolid(image, solid, pixels);
        }
        if (changes != null) return;
        canvas.SetMatrix(OnScreen(place));
        isMatrixSet = false;
        if (place.SkewX == 0) canvas.DrawImageNinePatch(image, middle, pixels, filter, ImagePaint);
        else
        {
            // If a tilted image were smoothed, its nine parts would show seams. Instead, half a pixel of its edges is cut off smoothly.
            canvas.Save();
            canvas.ClipRect(SKRect.Inflate(pixels, -0.5f, -0.5f), antialias: true);
            canvas.DrawImageNinePatch(image, middle, pixels, SKFilterMode.Linear, ImagePaint);
            canvas.Restore();
        }
    }

    /// <summary>Notes the opaque area of an image, which hides what lies behind. Nothing is noted inside a mask or a group.</summary>
    private void TellSolid(SKImage image, in SKRectI solid, in SKRect pixels)
    {
        if (solid.IsEmpty || isInImprint || surroundings != 0 || Alpha < 1 || Tint.Alpha < byte.MaxValue) return;
        var area = new SKRectI((int)pixels.Left + solid.Left, (int)pixels.Top + solid.Top,
            (int)pixels.Right - (image.Width - solid.Right), (int)pixels.Bottom - (image.Height - solid.Bottom));
        area.Offset(scrolled);
        changes!.AddSolid(drawn, area);
    }

    /// <summary>
    /// Fills a box with a tile that repeats side by side. The tile is as sharp as the window; shift moves the pattern, in pixels.
    /// </summary>
    internal void DrawTiles(SKImage tile, SKShader pattern, Vector2 shift, Vector2 size)
    {
        var box = new SKRect(0, 0, size.X, size.Y);
        Tell(box, HashCode.Combine(shift, tile.UniqueId));
        if (changes != null) return;
        canvas.Save();
        var unit = SKRect.Create(tile.Width / PixelsPerUnit, tile.Height / PixelsPerUnit);
        if (matrix.ScaleX > 0 && shift == Vector2.Round(shift) && HasPixelsOf(tile, unit)) DrawTilesOnPixels(tile, shift, box);
        else
        {
            Canvas.ClipRect(box);
            canvas.Scale(1 / PixelsPerUnit);
            canvas.Translate(shift.X, shift.Y);
            ImagePaint.Shader = pattern;
            canvas.DrawPaint(imagePaint);
            imagePaint.Shader = null;
        }
        canvas.Restore();
        isMatrixSet = false;
    }

    /// <summary>Fills a box with copies of a tile. That takes far less time than calculating the pattern for each pixel.</summary>
    private void DrawTilesOnPixels(SKImage tile, Vector2 shift, in SKRect box)
    {
        Canvas.ClipRect(box);
        var area = matrix.MapRect(box);
        int left = (int)MathF.Round(area.Left + shift.X), top = (int)MathF.Round(area.Top + shift.Y);
        for (int y = FirstTile(top, area.Top, tile.Height); y < area.Bottom; y += tile.Height)
            for (int x = FirstTile(left, area.Left, tile.Width); x < area.Right; x += tile.Width)
                DrawOnPixels(tile, new(x, y), ImagePaint);
    }

    /// <summary>Where the first tile begins that covers the edge of the box. The parameter "any" is where any other tile begins.</summary>
    private static int FirstTile(int any, float edge, int length) => any - (int)MathF.Ceiling((any - edge) / length) * length;

    internal void ClipRound(in SKRect area, float radius)
    {
        clip.SetRect(area, radius, radius);
        Canvas.ClipRoundRect(clip, antialias: true);
    }

    /// <summary>
    /// Begins a group: everything drawn until EndGroup fades and is tinted as one picture. Returns what EndGroup needs. With a known area
    /// the group takes less memory and time.
    /// </summary>
    internal OuterColor BeginGroup(SKRect? area = null)
    {
        var outer = new OuterColor(Alpha, Tint, surroundings);
        if (changes != null) canvas.Save();
        else if (area is { } known) Canvas.SaveLayer(known, ImagePaint);
        else Canvas.SaveLayer(ImagePaint);
        Alpha = 1;
        Tint = SKColors.White;
        surroundings = outer.GetHashCode();
        return outer;
    }

    internal void EndGroup(OuterColor outer)
    {
        (Alpha, Tint, surroundings) = outer;
        canvas.Restore();
        isMatrixSet = false;
    }

    /// <summary>Draws an object this many times without showing it. This makes the images that it needs, or begins to.</summary>
    internal void DrawUnseen(SceneObject sceneObject, Viewport viewport, int frames)
    {
        using var nothing = new SKNoDrawCanvas(1, 1);
        (Late, IsAhead) = (null, true);
        canvas = nothing;
        PixelsPerUnit = viewport.Scale;
        awaitedCover = null;
        layer = int.MaxValue;
        scrolled = default;
        (Alpha, Tint) = (1, SKColors.White);
        var window = WindowMatrix(viewport);
        SetMatrix(sceneObject.Parent is { } parent ? SKMatrix.Concat(window, parent.CanvasMatrix) : window);
        for (int frame = 0; frame < frames; frame++) Draw(sceneObject);
        IsAhead = false;
    }

    internal void DrawUnseen(LayerOrder order, Viewport viewport)
    {
        using var nothing = new SKNoDrawCanvas(1, 1);
        IsAhead = true;
        Draw(nothing, viewport, order);
        IsAhead = false;
    }

    /// <summary>Draws the children of an object into their own image, however the object stands. Can't be called while drawing.</summary>
    internal SKImage Photograph(SceneObject sceneObject, float pixelsPerUnit, float sharpness)
    {
        var size = sceneObject.Size;
        var pixels = Vector2.Max(Vector2.One, Vector2.Round(size * pixelsPerUnit * sharpness));
        using var surface = SKSurface.Create(new SKImageInfo((int)pixels.X, (int)pixels.Y));
        // The children show the images that they have. With fewer pixels per unit, they would draw new ones.
        (canvas, PixelsPerUnit, awaitedCover, layer, scrolled) = (surface.Canvas, pixelsPerUnit, null, int.MaxValue, default);
        (Alpha, Tint) = (1, SKColors.White);
        SetMatrix(SKMatrix.CreateScale(pixels.X / size.X, pixels.Y / size.Y));
        DrawChildren(sceneObject);
        return surface.Snapshot();
    }

    /// <summary>The colour that the objects inherited before a group began. EndGroup brings it back.</summary>
    internal readonly record struct OuterColor(float Alpha, SKColor Tint, int Surroundings);

    /// <summary>Goes through the frame without drawing, and notes what each object would draw.</summary>
    internal void Look(Changes noted, Viewport viewport, LayerOrder order)
    {
        changes = noted;
        Draw(nowhere, viewport, order);
        changes = null;
    }

    /// <summary>Draws the frame that Look has gone through. If there is a cover, drawing begins with it: it hides all behind it.</summary>
    internal void DrawSeen(SKCanvas target, Viewport viewport, LayerOrder order, SceneObject? cover)
    {
        IsSecondTime = true;
        Draw(target, viewport, order, cover);
        IsSecondTime = false;
    }

    internal void Draw(SKCanvas target, Viewport viewport, LayerOrder order, SceneObject? cover = null)
    {
        canvas = target;
        PixelsPerUnit = viewport.Scale;
        awaitedCover = cover ?? order.Cover;
        Late = null;
        scrolled = default;
        var window = WindowMatrix(viewport);
        SetMatrix(window);
        canvas.Save();
        hasTold = true;
        Canvas.ClipRect(new SKRect(0, 0, GameHost.CanvasSize.X, GameHost.CanvasSize.Y));
        for (int i = 0; i < order.Count; i++)
        {
            (var root, layer, Alpha, Tint) = order[i];
            SetMatrix(root.Parent == null ? window : SKMatrix.Concat(window, root.Parent.CanvasMatrix));
            if (Alpha > 0) Draw(root);
        }
        canvas.Restore();
    }

    private void Draw(SceneObject sceneObject)
    {
        if (!sceneObject.IsLive || sceneObject.IsOutOfSight || sceneObject.Layer > layer) return;
        // An object that hasn't faded in yet is drawn ahead with all its children.
        if ((sceneObject.Alpha <= 0 || sceneObject.Tint.Alpha == 0) && !IsAhead) return;
        if (sceneObject == awaitedCover) awaitedCover = null;
        if (awaitedCover?.IsBelow(sceneObject) == false || LayerOrder.IsOffScreen(sceneObject)) return;
        var (outerMatrix, outerScrolled, outerAlpha, outerTint, outerSaves) = (matrix, scrolled, Alpha, Tint, canvas.SaveCount);
        var place = sceneObject.LocalMatrix;
        if (sceneObject.IsScrolled && matrix is { SkewX: 0, SkewY: 0 } && place is { ScaleX: 1, ScaleY: 1, SkewX: 0 })
            scrolled += ToPixels(new(place.TransX, place.TransY));
        else SetMatrix(SKMatrix.Concat(outerMatrix, place));
        Alpha *= sceneObject.Alpha;
        if (sceneObject.Tint != SKColors.White) Tint = Colors.Multiply(Tint, sceneObject.Tint);

        try
        {
            if (sceneObject.Imprint is not { } imprint) DrawWhole(sceneObject);
            else if (changes != null) Look(sceneObject, imprint);
            else if (IsSecondTime && imprint.IsSteady) DrawPrinted(sceneObject, imprint);
            else DrawWhole(sceneObject);
        }
        catch (Exception exception)
        {
            sceneObject.IsUndrawable = true;
            canvas.RestoreToCount(outerSaves);
            sceneObject.Game.Report(exception);
        }

        Alpha = outerAlpha;
        Tint = outerTint;
        scrolled = outerScrolled;
        SetMatrix(outerMatrix);
    }

    private void DrawWhole(SceneObject sceneObject)
    {
        (drawn, hasTold) = (sceneObject, false);
        if (!sceneObject.IsUndrawable) sceneObject.Draw(this);
        var (isTold, outerSurroundings, outerWindow) = (hasTold, surroundings, window);
        if (sceneObject.ClipsChildren) surroundings = HashCode.Combine(surroundings, sceneObject);
        if (changes != null && sceneObject is Mask mask) window = SKRectI.Intersect(window, OnScreen(mask.Area));
        DrawChildren(sceneObject);
        (surroundings, window) = (outerSurroundings, outerWindow);
        (drawn, hasTold) = (sceneObject, isTold);
        if (!sceneObject.IsUndrawable) sceneObject.DrawOver(this);
    }

    /// <summary>Notes what an object with its own image draws. If its look hasn't changed, it counts as a single drawn thing.</summary>
    private void Look(SceneObject sceneObject, Imprint imprint)
    {
        (int first, bool isOuterSilent, bool isOuterImprint) = (changes!.Count, isAnySilent, isInImprint);
        (isAnySilent, isInImprint) = (false, true);
        DrawWhole(sceneObject);
        var (look, area) = changes.Sum(first, scrolled);
        imprint.Follow(isAnySilent ? null : look, area, scrolled);
        if (imprint.IsSteady) changes.Replace(first, new(sceneObject, look, SKMatrix.Identity, scrolled, imprint.Area, 0, window));
        (isAnySilent, isInImprint) = (isAnySilent || isOuterSilent, isOuterImprint);
    }

    private void DrawPrinted(SceneObject sceneObject, Imprint imprint)
    {
        canvas.SetMatrix(OnScreen(SKMatrix.Identity));
        isMatrixSet = false;
        bool isDrawn = !canvas.QuickReject(imprint.Area);
        if (isDrawn) imprint.NoteDrawing();
        if (isDrawn && !imprint.IsUseful)
        {
            DrawWhole(sceneObject);
            return;
        }
        // The object that covers the screen may be part of this image, and is reached with it.
        if (awaitedCover?.IsBelow(sceneObject) == true) awaitedCover = null;
        if (!isDrawn) return;
        if (imprint.Image == null)
        {
            var (outerCanvas, outerScrolled) = (canvas, scrolled);
            using var surface = imprint.CreateSurface();
            (canvas, scrolled) = (surface.Canvas, new(-imprint.Area.Left, -imprint.Area.Top));
            DrawWhole(sceneObject);
            (canvas, scrolled) = (outerCanvas, outerScrolled);
            imprint.Image = surface.Snapshot();
        }
        DrawOnPixels(imprint.Image, imprint.Area.Location, paint: null);
    }

    private void DrawOnPixels(SKImage image, SKPointI corner, SKPaint? paint, bool isMirrored = false)
    {
        corner += scrolled;
        canvas.SetMatrix(isMirrored ? new SKMatrix(-1, 0, 2 * corner.X + image.Width, 0, 1, 0, 0, 0, 1) : SKMatrix.Identity);
        isMatrixSet = false;
        canvas.DrawImage(image, corner.X, corner.Y, Exact, paint);
    }

    private void AddSilent()
    {
        isAnySilent = true;
        changes?.AddEverywhere();
    }

    /// <summary>Converts a distance from units of the object being drawn to whole pixels.</summary>
    private SKPointI ToPixels(Vector2 way) => new((int)MathF.Round(way.X * matrix.ScaleX), (int)MathF.Round(way.Y * matrix.ScaleY));

    private SKRectI OnScreen(in SKRect area)
    {
        var pixels = SKRectI.Ceiling(matrix.MapRect(area), outwards: true);
        pixels.Offset(scrolled);
        return pixels;
    }

    private SKMatrix OnScreen(SKMatrix place)
    {
        place.TransX += scrolled.X;
        place.TransY += scrolled.Y;
        return place;
    }

    private void DrawChildren(SceneObject sceneObject)
    {
        if (sceneObject.Children.Count == 0) return;
        var inner = matrix;
        foreach (var child in sceneObject.Children) Draw(child);
        SetMatrix(inner);
    }

    /// <summary>The paint for images, in the inherited colour.</summary>
    private SKPaint ImagePaint
    {
        get
        {
            byte alpha = (byte)(Alpha * Tint.Alpha + 0.5f);
            if (alpha != paintAlpha) imagePaint.Color = SKColors.White.WithAlpha(paintAlpha = alpha);
            if (Tint.WithAlpha(255) != paintTint) imagePaint.ColorFilter = TintFilter(paintTint = Tint.WithAlpha(255));
            return imagePaint;
        }
    }

    private SKColorFilter? TintFilter(SKColor tint)
    {
        if (tint == SKColors.White) return null;
        if (tintFilters.TryGetValue(tint, out var known)) return known;
        if (tintFilters.Count >= 256) tintFilters.Clear();
        return tintFilters[tint] = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
    }

    /// <summary>Whether the target is exactly as large on the screen as the image has pixels. The image may be mirrored.</summary>
    private bool HasPixelsOf(SKImage image, in SKRect target) =>
        matrix.SkewX == 0 && matrix.SkewY == 0
        && Math.Abs(target.Width * Math.Abs(matrix.ScaleX) - image.Width) < 0.01f
        && Math.Abs(target.Height * matrix.ScaleY - image.Height) < 0.01f;

    private static SKMatrix WindowMatrix(Viewport viewport) =>
        new(viewport.Scale * viewport.Zoom, 0, viewport.Offset.X, 0, viewport.Scale * viewport.Zoom, viewport.Offset.Y, 0, 0, 1);

    private void SetMatrix(in SKMatrix value)
    {
        matrix = value;
        isMatrixSet = false;
    }
}
