using System.Collections.Concurrent;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Bistro.Engine;

/// <summary>The drawing that a skeleton moves. Each group with an id is a part.</summary>
internal sealed class SkeletonArt
{
    /// <summary>By their text, so that each is read once, whichever game asks and wherever it was downloaded to.</summary>
    private static readonly ConcurrentDictionary<string, SkeletonArt> Known = new();

    private readonly string text, path;
    private readonly ConcurrentDictionary<string, SkeletonPart> parts = new();
    private QuickSvg? drawing;
    private SKSvg? svg;

    /// <summary>Reads no more than the size: the rest takes a while, and waits for the first part that is asked for.</summary>
    private SkeletonArt(string text, string path)
    {
        (this.text, this.path) = (text, path);
        using var reader = XmlReader.Create(new StringReader(text));
        reader.MoveToContent();
        Size = reader["viewBox"]?.Split(' ') is ["0", "0", var width, var height]
            ? new Vector2(XmlConvert.ToSingle(width), XmlConvert.ToSingle(height))
            : throw new InvalidDataException($"{path}: the drawing of a skeleton needs a viewBox that begins at 0 0");
    }

    public Vector2 Size { get; }

    public SkeletonPart this[string id] => parts.TryGetValue(id, out var part) ? part : parts.GetOrAdd(id, Load(id));

    public static SkeletonArt Open(string path) => Known.GetOrAdd(File.ReadAllText(path), static (text, path) => new SkeletonArt(text, path), path);

    /// <summary>Reads these parts, and lets go of the document, which is many times their size.</summary>
    public void Read(IEnumerable<string> ids)
    {
        foreach (string id in ids) _ = this[id];
        lock (Pictures.SvgReader)
        {
            drawing?.Dispose();
            (drawing, svg) = (null, null);
        }
    }

    private SkeletonPart Load(string id)
    {
        lock (Pictures.SvgReader)
        {
            // Hidden groups are parts that the skeleton shows at other times.
            drawing ??= new QuickSvg(XElement.Parse(SvgLayers.Unhide(text)));
            return drawing.ReadPart(id) ?? LoadFromAnySvg(id);
        }
    }

    private SkeletonPart LoadFromAnySvg(string id)
    {
        Pictures.AllowReferences(Svg.ExternalType.None);
        svg ??= SKSvg.CreateFromSvg(SvgLayers.Unhide(text));
        if (!svg.TryGetRetainedSceneNodeById(id, out var node) || node == null)
            throw new ArgumentException($"{path} has no group {id}");
        // The node's bounds leave the strokes out.
        float stroke = WidestStroke(node) / 2 + 1;
        var bounds = node.TransformedBounds;
        var area = new SKRect(bounds.Left - stroke, bounds.Top - stroke, bounds.Right + stroke, bounds.Bottom + stroke);
        return new SkeletonPart(svg.CreateRetainedSceneNodePicture(node, null)!, area);
    }

    private static float WidestStroke(SvgSceneNode node) => node.Children.Select(WidestStroke).Append(node.StrokeWidth).Max();
}

/// <summary>One part, and the area of the whole drawing that it takes.</summary>
internal sealed record SkeletonPart(SKPicture Picture, SKRect Area) : Drawing
{
    public override void Draw(SKCanvas canvas, SKSize size) => canvas.DrawPicture(Picture, -Area.Left, -Area.Top);
}
