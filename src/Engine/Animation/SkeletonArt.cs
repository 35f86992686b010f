using System.Collections.Concurrent;
using System.Numerics;
using SkiaSharp;
using Svg.Skia;

namespace Bistro.Engine;

/// The drawing that a skeleton moves. Each group with an id is a part.
internal sealed class SkeletonArt
{
    /// By their text, so that each is read once, whichever game asks and wherever it was downloaded to.
    private static readonly ConcurrentDictionary<string, SkeletonArt> Known = new();

    private readonly SKSvg svg = new();
    private readonly ConcurrentDictionary<string, SkeletonPart> parts = new();

    private SkeletonArt(string text)
    {
        lock (Pictures.SvgReader)
        {
            // Hidden groups are parts that the skeleton shows at other times.
            svg.FromSvg(text.Replace("display=\"none\"", ""));
        }
        var size = svg.Picture!.CullRect.Size;
        Size = new Vector2(size.Width, size.Height);
    }

    public Vector2 Size { get; }

    public SkeletonPart this[string id] => parts.TryGetValue(id, out var part) ? part : parts.GetOrAdd(id, Load(id));

    public static SkeletonArt Open(string path) => Known.GetOrAdd(File.ReadAllText(path), static text => new SkeletonArt(text));

    private SkeletonPart Load(string id)
    {
        lock (Pictures.SvgReader)
        {
            if (!svg.TryGetRetainedSceneNodeById(id, out var node) || node == null)
                throw new ArgumentException($"The drawing has no group {id}");
            // The node's bounds leave the strokes out.
            float stroke = WidestStroke(node) / 2 + 1;
            var bounds = node.TransformedBounds;
            var area = new SKRect(bounds.Left - stroke, bounds.Top - stroke, bounds.Right + stroke, bounds.Bottom + stroke);
            return new SkeletonPart(svg.CreateRetainedSceneNodePicture(node, null)!, area);
        }
    }

    private static float WidestStroke(SvgSceneNode node) => node.Children.Select(WidestStroke).Append(node.StrokeWidth).Max();
}

/// One part, and the area of the whole drawing that it takes.
internal sealed record SkeletonPart(SKPicture Picture, SKRect Area) : Drawing
{
    public override void Draw(SKCanvas canvas, SKSize size) => canvas.DrawPicture(Picture, -Area.Left, -Area.Top);
}
