using System.Collections.Concurrent;
using System.Numerics;
using System.Text;
using System.Xml.Linq;
using SkiaSharp;
using Svg;
using Svg.Skia;

namespace Bistro.Engine;

/// <summary>
/// All pictures of the game, each drawn once for the size at which it is shown. Those not shown for longest make room for new ones.
/// </summary>
public sealed class Pictures : IDisposable
{
    /// <summary>All images together may take as much memory as this many pictures of the whole window, within these bounds.</summary>
    private const long WindowsKept = 28, FewestBytes = 48 << 20, MostBytes = 160 << 20;

    private static readonly string[] Endings = ["", ".svg", ".png", ".jpg"];

    /// <summary>Must be held while the SVG library reads a file, because it can read only one at a time.</summary>
    internal static readonly Lock SvgReader = new();

    private readonly GameHost game;
    private readonly Dictionary<(Drawing, Vector2, float), Raster> rasters = [];
    private readonly ConcurrentDictionary<(string Source, string Layers), PictureContent> contents = new();
    private readonly ConcurrentDictionary<string, string> aliases = new();
    private readonly ConcurrentQueue<Raster> madeBeside = new();
    private long bytes;

    internal Pictures(GameHost game) => this.game = game;

    /// <summary>
    /// Whether pictures are read on another thread and appear when they are ready. Otherwise, as in tests, each frame waits for them.
    /// </summary>
    public bool LoadsInBackground { get; set; }

    /// <summary>How many images have been created so far.</summary>
    public int RasterCount { get; private set; }

    internal Loader Loader { get; } = new();
    internal TextImages TextImages { get; } = new();

    private long MaxBytes
    {
        get
        {
            var window = GameHost.CanvasSize * game.Input.Viewport.Scale;
            return Math.Clamp(WindowsKept * (long)(window.X * window.Y) * 4, FewestBytes, MostBytes);
        }
    }

    /// <summary>
    /// The drawing that a Picture with this source shows. It is for objects that change quickly between several pictures, such as the
    /// symbols of a reel. BlurHeight smears it upwards and downwards by about that many units; its box should be higher then.
    /// </summary>
    public Drawing FromFile(string source, float blurHeight = 0) =>
        new PictureFile(this, source, PictureFit.Inside, IsGray: false, blurHeight);

    /// <summary>Gives a picture a second name, such as the one that texts use for it.</summary>
    public void Alias(string name, string source) => aliases[name] = source;

    public bool Has(string source) => FindFile(source) != null;

    /// <summary>Whether the SVG file has all these layers, which are named with blanks between them. Reads the file each time.</summary>
    public bool HasLayers(string source, string layers) =>
        FindFile(source) is { } file && IsSvg(file) && SvgLayers.Has(file, layers);

    /// <summary>Makes the image of a drawing ahead, so that it is ready when it is first shown. The size is in units.</summary>
    public void Prepare(Drawing drawing, Vector2 size) => Get(drawing, size, game.Input.Viewport.Scale);

    /// <summary>Reads a picture file on another thread, so that the picture can be drawn at once when it is first shown.</summary>
    public void Preload(string source) => Task.Run(() => Open(source));

    /// <summary>Must be called when a picture file has changed: all objects that show it then get the new picture.</summary>
    public void Forget(string source)
    {
        contents.TryRemove((source, ""), out _);
        foreach (var key in rasters.Keys.Where(key => key.Item1 is PictureFile file && file.Source == source).ToArray()) Drop(key);
    }

    /// <summary>Drops all images that aren't on the screen.</summary>
    public void DropUnseen() => DropUnseen(downTo: 0);

    /// <summary>The image of a drawing for this size in units. With canWait, another thread draws it, and it appears later.</summary>
    internal Raster Get(Drawing drawing, Vector2 size, float pixelsPerUnit, bool canWait = false)
    {
        var raster = Find(drawing, size, pixelsPerUnit);
        Draw(raster, canWait);
        return raster;
    }

    /// <summary>Finds or creates the image of a drawing for this size in units, but doesn't draw it yet.</summary>
    internal Raster Find(Drawing drawing, Vector2 size, float pixelsPerUnit)
    {
        var key = (drawing, Raster.SizeToDraw(drawing, size, pixelsPerUnit), pixelsPerUnit);
        if (rasters.TryGetValue(key, out var known)) return known;

        var raster = rasters[key] = new Raster(drawing, key.Item2, pixelsPerUnit) { LastFrame = game.Time.FrameCount };
        RasterCount++;
        MakeRoom(raster.Bytes);
        return raster;
    }

    /// <summary>Draws the image, unless that is done. If it can wait or is slow to draw, another thread does it.</summary>
    internal void Draw(Raster raster, bool canWait)
    {
        if (!raster.IsAwaited) return;
        if (!LoadsInBackground || !(canWait || raster.IsSlow)) raster.Draw(game);
        else if (!raster.IsOnItsWay) DrawBeside(raster);
    }

    /// <summary>
    /// Lets the images appear that other threads have finished. Called before a frame: each frame is gone through twice, and both times
    /// must find the same images.
    /// </summary>
    internal void ShowMade()
    {
        while (madeBeside.TryDequeue(out var raster)) raster.Appear();
    }

    /// <summary>
    /// Sets which other files an SVG file may show. Our own drawings may, but a downloaded one could name any file or address. Must be
    /// called within the SvgReader's lock before each reading.
    /// </summary>
    internal static void AllowReferences(ExternalType kinds) =>
        SvgDocument.ResolveExternalImages = SvgDocument.ResolveExternalElements = kinds;

    /// <summary>Reads a picture file. If it can't be read, the result is a placeholder that nobody overlooks.</summary>
    internal PictureContent Open(string source, string layers = "") =>
        contents.GetOrAdd((source, layers), key => Read(key.Source, key.Layers));

    public void Dispose()
    {
        foreach (var raster in rasters.Values) raster.Drop();
        rasters.Clear();
        Loader.Dispose();
    }

    private PictureContent Read(string source, string layers)
    {
        try
        {
            if (FindFile(source) is { } file) return IsSvg(file) ? ReadSvg(file, layers) : ReadPixels(file);
            Log.Error($"There is no picture {source}", "Pictures");
        }
        catch (Exception exception)
        {
            Log.Error($"The picture {source} can't be read: {exception.Message}", "Pictures");
        }
        return new PictureContent(new SKSize(64, 64), DrawPlaceholder);
    }

    private string? FindFile(string source) =>
        ContentFolder.Of(game, "pictures").Find(aliases.GetValueOrDefault(source, source), Endings);

    private PictureContent ReadSvg(string file, string layers)
    {
        var drawing = layers == "" ? SvgLayers.Whole(file) : SvgLayers.Choose(file, layers);
        var life = LivingPart.Take(drawing);
        var picture = QuickSvg.Read(drawing) ?? ReadAnySvg(drawing, file) ?? throw new InvalidDataException("it is no SVG");
        var area = picture.CullRect;
        return new PictureContent(area.Size, canvas => canvas.DrawPicture(picture, -area.Left, -area.Top)) { Life = life };
    }

    private SKPicture? ReadAnySvg(XElement drawing, string file)
    {
        using var text = new MemoryStream(Encoding.UTF8.GetBytes(drawing.ToString(SaveOptions.DisableFormatting)));
        lock (SvgReader)
        {
            bool isOurs = file.StartsWith(game.Options.ContentFolder, StringComparison.Ordinal);
            AllowReferences(isOurs ? ExternalType.Local : ExternalType.None);
            return new SKSvg().Load(text, null, new Uri(file));
        }
    }

    private static bool IsSvg(string file) => file.EndsWith(".svg", StringComparison.Ordinal);

    private static PictureContent ReadPixels(string file)
    {
        // The file isn't opened by its name: Skia would keep it open, and Windows then lets nobody replace it.
        var image = SKImage.FromEncodedData(File.ReadAllBytes(file)) ?? throw new InvalidDataException("it is no picture");
        var sampling = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        return new PictureContent(new SKSize(image.Width, image.Height), canvas => canvas.DrawImage(image, 0, 0, sampling));
    }

    private static void DrawPlaceholder(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = new SKColor(0xFF, 0x00, 0xC8), IsAntialias = true, StrokeWidth = 6 };
        canvas.DrawRect(0, 0, 64, 64, paint);
        paint.Color = SKColors.White;
        canvas.DrawLine(12, 12, 52, 52, paint);
        canvas.DrawLine(52, 12, 12, 52, paint);
    }

    private void DrawBeside(Raster raster)
    {
        raster.IsOnItsWay = true;
        Loader.Now(() =>
        {
            raster.Make(game);
            madeBeside.Enqueue(raster);
        });
    }

    /// <summary>Counts the memory of a new image. If all images take too much, those that aren't on the screen are dropped.</summary>
    internal void MakeRoom(long needed)
    {
        bytes += needed;
        if (bytes > MaxBytes) DropUnseen(MaxBytes * 3 / 4);
    }

    private void DropUnseen(long downTo)
    {
        int justShown = game.Time.FrameCount - 2;
        foreach (var (key, raster) in rasters.OrderBy(pair => pair.Value.LastFrame).ToArray())
        {
            if (bytes <= downTo || raster.LastFrame >= justShown) break;
            Drop(key);
        }
    }

    private void Drop((Drawing, Vector2, float) key)
    {
        if (!rasters.Remove(key, out var raster)) return;
        bytes -= raster.Bytes;
        raster.Drop();
        // The content of the file takes as much memory as the image. Whoever shows the picture again reads the file again.
        if (key.Item1 is PictureFile file) contents.TryRemove((file.Source, file.Layers), out _);
    }
}
