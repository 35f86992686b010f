using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>In which direction a picture fills up.</summary>
public enum FillDirection
{
    LeftToRight,
    BottomUp,

    /// <summary>The picture fills up clockwise, starting at the top.</summary>
    Radial,
}

/// <summary>Shows a picture. Source is the name of a file below content/pictures, or the full path of a file.</summary>
public class Picture : SceneObject
{
    private Drawing? drawing;
    private Raster? wanted, shown;
    private Sharpness sharpness;

    public string Source { get; set => Set(ref field, value); } = "";
    public PictureFit Fit { get; set => Set(ref field, value); }

    /// <summary>
    /// The layers of an SVG file that are shown, with blanks between them: "stage1 stage2 smoke". Empty shows the file as it is. A layer is
    /// a group with an id at the top level of the file; what is in no layer is always shown.
    /// </summary>
    public string ShownLayers { get; set => Set(ref field, value); } = "";

    public bool IsGray { get; set => Set(ref field, value); }

    /// <summary>Colours the picture as Tint does, but only once, when its image is drawn. It is meant for a colour that stays.</summary>
    public SKColor Dye { get; set => Set(ref field, value); } = SKColors.White;

    /// <summary>How strong the picture's colours are: 1 is unchanged, and more brings back colours that a dye has weakened.</summary>
    public float Vividness { get; set => Set(ref field, value); } = 1;

    /// <summary>How much of the picture is shown, from 0 to 1.</summary>
    public float Filled { get; set; } = 1;
    public FillDirection FillDirection { get; set; }

    /// <summary>
    /// Whether the picture moves only by whole pixels if there is no graphics card. That is ten times as fast, and nobody sees it on large
    /// pictures with soft edges.
    /// </summary>
    public bool MovesByPixels { get; init; }

    /// <summary>How the living parts of the drawing stand at this moment, such as a plant that sways or an eye that blinks.</summary>
    public Pose Pose { get; set; }

    /// <summary>Shows another picture. Nothing is shown until it is drawn, whereas a new Source keeps the old picture until then.</summary>
    public void Show(string source)
    {
        if (source != Source) shown = null;
        Source = source;
    }

    /// <summary>Draws the picture's present look ahead, so that it is ready when this picture, or an equal one, is first shown.</summary>
    public void Prepare()
    {
        if (CreateDrawing() is { } look) Game.Pictures.Prepare(look, Size);
    }

    /// <summary>Creates what is shown. By default that is the file named by Source. Null shows nothing.</summary>
    protected virtual Drawing? CreateDrawing() =>
        Source == "" ? null : new PictureFile(Game.Pictures, Source, Fit, IsGray, BlurHeight: 0, ShownLayers) { Dye = Dye, Vividness = Vividness };

    /// <summary>Must be called when the picture's look has changed, so that it is drawn anew.</summary>
    protected void Redraw() => drawing = null;

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Redraw();
    }

    protected internal override void Draw(Painter painter)
    {
        if (Filled <= 0) return;
        sharpness.Follow(painter, Size);
        if (FindRaster(canWait: painter.IsAhead) is not { } found) return;
        if (wanted!.IsAwaited && !found.Shows(drawing!)) painter.Late = this;
        if (Filled >= 1)
        {
            found.Show(painter, Size, sharpness.IsResting || (MovesByPixels && painter.IsOnProcessor), pose: Pose);
            return;
        }
        painter.Tell(new SKRect(0, 0, Size.X, Size.Y), HashCode.Combine(Filled, FillDirection));
        ClipToFilled(painter.Canvas);
        found.Show(painter, Size, sharpness.IsResting, isCut: true);
        painter.Canvas.Restore();
    }

    protected internal override bool IsPaintedAt(Vector2 canvasPoint) =>
        Contains(canvasPoint) && (shown?.AlphaAt(ToLocal(canvasPoint), Size) ?? 1) >= 0.5f;

    /// <summary>The image of the picture's present look, or of the former one until the new one is ready. Null if there is none.</summary>
    private Raster? FindRaster(bool canWait)
    {
        if (drawing == null || wanted is null or { IsDropped: true } || sharpness.HasChanged)
        {
            drawing ??= CreateDrawing();
            if (drawing == null) return null;
            wanted = Game.Pictures.Find(drawing, sharpness.Size, sharpness.PixelsPerUnit);
        }
        Game.Pictures.Draw(wanted, canWait || shown?.CanStandInFor(wanted) == true);
        if (wanted.Image != null) shown = wanted;
        shown ??= wanted;
        wanted.LastFrame = shown.LastFrame = Game.Time.FrameCount;
        return shown;
    }

    private void ClipToFilled(SKCanvas canvas)
    {
        canvas.Save();
        var area = new SKRect(0, 0, Size.X, Size.Y);
        switch (FillDirection)
        {
            case FillDirection.LeftToRight: canvas.ClipRect(area with { Right = area.Right * Filled }, antialias: true); break;
            case FillDirection.BottomUp: canvas.ClipRect(area with { Top = area.Bottom * (1 - Filled) }, antialias: true); break;
            case FillDirection.Radial:
                using (var pie = new SKPathBuilder())
                {
                    pie.MoveTo(area.MidX, area.MidY);
                    pie.ArcTo(SKRect.Inflate(area, area.Width, area.Height), -90, 360 * Filled, false);
                    pie.Close();
                    using var path = pie.Detach();
                    canvas.ClipPath(path, antialias: true);
                }
                break;
        }
    }
}
