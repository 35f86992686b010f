using System.Xml.Linq;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// Reads nearly all drawings of the game, in an eighth of the time that the library for all of SVG takes. A drawing with anything else in
/// it, such as text, filters or other files, is left to that library.
/// </summary>
internal sealed class QuickSvg : IDisposable
{
    private const int DeepestNesting = 100;

    /// <summary>An area larger than any drawing. Traced pictures have coordinates of tens of thousands, and are scaled down.</summary>
    private static readonly SKRect Everywhere = new(-1e6f, -1e6f, 1e6f, 1e6f);

    /// <summary>The elements and attributes that this class can read. Any other could change how the whole drawing looks.</summary>
    private static readonly HashSet<string> Known = [.. """
        svg defs g use path rect circle ellipse polygon clipPath linearGradient radialGradient stop
        viewBox xmlns xlink id href data-until d points x y width height cx cy r rx ry x1 y1 x2 y2 gradientUnits offset stop-color stop-opacity
        fill stroke color opacity fill-opacity stroke-opacity fill-rule display clip-path transform
        stroke-width stroke-linecap stroke-linejoin stroke-dasharray stroke-dashoffset
        """.Split([' ', '\n', '\r'], StringSplitOptions.RemoveEmptyEntries)];

    private readonly XElement root;
    private readonly Dictionary<string, XElement> named = [];
    private readonly Dictionary<string, (SKShader Shader, bool FitsShape)> gradients = [];
    private readonly SKPaint paint = new() { IsAntialias = true };
    private bool isKnown;
    private int nesting;

    /// <summary>Converts coordinates of the element being drawn to those of the whole drawing.</summary>
    private SKMatrix matrix = SKMatrix.Identity;
    private SKRect? area;

    public QuickSvg(XElement root)
    {
        this.root = root;
        isKnown = root.DescendantsAndSelf().All(static element =>
            Known.Contains(element.Name.LocalName) && element.Attributes().All(static attribute => Known.Contains(attribute.Name.LocalName)));
        foreach (var element in root.Descendants())
            if (element.Attribute("id") is { } id) named.TryAdd(id.Value, element);
    }

    /// <summary>Reads a drawing. Null if it contains anything that this class doesn't know.</summary>
    public static SKPicture? Read(XElement root)
    {
        using var reader = new QuickSvg(root);
        return reader.Try(reader.DrawAll);
    }

    /// <summary>Reads one element alone, in its place, with the area that it takes. Null if the drawing has anything unknown.</summary>
    public SkeletonPart? ReadPart(string id) => Try(() => DrawPart(Named(id)));

    private T? Try<T>(Func<T> draw) where T : class
    {
        try
        {
            return isKnown ? draw() : null;
        }
        catch (FormatException)
        {
            // Paint and nesting keep the state of that moment, so this reader can't be used again.
            isKnown = false;
            return null;
        }
    }

    public void Dispose()
    {
        paint.Dispose();
        foreach (var (shader, _) in gradients.Values) shader.Dispose();
    }

    private SkeletonPart DrawPart(XElement element)
    {
        var look = new SvgLook();
        (matrix, area) = (SKMatrix.Identity, SKRect.Empty);
        foreach (var outer in element.Ancestors().Reverse())
        {
            look = look.Of(outer);
            matrix = SKMatrix.Concat(matrix, SvgValues.Place(outer));
            // An effect on several parts together can't be applied to a single part.
            if (look.Clip != null || look.Opacity < 1) throw new FormatException();
        }
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(Everywhere);
        canvas.Concat(matrix);
        Draw(canvas, element, look);
        // Soft edges reach a little further.
        return new SkeletonPart(recorder.EndRecording(), SKRect.Inflate(area.Value, 1, 1));
    }

    private SKPicture DrawAll()
    {
        float[] box = SvgValues.Numbers(root.Text("viewBox"), count: 4);
        var look = new SvgLook().Of(root);
        bool isPlain = root.Number("width", box[2]) == box[2] && root.Number("height", box[3]) == box[3];
        if (!isPlain || look.Clip != null || root.Attribute("transform") != null) throw new FormatException();
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new SKRect(0, 0, box[2], box[3]));
        canvas.Translate(-box[0], -box[1]);
        DrawGroup(canvas, root, look);
        var picture = recorder.EndRecording();
        // A picture in which nothing is drawn has forgotten its size.
        return picture.CullRect.IsEmpty ? throw new FormatException() : picture;
    }

    private void Draw(SKCanvas canvas, XElement element, in SvgLook surroundings)
    {
        if (element.Name.LocalName is "defs" or "clipPath" or "linearGradient" or "radialGradient") return;
        var look = surroundings.Of(element);
        if (look.IsHidden) return;
        if (++nesting > DeepestNesting) throw new FormatException();
        canvas.Save();
        var (place, outer) = (SvgValues.Place(element), matrix);
        if (!place.IsIdentity)
        {
            canvas.Concat(place);
            matrix = SKMatrix.Concat(matrix, place);
        }
        if (look.Clip != null) Clip(canvas, look.Clip);
        if (element.Name.LocalName is "g" or "use") DrawGroup(canvas, element, look);
        else DrawShape(canvas, element, look);
        canvas.Restore();
        matrix = outer;
        nesting--;
    }

    private void DrawGroup(SKCanvas canvas, XElement element, SvgLook look)
    {
        if (look.Opacity < 1)
        {
            DrawTogether(canvas, look.Opacity, whole => DrawGroup(whole, element, look with { Opacity = 1 }));
            return;
        }
        if (element.Name.LocalName == "use") Draw(canvas, Linked(element), look);
        foreach (var child in element.Elements()) Draw(canvas, child, look);
    }

    /// <summary>Draws several things as one half transparent picture, in which what lies in front still covers what lies behind.</summary>
    private static void DrawTogether(SKCanvas canvas, float opacity, Action<SKCanvas> draw)
    {
        using var recorder = new SKPictureRecorder();
        // With a tree, the recorder knows the area that is used, and only this area is drawn apart.
        draw(recorder.BeginRecording(Everywhere, useRTree: true));
        using var picture = recorder.EndRecording();
        using var faint = new SKPaint { Color = SvgValues.Transparent(SKColors.Black, opacity) };
        canvas.DrawPicture(picture, faint);
    }

    private void DrawShape(SKCanvas canvas, XElement element, SvgLook look)
    {
        using var path = SvgValues.Shape(element);
        if (look.IsEvenOdd) path.FillType = SKPathFillType.EvenOdd;
        bool isFilled = look.Fill != "none", isStroked = look.Stroke != "none" && look.StrokeWidth > 0;
        if (area != null) Include(path.TightBounds, isStroked ? look.StrokeWidth / 2 : 0);
        if (look.Opacity < 1 && isFilled && isStroked) DrawTogether(canvas, look.Opacity, whole => Draw(whole, look with { Opacity = 1 }));
        else Draw(canvas, look);

        void Draw(SKCanvas canvas, in SvgLook look)
        {
            if (isFilled) Fill(canvas, path, look);
            if (isStroked) Stroke(canvas, path, look);
        }
    }

    private void Include(in SKRect shape, float edge)
    {
        var box = matrix.MapRect(SKRect.Inflate(shape, edge, edge));
        area = area is { IsEmpty: false } others ? SKRect.Union(others, box) : box;
    }

    /// <summary>Adds a stroke's pointed corners to the area, as they reach further than the stroke is wide.</summary>
    private void IncludePoints(SKPath path)
    {
        using var outline = paint.GetFillPath(path);
        if (outline != null) Include(outline.TightBounds, edge: 0);
    }

    private void Fill(SKCanvas canvas, SKPath path, in SvgLook look)
    {
        paint.Style = SKPaintStyle.Fill;
        Paint(canvas, path, look.Fill, look.FillOpacity * look.Opacity, look);
    }

    private void Stroke(SKCanvas canvas, SKPath path, in SvgLook look)
    {
        (paint.Style, paint.StrokeWidth, paint.StrokeCap, paint.StrokeJoin) = (SKPaintStyle.Stroke, look.StrokeWidth, look.Cap, look.Join);
        if (area != null && (look.Join == SKStrokeJoin.Miter || look.Cap == SKStrokeCap.Square)) IncludePoints(path);
        using var dashes = look.Dashes == null ? null : SKPathEffect.CreateDash(look.Dashes, look.DashOffset);
        paint.PathEffect = dashes;
        Paint(canvas, path, look.Stroke, look.StrokeOpacity * look.Opacity, look);
        paint.PathEffect = null;
    }

    private void Paint(SKCanvas canvas, SKPath path, string color, float opacity, in SvgLook look)
    {
        if (!color.StartsWith("url(", StringComparison.Ordinal))
        {
            paint.Color = SvgValues.Color(color == "currentColor" ? look.Color : color, opacity);
            canvas.DrawPath(path, paint);
            return;
        }
        var (shader, fitsShape) = Gradient(color);
        var area = fitsShape ? path.TightBounds : new SKRect(0, 0, 1, 1);
        if (area.Width == 0 || area.Height == 0) return;
        using var fitted = shader.WithLocalMatrix(new SKMatrix(area.Width, 0, area.Left, 0, area.Height, area.Top, 0, 0, 1));
        (paint.Shader, paint.Color) = (fitted, SvgValues.Transparent(SKColors.Black, opacity));
        canvas.DrawPath(path, paint);
        paint.Shader = null;
    }

    private (SKShader Shader, bool FitsShape) Gradient(string link)
    {
        if (gradients.TryGetValue(link, out var known)) return known;
        var element = Named(link);
        XElement[] stops = [.. element.Elements()];
        // What a gradient doesn't say itself may stand in another one.
        if (stops.Length == 0 || element.Attributes().Any(static attribute => attribute.Name.LocalName == "href")) throw new FormatException();
        var (colors, offsets) = (new SKColor[stops.Length], new float[stops.Length]);
        for (int i = 0; i < stops.Length; i++)
        {
            colors[i] = SvgValues.Color(stops[i].Text("stop-color", "#000"), stops[i].Number("stop-opacity", 1));
            offsets[i] = stops[i].Number("offset");
        }
        bool fitsShape = SvgValues.Is(element.Text("gradientUnits", "objectBoundingBox"), "objectBoundingBox", other: "userSpaceOnUse");
        var shader = element.Name.LocalName switch
        {
            "linearGradient" => SKShader.CreateLinearGradient(
                new(element.Number("x1"), element.Number("y1")), new(Part("x2", 1), element.Number("y2")), colors, offsets, SKShaderTileMode.Clamp),
            "radialGradient" => SKShader.CreateRadialGradient(
                new(Part("cx", 0.5f), Part("cy", 0.5f)), Part("r", 0.5f), colors, offsets, SKShaderTileMode.Clamp),
            _ => null,
        };
        return gradients[link] = (shader ?? throw new FormatException(), fitsShape);

        // A length that is left out is a share of the shape, or else of the whole drawing.
        float Part(string name, float ofShape) => fitsShape ? element.Number(name, ofShape) : SvgValues.Number(element.Text(name));
    }

    private void Clip(SKCanvas canvas, string link)
    {
        var clip = Named(link);
        List<XElement> parts = [clip, .. clip.Elements()];
        // Several shapes may overlap, and each may be clipped itself.
        if (parts.Count != 2) throw new FormatException();
        if (parts[1].Name.LocalName == "use") parts.Add(Linked(parts[1]));
        if (parts.Any(static part => part.Attribute("clip-path") != null || part.Attribute("display") != null)) throw new FormatException();
        using var window = SvgValues.Shape(parts[^1]);
        window.Transform(parts.Select(SvgValues.Place).Aggregate(SKMatrix.Concat));
        canvas.ClipPath(window, antialias: true);
    }

    /// <summary>The element that a link such as "url(#id)" names.</summary>
    private XElement Named(string link) =>
        named.GetValueOrDefault(link.Replace("url(#", "").TrimEnd(')')) ?? throw new FormatException($"It has no {link}");

    private XElement Linked(XElement use)
    {
        string link = use.Attributes().FirstOrDefault(static attribute => attribute.Name.LocalName == "href")?.Value ?? "";
        return link.StartsWith('#') ? Named(link[1..]) : throw new FormatException();
    }
}
