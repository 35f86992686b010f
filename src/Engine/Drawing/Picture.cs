using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Which way a picture fills up.</summary>
public enum FillDirection
{
    LeftToRight,
    BottomUp,

    /// <summary>Clockwise from the top.</summary>
    Radial,
}

/// <summary>Shows a picture: Source names a file below content/pictures, or is the full path of one.</summary>
public class Picture : SceneObject
{
    private Drawing? drawing;
    private Raster? wanted, shown;
    private Sharpness sharpness;

    public string Source { get; set => Set(ref field, value); } = "";
    public PictureFit Fit { get; set => Set(ref field, value); }

    /// <summary>
    /// The layers of an SVG file to show, with blanks between them: "stage1 stage2 smoke". Empty shows the file as it is.
    /// A layer is a group with an id at the top of the file; what is in no layer is always shown.
    /// </summary>
    public string ShownLayers { get; set => Set(ref field, value); } = "";

    public bool IsGray { get; set => Set(ref field, value); }

    /// <summary>
    /// Colours the picture as a Tint does, but once, when its image is drawn: for a colour that stays. What is grey stays grey.
    /// </summary>
    public SKColor Dye { get; set => Set(ref field, value); } = SKColors.White;

    /// <summary>How strong the dyed colours are: 1 leaves them, and more brings back what a dye takes from grass and bricks.</summary>
    public float Vividness { get; set => Set(ref field, value); } = 1;

    /// <summary>How much of the picture is shown, from 0 to 1, and from where it fills up.</summary>
    public float Filled { get; set; } = 1;
    public FillDirection FillDirection { get; set; }

    /// <summary>
    /// For large soft things that seldom stand still: without a graphics card they go by whole pixels, which takes a tenth of the time.
    /// </summary>
    public bool MovesByPixels { get; init; }

    /// <summary>What the living parts of the drawing do just now.</summary>
    public Pose Pose { get; set; }

    /// <summary>Shows another file. Where a new Source leaves the old picture until the new one is drawn, this leaves nothing.</summary>
    public void Show(string source)
    {
        if (source != Source) shown = null;
        Source = source;
    }

    /// <summary>Draws the present look ahead, so that it is there when this picture, or one like it, is first shown.</summary>
    public void Prepare()
    {
        if (CreateDrawing() is { } look) Game.Pictures.Prepare(look, Size);
    }

    /// <summary>What is shown: the file, unless a kind of picture draws itself.</summary>
    protected virtual Drawing? CreateDrawing() =>
        Source == "" ? null : new PictureFile(Game.Pictures, Source, Fit, IsGray, BlurHeight: 0, ShownLayers) { Dye = Dye, Vividness = Vividness };

    /// <summary>The look changed and is drawn anew.</summary>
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

    /// <summary>The image for the present look, or the one before as long as that isn't ready.</summary>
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
