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
    /// <summary>All drawings that were read. The key is the text of the file, so equal files in several folders are read once.</summary>
    private static readonly ConcurrentDictionary<string, SkeletonArt> Known = new();

    private readonly string text, path;
    private readonly ConcurrentDictionary<string, SkeletonPart> parts = new();
    private QuickSvg? drawing;
    private SKSvg? svg;

    /// <summary>Reads only the drawing's size. The rest takes longer, and is read when the first part is needed.</summary>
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

    /// <summary>Reads these parts, and then frees the whole document, which takes many times their memory.</summary>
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

/// <summary>One part of a skeleton's drawing, and the area that it takes in the whole drawing.</summary>
internal sealed record SkeletonPart(SKPicture Picture, SKRect Area) : Drawing
{
    public override void Draw(SKCanvas canvas, SKSize size) => canvas.DrawPicture(Picture, -Area.Left, -Area.Top);
}
