using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Reads the values of SVG attributes, as our drawings write them. Anything else throws a FormatException.</summary>
internal static class SvgValues
{
    public static string Text(this XElement element, string name, string? otherwise = null) =>
        element.Attribute(name)?.Value ?? otherwise ?? throw new FormatException();

    public static float Number(this XElement element, string name, float otherwise = 0) =>
        element.Attribute(name) is { } attribute ? Number(attribute.Value) : otherwise;

    public static float Number(string text)
    {
        float number = float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);
        return float.IsFinite(number) ? number : throw new FormatException();
    }

    /// <summary>Reads a length of a shape. Throws a FormatException if it is missing or negative.</summary>
    private static float Length(XElement element, string name) =>
        Number(element.Text(name)) is >= 0 and var length ? length : throw new FormatException();

    public static float[] Numbers(string text, int? count = null)
    {
        float[] numbers = Array.ConvertAll(text.Split([' ', ',', '\n'], StringSplitOptions.RemoveEmptyEntries), Number);
        return count == null || numbers.Length == count ? numbers : throw new FormatException();
    }

    public static SKStrokeCap Cap(string text) => text switch
    {
        "round" => SKStrokeCap.Round,
        "butt" => SKStrokeCap.Butt,
        "square" => SKStrokeCap.Square,
        _ => throw new FormatException(),
    };

    public static SKStrokeJoin Join(string text) => text switch
    {
        "round" => SKStrokeJoin.Round,
        "miter" => SKStrokeJoin.Miter,
        "bevel" => SKStrokeJoin.Bevel,
        _ => throw new FormatException(),
    };

    /// <summary>Whether the text equals "word". Throws a FormatException if it equals neither "word" nor "other".</summary>
    public static bool Is(string text, string word, string other) =>
        text == word || (text == other ? false : throw new FormatException());

    public static SKColor Color(string text, float opacity) =>
        text is ['#', not '#', ..] && text.Length is 4 or 7 && SKColor.TryParse(text, out var color)
            ? Transparent(color, opacity)
            : throw new FormatException();

    public static SKColor Transparent(SKColor color, float opacity) => color.WithAlpha((byte)MathF.Round(Math.Clamp(opacity, 0, 1) * 255));

    /// <summary>The matrix that leads from an element's own coordinates to those of the element around it.</summary>
    public static SKMatrix Place(XElement element)
    {
        var matrix = SKMatrix.Identity;
        foreach (string step in element.Text("transform", "").Split(')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            if (step.Split('(') is not [var kind, var values]) throw new FormatException();
            matrix = SKMatrix.Concat(matrix, (kind, Numbers(values)) switch
            {
                ("translate", [var x, var y]) => SKMatrix.CreateTranslation(x, y),
                ("translate", [var x]) => SKMatrix.CreateTranslation(x, 0),
                ("scale", [var both]) => SKMatrix.CreateScale(both, both),
                ("scale", [var x, var y]) => SKMatrix.CreateScale(x, y),
                ("rotate", [var angle]) => SKMatrix.CreateRotationDegrees(angle),
                ("rotate", [var angle, var x, var y]) => SKMatrix.CreateRotationDegrees(angle, x, y),
                ("matrix", [var a, var b, var c, var d, var e, var f]) => new SKMatrix(a, c, e, b, d, f, 0, 0, 1),
                _ => throw new FormatException(),
            });
        }
        if (element.Name.LocalName != "use") return matrix;
        return SKMatrix.Concat(matrix, SKMatrix.CreateTranslation(element.Number("x"), element.Number("y")));
    }

    public static SKPath Shape(XElement element)
    {
        if (element.Name.LocalName == "path") return Path(element.Text("d"));
        using var shape = new SKPathBuilder();
        switch (element.Name.LocalName)
        {
            case "rect":
                var area = SKRect.Create(element.Number("x"), element.Number("y"), Length(element, "width"), Length(element, "height"));
                var (across, down) = (element.Number("rx"), element.Number("ry"));
                if (across == 0) across = down;
                if (down == 0) down = across;
                if (area is { Width: > 0, Height: > 0 }) shape.AddRoundRect(area, Math.Min(across, area.Width / 2), Math.Min(down, area.Height / 2));
                break;
            case "circle" or "ellipse":
                bool isCircle = element.Name.LocalName == "circle";
                var reach = new SKSize(Length(element, isCircle ? "r" : "rx"), Length(element, isCircle ? "r" : "ry"));
                var oval = SKRect.Create(new SKPoint(element.Number("cx"), element.Number("cy")) - reach, reach + reach);
                if (oval is { Width: > 0, Height: > 0 }) shape.AddOval(oval);
                break;
            case "polygon":
                float[] places = Numbers(element.Text("points"));
                if (places.Length < 4) throw new FormatException();
                for (int i = 1; i < places.Length; i += 2)
                {
                    if (i == 1) shape.MoveTo(places[0], places[1]);
                    else shape.LineTo(places[i - 1], places[i]);
                }
                shape.Close();
                break;
            default: throw new FormatException();
        }
        return shape.Detach();
    }

    /// <summary>Reads the data of a path. It must begin with "M", a start point: Skia would also accept paths without one.</summary>
    private static SKPath Path(string text) =>
        text is ['M' or 'm', ..] && SKPath.ParseSvgPathData(text) is { } path ? path : throw new FormatException();
}
