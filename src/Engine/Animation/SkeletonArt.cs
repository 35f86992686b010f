using SkiaSharp;
using Svg.Skia;

namespace Bistro.Engine;

/// The parts of a skeleton's drawing as images: each group with an id is one, drawn once for each size it is shown at.
internal sealed class SkeletonArt
{
    private readonly SKSvg svg = new();
    private readonly Dictionary<string, Part> parts = [];

    public SkeletonArt(string path)
    {
        // Hidden groups are parts that the skeleton shows at other times.
        svg.FromSvg(File.ReadAllText(path).Replace("display=\"none\"", ""));
        Size = svg.Picture!.CullRect.Size;
    }

    public SKSize Size { get; }

    public Part this[string id] => parts.TryGetValue(id, out var part) ? part : parts[id] = Load(id);

    private Part Load(string id)
    {
        if (!svg.TryGetRetainedSceneNodeById(id, out var node) || node == null)
            throw new ArgumentException($"The drawing has no group {id}");
        // The node's bounds leave the strokes out.
        float stroke = WidestStroke(node) / 2 + 1;
        var bounds = node.TransformedBounds;
        var area = new SKRect(bounds.Left - stroke, bounds.Top - stroke, bounds.Right + stroke, bounds.Bottom + stroke);
        return new Part(svg.CreateRetainedSceneNodePicture(node, null)!, area);
    }

    private static float WidestStroke(SvgSceneNode node) => node.Children.Select(WidestStroke).Append(node.StrokeWidth).Max();

    public sealed class Part(SKPicture picture, SKRect area)
    {
        private const int SizesKept = 4;
        private readonly List<(float Scale, SKImage Image, SKRect Area)> images = [];

        public void Draw(SKCanvas canvas, float scale, SKPaint paint)
        {
            var (_, image, place) = At(scale);
            canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear), paint);
        }

        private (float Scale, SKImage Image, SKRect Area) At(float scale)
        {
            foreach (var image in images)
                if (image.Scale == scale) return image;
            if (images.Count == SizesKept)
            {
                images[0].Image.Dispose();
                images.RemoveAt(0);
            }
            images.Add(Rasterise(scale));
            return images[^1];
        }

        private (float Scale, SKImage Image, SKRect Area) Rasterise(float scale)
        {
            var info = new SKImageInfo((int)MathF.Ceiling(area.Width * scale), (int)MathF.Ceiling(area.Height * scale));
            using var surface = SKSurface.Create(info);
            surface.Canvas.Scale(scale);
            surface.Canvas.Translate(-area.Left, -area.Top);
            surface.Canvas.DrawPicture(picture);
            return (scale, surface.Snapshot(), SKRect.Create(area.Left, area.Top, info.Width / scale, info.Height / scale));
        }
    }
}
