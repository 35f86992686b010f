using System.Numerics;
using SkiaSharp;
using Svg.Skia;

namespace Bistro.Engine;

/// The drawing that a skeleton moves. Each group with an id is a part.
internal sealed class SkeletonArt
{
    private readonly SKSvg svg = new();
    private readonly Dictionary<string, SkeletonPart> parts = [];

    public SkeletonArt(string path)
    {
        lock (Pictures.SvgReader)
        {
            // Hidden groups are parts that the skeleton shows at other times.
            svg.FromSvg(File.ReadAllText(path).Replace("display=\"none\"", ""));
        }
        var size = svg.Picture!.CullRect.Size;
        Size = new Vector2(size.Width, size.Height);
    }

    public Vector2 Size { get; }

    public SkeletonPart this[string id] => parts.TryGetValue(id, out var part) ? part : parts[id] = Load(id);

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
