using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Fills its box with a picture that is repeated side by side: wallpaper, water, a belt.</summary>
public class TiledPicture : SceneObject
{
    private Drawing? drawing;
    private Raster? raster;
    private Vector2 rasterPixels;
    private SKShader? shader;

    public string Source { get; set { field = value; drawing = null; } } = "";

    /// <summary>The layers of an SVG file that are shown, with blanks between them. Empty shows the file as it is.</summary>
    public string ShownLayers
    {
        get;
        set
        {
            if (field == value) return;
            (field, drawing) = (value, null);
        }
    } = "";

    public Vector2 TileSize { get; set; } = new(128);

    /// <summary>How far the pattern is moved, in units. Drift moves it further with time.</summary>
    public Vector2 Offset { get; set; }
    public Vector2 Drift { get; set; }

    protected internal override bool IsPaintedAt(Vector2 canvasPoint) => Contains(canvasPoint);

    protected internal override void Draw(Painter painter)
    {
        if (Source == "") return;
        // A tile of whole pixels has no seam.
        var pixels = Vector2.Max(Vector2.One, Vector2.Round(TileSize * painter.PixelsPerUnit));
        if (drawing == null || pixels != rasterPixels || raster!.IsDropped) FindRaster(pixels);
        raster!.LastFrame = Game.Time.FrameCount;
        shader ??= raster.Image?.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, Painter.Smooth);
        if (shader == null)
        {
            if (raster.IsAwaited) painter.Late = this;
            return;
        }

        // A drift is slow, so whole pixels would be seen as steps. All other movement goes by whole pixels, like a scrolled list.
        float scale = painter.PixelsPerUnit;
        double now = Game.Time.Now;
        var drifted = new Vector2((float)(Drift.X * scale * now % pixels.X), (float)(Drift.Y * scale * now % pixels.Y));
        painter.DrawTiles(raster.Image!, shader, Vector2.Round(Offset * scale) + drifted, Size);
    }

    protected override void OnDestroyed() => shader?.Dispose();

    private void FindRaster(Vector2 pixels)
    {
        drawing ??= new PictureFile(Game.Pictures, Source, PictureFit.Stretch, IsGray: false, BlurHeight: 0, ShownLayers);
        raster = Game.Pictures.Get(drawing, rasterPixels = pixels, pixelsPerUnit: 1);
        shader?.Dispose();
        shader = null;
    }
}
