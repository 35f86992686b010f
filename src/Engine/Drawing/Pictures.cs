using System.Collections.Concurrent;
using System.Numerics;
using System.Text;
using System.Xml.Linq;
using SkiaSharp;
using Svg;
using Svg.Skia;

namespace Bistro.Engine;

/// <summary>
/// All pictures of a game, each rasterised once at the size it is shown. Those not seen for longest make room for new ones.
/// </summary>
public sealed class Pictures : IDisposable
{
    /// <summary>The images may take as much memory as that many pictures of the whole window, within these bounds.</summary>
    private const long WindowsKept = 28, FewestBytes = 48 << 20, MostBytes = 160 << 20;

    private static readonly string[] Endings = ["", ".svg", ".png", ".jpg"];

    /// <summary>The reader of SVG files does one thing at a time.</summary>
    internal static readonly Lock SvgReader = new();

    private readonly GameHost game;
    private readonly Dictionary<(Drawing, Vector2, float), Raster> rasters = [];
    private readonly ConcurrentDictionary<(string Source, string Layers), PictureContent> contents = new();
    private readonly ConcurrentDictionary<string, string> aliases = new();
    private readonly ConcurrentQueue<Raster> madeBeside = new();
    private long bytes;

    internal Pictures(GameHost game) => this.game = game;

    /// <summary>
    /// With this, files are read beside the game and appear when they are ready. Without it (in tests) every frame is complete.
    /// </summary>
    public bool LoadsInBackground { get; set; }

    /// <summary>How many images have been made so far.</summary>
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
    /// What a Picture with that source shows, for objects that change quickly between several.
    /// It can be smeared upwards and downwards by about that many units, as if it rushed by; its box should be higher then.
    /// </summary>
    public Drawing FromFile(string source, float blurHeight = 0) =>
        new PictureFile(this, source, PictureFit.Inside, IsGray: false, blurHeight);

    /// <summary>Lets a second name stand for a picture, such as the one that texts use for it.</summary>
    public void Alias(string name, string source) => aliases[name] = source;

    public bool Has(string source) => FindFile(source) != null;

    /// <summary>This reads the file.</summary>
    public bool HasLayers(string source, string layers) =>
        FindFile(source) is { } file && IsSvg(file) && SvgLayers.Has(file, layers);

    /// <summary>Draws the image for that size in units ahead, so that it is there when it is first shown.</summary>
    public void Prepare(Drawing drawing, Vector2 size) => Get(drawing, size, game.Input.Viewport.Scale);

    /// <summary>Reads the file beside the game, so that it can be drawn at once when it is first shown.</summary>
    public void Preload(string source) => Task.Run(() => Open(source));

    /// <summary>The file has changed: all that show it get the new picture.</summary>
    public void Forget(string source)
    {
        contents.TryRemove((source, ""), out _);
        foreach (var key in rasters.Keys.Where(key => key.Item1 is PictureFile file && file.Source == source).ToArray()) Drop(key);
    }

    /// <summary>Drops all images that aren't on the screen.</summary>
    public void DropUnseen() => DropUnseen(downTo: 0);

    /// <summary>The image of a drawing for that size in units. Ask again when it was dropped.</summary>
    internal Raster Get(Drawing drawing, Vector2 size, float pixelsPerUnit, bool canWait = false)
    {
        var raster = Find(drawing, size, pixelsPerUnit);
        Draw(raster, canWait);
        return raster;
    }

    /// <summary>The same, but it may still have to be drawn.</summary>
    internal Raster Find(Drawing drawing, Vector2 size, float pixelsPerUnit)
    {
        var key = (drawing, Raster.SizeToDraw(drawing, size, pixelsPerUnit), pixelsPerUnit);
        if (rasters.TryGetValue(key, out var known)) return known;

        var raster = rasters[key] = new Raster(drawing, key.Item2, pixelsPerUnit) { LastFrame = game.Time.FrameCount };
        RasterCount++;
        MakeRoom(raster.Bytes);
        return raster;
    }

    /// <summary>
    /// Makes the image, unless it is there. One that can wait is drawn beside the game, as slow drawings always are.
    /// </summary>
    internal void Draw(Raster raster, bool canWait)
    {
        if (!raster.IsAwaited) return;
        if (!LoadsInBackground || !(canWait || raster.IsSlow)) raster.Draw(game);
        else if (!raster.IsOnItsWay) DrawBeside(raster);
    }

    /// <summary>
    /// Lets the images appear that were made beside the last frame. A frame is gone through twice, to see what has changed and to draw
    /// that, so nothing may come in between.
    /// </summary>
    internal void ShowMade()
    {
        while (madeBeside.TryDequeue(out var raster)) raster.Appear();
    }

    /// <summary>
    /// Our own drawings show others. A downloaded one could name any file or address, and the reader would wait for it.
    /// Said anew within the SvgReader's lock, before each reading.
    /// </summary>
    internal static void AllowReferences(ExternalType kinds) =>
        SvgDocument.ResolveExternalImages = SvgDocument.ResolveExternalElements = kinds;

    /// <summary>Reads a picture file, or gives a placeholder that nobody overlooks.</summary>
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
            Log.Write($"There is no picture {source}", "Pictures");
        }
        catch (Exception exception)
        {
            Log.Write($"The picture {source} can't be read: {exception.Message}", "Pictures");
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
        // Not by its name: Skia would keep the file open, and Windows then lets nobody replace it.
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

    /// <summary>Counts what an image takes, and drops others for it that aren't on the screen.</summary>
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
        // What was read of the file is as large as the image. Who shows it again reads it again.
        if (key.Item1 is PictureFile file) contents.TryRemove((file.Source, file.Layers), out _);
    }
}
