using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>A text whose letters have their places, ready to be drawn in the layers of its style.</summary>
internal sealed class TextInk : IDisposable
{
    private readonly List<Run> runs = [];
    private readonly SKPaint fill, outline, lowered;
    private readonly SKShader? gradient;
    private readonly TextStyle style;
    private readonly float fontSize;

    /// <summary>Held while the text is drawn or disposed, as it may change while another thread still draws it.</summary>
    private readonly Lock drawing = new();
    private bool isDisposed;

    public TextInk(TextLayout layout, TextStyle style, float fontSize, Vector2 corner, float alignX, float arch, float typed)
    {
        (this.style, this.fontSize) = (style, fontSize);
        int shownGlyphs = (int)(layout.Glyphs.Count * typed);
        fill = new SKPaint { IsAntialias = true, Color = style.Fill[0] };
        if (style.Fill.Length > 1)
        {
            var capTop = new SKPoint(0, -TextLayout.CapHeight * fontSize);
            fill.Shader = gradient = SKShader.CreateLinearGradient(capTop, default, style.Fill, SKShaderTileMode.Clamp);
        }
        outline = new SKPaint
        {
            IsAntialias = true, Color = style.Outline, Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round,
            StrokeWidth = style.OutlineWidth * fontSize,
        };
        lowered = outline.Clone();
        lowered.Color = style.DepthColor ?? style.Outline;

        var extent = layout.Extent * fontSize;
        float top = corner.Y;
        float side = layout.IsLeftward ? 1 - alignX : alignX;
        foreach (var line in layout.Lines)
        {
            float width = line.Width * fontSize, size = line.Scale * fontSize;
            float baseline = top + (TextLayout.LineHeight + TextLayout.CapHeight) / 2 * size;
            var start = new Vector2(corner.X + (extent.X - width) * side, baseline);
            if (layout.IsMixed)
                AddLine(Arrange(layout, line, shownGlyphs), line with { Start = 0, End = line.End - line.Start }, start, arch);
            else AddLine(layout.Glyphs, line with { End = Math.Min(line.End, shownGlyphs) }, start, arch);
            top += TextLayout.LineHeight * size;
        }
        float margin = (0.3f + style.OutlineWidth / 2 + style.Depth) * fontSize;
        Bounds = new SKRect(corner.X - margin, corner.Y - margin - Math.Max(0, arch),
            corner.X + extent.X + margin, corner.Y + extent.Y + margin + Math.Max(0, -arch));
    }

    /// <summary>The area in which the text may draw, with its outline and depth.</summary>
    public SKRect Bounds { get; }

    /// <summary>The small pictures between the letters: their names, middles and heights.</summary>
    public List<(string Source, Vector2 Middle, float Size)> Sprites { get; } = [];

    /// <summary>The links in the text: where they lead, and the areas of their words.</summary>
    public List<(string Address, SKRect Area)> Links { get; } = [];

    public void Draw(SKCanvas canvas)
    {
        float depth = style.Depth * fontSize;
        lock (drawing)
        {
            if (isDisposed) return;
            if (lowered.Color.Alpha > 0 && depth > 0) DrawLayer(canvas, lowered, depth, isFill: false);
            if (outline.Color.Alpha > 0) DrawLayer(canvas, outline, 0, isFill: false);
            DrawLayer(canvas, fill, 0, isFill: true);
        }
    }

    public void Dispose()
    {
        lock (drawing)
        {
            isDisposed = true;
            foreach (var run in runs) run.Blob.Dispose();
            fill.Dispose();
            outline.Dispose();
            lowered.Dispose();
            gradient?.Dispose();
        }
    }

    private void DrawLayer(SKCanvas canvas, SKPaint paint, float lowerBy, bool isFill)
    {
        foreach (var run in runs)
        {
            if (run.HasColors && !isFill) continue;
            if (isFill) SetFill(run);
            canvas.Save();
            canvas.Translate(run.Place.X, run.Place.Y + lowerBy);
            if (run.Degrees != 0) canvas.RotateDegrees(run.Degrees);
            canvas.DrawText(run.Blob, 0, 0, paint);
            canvas.Restore();
        }
    }

    private void SetFill(Run run)
    {
        bool isOwnColor = run.HasColors || run.Color != null;
        fill.Shader = isOwnColor ? null : gradient;
        fill.Color = run.HasColors ? SKColors.White : run.Color ?? style.Fill[0];
    }

    /// <summary>The glyphs of a line in their order on the screen, from left to right. Letters not written yet leave gaps.</summary>
    private static List<TextLayout.Glyph> Arrange(TextLayout layout, TextLayout.Line line, int shownGlyphs) =>
        [.. layout.InSight(line).Select(i => i < shownGlyphs ? layout.Glyphs[i] : layout.Glyphs[i] with { Face = null, Sprite = null })];

    private void AddLine(IReadOnlyList<TextLayout.Glyph> glyphs, TextLayout.Line line, Vector2 start, float arch)
    {
        float x = 0;
        for (int i = line.Start; i < line.End;)
        {
            var first = glyphs[i];
            int end = i + 1;
            float width = first.Advance;
            if (arch == 0 && first.Sprite == null)
                while (end < line.End && IsSameLook(first, glyphs[end])) width += glyphs[end++].Advance;

            var (place, degrees) = Bend(start, line.Width * fontSize, x * fontSize, width * fontSize, arch);
            if (first.Sprite != null) AddSprite(first, place);
            else if (first.Face != null) runs.Add(new Run(CreateBlob(glyphs, i, end), place, degrees, first.Color, first.Face.HasColors));
            if (first.Link != null) Links.Add((first.Link, SKRect.Create(place.X, place.Y - fontSize, width * fontSize, 1.3f * fontSize)));
            x += width;
            i = end;
        }
    }

    private void AddSprite(TextLayout.Glyph glyph, Vector2 place)
    {
        float size = 1.15f * glyph.Scale * fontSize;
        Sprites.Add((glyph.Sprite!, place + new Vector2(size / 2, -TextLayout.CapHeight * fontSize / 2), size));
    }

    /// <summary>
    /// Where a piece of a line begins, and how far it is turned, when the line's middle rises above its ends. The line follows a circle, so
    /// that the letters keep their distance.
    /// </summary>
    private static (Vector2 Place, float Degrees) Bend(Vector2 start, float lineWidth, float x, float width, float arch)
    {
        if (arch == 0) return (start + new Vector2(x, 0), 0);
        float radius = lineWidth * lineWidth / (8 * arch);
        float angle = (x + width / 2 - lineWidth / 2) / radius;
        var (sin, cos) = MathF.SinCos(angle);
        var middle = start + new Vector2(lineWidth / 2 + radius * sin, radius * (1 - cos) - arch);
        return (middle - new Vector2(cos, sin) * width / 2, angle * 180 / MathF.PI);
    }

    private static bool IsSameLook(in TextLayout.Glyph a, in TextLayout.Glyph b) =>
        a.Face == b.Face && a.Color == b.Color && a.Scale == b.Scale && a.Link == b.Link && b.Sprite == null;

    private SKTextBlob CreateBlob(IReadOnlyList<TextLayout.Glyph> glyphs, int start, int end)
    {
        using var font = new SKFont(glyphs[start].Face!.Typeface, fontSize * glyphs[start].Scale)
        {
            Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias,
        };
        Span<ushort> ids = stackalloc ushort[Math.Min(end - start, 256)];
        Span<SKPoint> places = stackalloc SKPoint[ids.Length];
        using var builder = new SKTextBlobBuilder();
        float x = 0;
        for (int i = start; i < end;)
        {
            int count = 0;
            for (; count < ids.Length && i < end; count++, i++)
            {
                ids[count] = glyphs[i].Id;
                places[count] = new SKPoint((x + glyphs[i].Offset.X) * fontSize, glyphs[i].Offset.Y * fontSize);
                x += glyphs[i].Advance;
            }
            builder.AddPositionedRun(ids[..count], font, places[..count]);
        }
        return builder.Build()!;
    }

    private readonly record struct Run(SKTextBlob Blob, Vector2 Place, float Degrees, SKColor? Color, bool HasColors);
}
