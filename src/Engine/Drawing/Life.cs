using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>When the living parts of a picture move: several pictures take turns, and so do the parts of each.</summary>
public readonly record struct Beat(double Now, double CheeredAt, int Turn, int Turns);

/// <summary>
/// The living parts of one image. It stays as it was drawn; a part that moves is bent by a net of triangles, half a pixel at a step,
/// so a quiet breath has a few pictures a second.
/// </summary>
internal sealed class Life : IDisposable
{
    private const int Cells = 16, TurnsToBlink = 2;
    private const float PixelsPerStep = 0.5f, BreathSeconds = 3.2f, BlinkSeconds = 0.15f, CheerSeconds = 1.6f, HopSeconds = 0.4f;

    private static readonly SKColor Lashes = new(0xFF2B1440);
    private static readonly ushort[] Triangles = CreateTriangles();

    private readonly Part[] parts;
    private SKShader? shader;

    /// <summary>The places lead to the image's pixels.</summary>
    public Life(IEnumerable<LivingPart> living, SKSizeI size) =>
        parts = [.. living.Select(part => new Part(part, size)).Where(static part => part.Area is { Width: > 1, Height: > 1 })];

    public int Count => parts.Length;

    public SKRectI AreaOf(int index) => parts[index].Area;

    /// <summary>
    /// Draws a part on a canvas that is set to the image's pixels. Where each pixel costs time, the bent ones of a quiet breath are kept:
    /// a net takes a hundred times as long as a copy.
    /// </summary>
    public void Draw(SKCanvas canvas, SKImage image, int index, int step, SKPaint paint, bool keeps)
    {
        var part = parts[index];
        if (part.Kind == Living.Stands)
        {
            canvas.DrawImage(image, part.Stretched(step, image), Painter.Smooth, paint);
            return;
        }
        if (part.Kind == Living.Blinks || (keeps && Math.Abs(step) <= part.Steps))
        {
            if (!part.Kept.TryGetValue(step, out var bent)) part.Kept[step] = bent = Bend(part, image, step);
            canvas.DrawImage(bent, part.Area.Left, part.Area.Top, new SKSamplingOptions(SKFilterMode.Nearest), paint);
            return;
        }
        DrawNet(canvas, image, part, step, paint);
    }

    private SKImage Bend(Part part, SKImage image, int step)
    {
        using var surface = SKSurface.Create(new SKImageInfo(part.Area.Width, part.Area.Height, SKImageInfo.PlatformColorType, image.AlphaType));
        using var paint = new SKPaint();
        surface.Canvas.Translate(-part.Area.Left, -part.Area.Top);
        if (part.Kind == Living.Blinks) part.DrawShut(surface.Canvas, image);
        else DrawNet(surface.Canvas, image, part, step, paint);
        return surface.Snapshot();
    }

    private void DrawNet(SKCanvas canvas, SKImage image, Part part, int step, SKPaint paint)
    {
        paint.Shader = shader ??= image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Painter.Smooth);
        canvas.DrawVertices(part.NetOf(step), SKBlendMode.SrcOver, paint);
        paint.Shader = null;
    }

    /// <summary>How far the part is bent now, in steps. Zero is how it was drawn.</summary>
    public int StepOf(int index, in Beat beat)
    {
        var part = parts[index];
        double cheer = beat.Now - beat.CheeredAt;
        // What overlaps may not move at the same time.
        float bend = cheer >= CheerSeconds ? Rest(index, beat) : part.Kind is Living.Breathes or Living.Stands ? Hop((float)cheer) : 0;
        return (int)MathF.Round(bend * part.Steps);
    }

    public void Dispose()
    {
        foreach (var part in parts) part.Dispose();
        shader?.Dispose();
        shader = null;
    }

    private float Rest(int index, in Beat beat)
    {
        long turn = (long)(beat.Now / BreathSeconds);
        float phase = (float)(beat.Now / BreathSeconds - turn);
        if (parts[index].Kind == Living.Blinks)
            return turn % TurnsToBlink == 0 && phase * BreathSeconds < BlinkSeconds ? 1 : 0;
        if (turn % beat.Turns != beat.Turn) return 0;
        int moving = 0, place = 0;
        for (int i = 0; i < parts.Length; i++)
        {
            if (i == index) place = moving;
            if (parts[i].Kind != Living.Blinks) moving++;
        }
        if (turn / beat.Turns % moving != place) return 0;
        return parts[index].Kind == Living.Sways ? MathF.Sin(2 * MathF.PI * phase) : (1 - MathF.Cos(2 * MathF.PI * phase)) / 2;
    }

    private static float Hop(float seconds) => 3 * (1 - seconds / CheerSeconds) * MathF.Abs(MathF.Sin(MathF.PI * seconds / HopSeconds));

    private static ushort[] CreateTriangles()
    {
        var corners = new List<ushort>();
        for (int y = 0; y < Cells; y++)
            for (int x = 0; x < Cells; x++)
            {
                int corner = y * (Cells + 1) + x, below = corner + Cells + 1;
                foreach (int next in (int[])[corner, corner + 1, below, below, corner + 1, below + 1]) corners.Add((ushort)next);
            }
        return [.. corners];
    }

    private sealed class Part : IDisposable
    {
        private readonly Dictionary<int, SKVertices> nets = [];
        private readonly SKMatrix place, inverse;
        private readonly SKColor lid;
        private readonly float foot;

        public Part(in LivingPart living, SKSizeI size)
        {
            (Kind, place, lid) = (living.Kind, living.Place, living.Color);
            place.TryInvert(out inverse);
            // The box of a leaning ellipse.
            var reach = new Vector2(new Vector2(place.ScaleX, place.SkewX).Length(), new Vector2(place.SkewY, place.ScaleY).Length());
            var box = new SKRect(place.TransX - reach.X, place.TransY - reach.Y, place.TransX + reach.X, place.TransY + reach.Y);
            Area = SKRectI.Intersect(SKRectI.Ceiling(box, outwards: true), new(0, 0, size.Width, size.Height));
            Steps = Kind == Living.Blinks ? 1 : Math.Max(2, (int)(Reach * reach.Y / PixelsPerStep));
            if (Kind != Living.Stands) return;
            // It is drawn as a whole, and grows out of its image.
            (foot, Steps) = (box.Bottom, Steps * 2);
            Area = SKRectI.Inflate(new(0, 0, size.Width, size.Height), size.Width / 10, size.Height / 10);
        }

        public Living Kind { get; }

        /// <summary>What it looks like at some steps, once they have been drawn.</summary>
        public Dictionary<int, SKImage> Kept { get; } = [];

        public SKRectI Area { get; }

        /// <summary>From rest to the end of a quiet breath.</summary>
        public int Steps { get; }

        /// <summary>The share of half its height that a part moves by in a quiet breath.</summary>
        private float Reach => Kind switch { Living.Sways => 0.08f, Living.Stands => 0.02f, _ => 0.06f };

        public SKVertices NetOf(int step)
        {
            if (nets.TryGetValue(step, out var known)) return known;
            var (from, to) = (new SKPoint[(Cells + 1) * (Cells + 1)], new SKPoint[(Cells + 1) * (Cells + 1)]);
            for (int i = 0; i < from.Length; i++)
            {
                from[i] = new(Area.Left + Area.Width * (i % (Cells + 1)) / (float)Cells, Area.Top + Area.Height * (i / (Cells + 1)) / (float)Cells);
                var point = inverse.MapPoint(from[i]);
                to[i] = from[i] + place.MapVector(Bend(point, (float)step / Steps));
            }
            return nets[step] = SKVertices.CreateCopy(SKVertexMode.Triangles, to, from, null, Triangles);
        }

        public void Dispose()
        {
            foreach (var image in Kept.Values) image.Dispose();
            foreach (var net in nets.Values) net.Dispose();
            Kept.Clear();
            nets.Clear();
        }

        /// <summary>The lid and its lashes.</summary>
        public void DrawShut(SKCanvas canvas, SKImage image)
        {
            canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
            using var paint = new SKPaint { IsAntialias = true, Color = lid };
            canvas.Concat(place);
            canvas.DrawCircle(0, 0, 1, paint);
            (paint.Color, paint.IsStroke, paint.StrokeWidth, paint.StrokeCap) = (Lashes, true, 0.16f, SKStrokeCap.Round);
            canvas.DrawArc(new(-0.75f, -0.55f, 0.75f, 0.45f), 15, 150, false, paint);
        }

        /// <summary>What stands grows taller and a little slimmer, and its foot stays.</summary>
        public SKRect Stretched(int step, SKImage image)
        {
            float growth = Reach * step / Steps, middle = Area.MidX;
            return new(middle * 0.3f * growth, foot * -growth, image.Width - (image.Width - middle) * 0.3f * growth,
                foot + (image.Height - foot) * (1 + growth));
        }

        /// <summary>Where a point of the circle goes.</summary>
        private SKPoint Bend(SKPoint point, float bend)
        {
            // The inner half goes as one, and the way to the edge is soft.
            if (point.X * point.X + point.Y * point.Y >= 1) return default;
            float inwards = Math.Clamp((1 - new Vector2(point.X, point.Y).Length()) * 2, 0, 1), soft = inwards * inwards * (3 - 2 * inwards);
            return Kind switch
            {
                Living.Breathes => new(point.X * 0.4f * Reach * bend * soft, -Reach * bend * soft),
                Living.Sways => new(Reach * bend * soft * (1 - point.Y) / 1.5f, 0),
                _ => default,
            };
        }
    }
}
