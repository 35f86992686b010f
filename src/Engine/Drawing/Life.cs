using System.Runtime.InteropServices;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// How the living parts of a picture, which move by themselves, stand at this moment. They move one after the other: Turn counts the turns,
/// and Phase says how much of this turn has passed, from 0 to 1. Leap lifts all breathing parts at once; 1 is as high as a quiet breath.
/// </summary>
public readonly record struct Pose(int Turn, float Phase, float Leap, bool IsBlinking);

/// <summary>
/// Animates the living parts of one image, such as a plant that sways, by bent copies of their areas. The parts move in whole steps, and
/// the copies are kept. So a quiet breath changes the screen only a few times a second.
/// </summary>
internal sealed class Life
{
    private readonly Pictures pictures;
    private readonly Part[] parts;

    /// <summary>How many parts of the drawing move, one after the other. Parts in layers that this image lacks are counted, too.</summary>
    private readonly int turns;

    private Life(Pictures pictures, Part[] parts, int turns) => (this.pictures, this.parts, this.turns) = (pictures, parts, turns);

    /// <summary>Finds the living parts that have pixels in a drawn image. Their boxes are in units. Null if there are none.</summary>
    public static Life? Find(IEnumerable<LivingPart> living, float pixelsPerUnit, SKPixmap drawn, Pictures pictures)
    {
        int turns = 0;
        var toPixels = SKMatrix.CreateScale(pixelsPerUnit, pixelsPerUnit);
        List<Part> parts = [];
        foreach (var one in living)
        {
            var part = new Part(one with { Box = toPixels.MapRect(one.Box) }, drawn.Info.Rect, one.Kind == Living.Blinks ? 0 : turns++);
            if (HasPixels(drawn, part.Area)) parts.Add(part);
        }
        return parts.Count == 0 ? null : new(pictures, [.. parts], turns);
    }

    public int Count => parts.Length;

    /// <summary>How much memory the bent copies of the moving parts take.</summary>
    public long Bytes { get; private set; }

    public SKRectI AreaOf(int index) => parts[index].Area;

    /// <summary>How many steps a moving part is bent in this pose. With zero, it is as it was drawn.</summary>
    public int StepOf(int index, in Pose pose)
    {
        var part = parts[index];
        if (part.Kind == Living.Blinks) return pose.IsBlinking ? 1 : 0;
        if (pose.Leap != 0) return part.Kind == Living.Breathes ? (int)MathF.Round(pose.Leap * part.Steps) : 0;
        if (pose.Phase == 0 || pose.Turn % turns != part.Turn) return 0;
        float swing = part.Kind == Living.Sways ? MathF.Sin(MathF.Tau * pose.Phase) : (1 - MathF.Cos(MathF.Tau * pose.Phase)) / 2;
        return (int)MathF.Round(swing * part.Steps);
    }

    /// <summary>The image of a moving part's area, bent by this number of steps.</summary>
    public SKImage Show(SKImage image, int index, int step)
    {
        var part = parts[index];
        if (part.Kept.TryGetValue(step, out var known)) return known;
        var bent = part.Kind == Living.Blinks ? part.Shut(image) : part.Bend(image, step);
        if (Math.Abs(step) > part.Steps)
        {
            // A leap is too short to keep all its steps.
            part.InLeap?.Dispose();
            return part.InLeap = bent;
        }
        part.Kept[step] = bent;
        Bytes += bent.Info.BytesSize64;
        pictures.MakeRoom(bent.Info.BytesSize64);
        return bent;
    }

    public void Drop()
    {
        foreach (var part in parts)
        {
            foreach (var image in part.Kept.Values) image.Dispose();
            part.InLeap?.Dispose();
        }
    }

    private static bool HasPixels(SKPixmap drawn, in SKRectI area)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(drawn.GetPixelSpan());
        for (int y = area.Top; y < area.Bottom; y++)
            if (pixels.Slice(y * drawn.RowBytes / 4 + area.Left, area.Width).ContainsAnyExcept(0u)) return true;
        return false;
    }

    private sealed class Part
    {
        private const int MostSteps = 12;
        private const float PixelsPerStep = 0.5f;
        private static readonly SKColor Lashes = new(0xFF2B1440);

        private readonly SKRect box;
        private readonly SKColor lid;

        /// <summary>How many pixels a quiet breath moves this part of the picture.</summary>
        private readonly float reach;

        public Part(in LivingPart living, SKRectI image, int turn)
        {
            (Kind, box, lid) = living;
            Turn = turn;
            Area = SKRectI.Intersect(SKRectI.Ceiling(box, outwards: true), image);
            reach = box.Height / 2 * (IsSideways ? 0.08f : 0.06f);
            // What sways has as many steps on either side.
            Steps = Math.Clamp((int)(reach / PixelsPerStep), 1, IsSideways ? MostSteps / 2 : MostSteps);
        }

        public Living Kind { get; }

        /// <summary>The number of the turn in which this part of the picture moves.</summary>
        public int Turn { get; }

        public SKRectI Area { get; }

        /// <summary>In how many steps this part of the picture moves from rest to the end of a quiet breath.</summary>
        public int Steps { get; }

        public Dictionary<int, SKImage> Kept { get; } = [];

        public SKImage? InLeap { get; set; }

        private bool IsSideways => Kind == Living.Sways;

        /// <summary>Copies the area of the moving part, taking each pixel from a place a little beside it.</summary>
        public SKImage Bend(SKImage image, int step)
        {
            using var drawn = image.PeekPixels();
            var from = MemoryMarshal.Cast<byte, uint>(drawn.GetPixelSpan());
            using var bent = new SKBitmap(image.Info.WithSize(Area.Width, Area.Height));
            var to = MemoryMarshal.Cast<byte, uint>(bent.GetPixelSpan());
            int row = drawn.RowBytes / 4, next = IsSideways ? 1 : row, last = (IsSideways ? image.Width : image.Height) - 2;
            float way = reach * step / Steps;
            for (int y = Area.Top, i = 0; y < Area.Bottom; y++)
                for (int x = Area.Left; x < Area.Right; x++, i++)
                {
                    float shift = way * ShareAt((x + 0.5f - box.MidX) * 2 / box.Width, (y + 0.5f - box.MidY) * 2 / box.Height);
                    float place = Math.Clamp(IsSideways ? x - shift : y + shift, 0, last);
                    int before = (int)place, at = IsSideways ? y * row + before : before * row + x;
                    to[i] = shift == 0 ? from[y * row + x] : Mix(from[at], from[at + next], (uint)((place - before) * 256));
                }
            bent.SetImmutable();
            return SKImage.FromBitmap(bent);
        }

        /// <summary>Draws the eye closed, with its lid and lashes.</summary>
        public SKImage Shut(SKImage image)
        {
            using var surface = SKSurface.Create(image.Info.WithSize(Area.Width, Area.Height));
            var canvas = surface.Canvas;
            canvas.Translate(-Area.Left, -Area.Top);
            canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
            // Another layer may have only a part of the eye.
            using var paint = new SKPaint { IsAntialias = true, Color = lid, BlendMode = SKBlendMode.SrcATop };
            canvas.DrawOval(box, paint);
            (paint.Color, paint.IsStroke, paint.StrokeWidth, paint.StrokeCap) = (Lashes, true, box.Height * 0.08f, SKStrokeCap.Round);
            var middle = SKRect.Inflate(box, box.Width * -0.125f, box.Height * -0.25f);
            canvas.DrawArc(middle, 15, 150, false, paint);
            return surface.Snapshot();
        }

        /// <summary>
        /// How far a point of the part moves, as a share of the whole way. X and y count from -1 to 1 across the ellipse. The inner half
        /// moves as one, and from there the share falls to zero at the edge. A part that sways moves more at its top.
        /// </summary>
        private float ShareAt(float x, float y)
        {
            float inwards = x * x + y * y;
            if (inwards >= 1) return 0;
            inwards = Math.Min((1 - MathF.Sqrt(inwards)) * 2, 1);
            return inwards * inwards * (3 - 2 * inwards) * (IsSideways ? (1 - y) / 1.5f : 1);
        }

        /// <summary>Mixes two pixels. All four bytes are calculated at once, in two pairs.</summary>
        private static uint Mix(uint one, uint other, uint share)
        {
            const uint pair = 0x00FF00FF;
            uint odd = (one & pair) * (256 - share) + (other & pair) * share;
            uint even = (one >> 8 & pair) * (256 - share) + (other >> 8 & pair) * share;
            return (odd >> 8 & pair) | (even & ~pair);
        }
    }
}
