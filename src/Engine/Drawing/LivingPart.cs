using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;

namespace Bistro.Engine;

internal enum Living
{
    /// <summary>Rises and sinks, and hops for joy.</summary>
    Breathes,

    /// <summary>Leans to both sides, its foot at the lower end of the ellipse.</summary>
    Sways,

    /// <summary>An eye that shuts for a moment.</summary>
    Blinks,

    /// <summary>A whole picture that stands on its foot and stretches. No ellipse says so, but who shows it.</summary>
    Stands,
}

/// <summary>
/// A part of a drawing that is alive. In the file it is an ellipse around it, whose id begins with the word: "breathes", "blinks2".
/// It is never seen: inside it the finished picture is bent, at its edge not at all. The place makes it from a circle of radius 1.
/// </summary>
internal readonly partial record struct LivingPart(Living Kind, SKMatrix Place)
{
    /// <summary>The ellipse's own, which an eye's lid has.</summary>
    public SKColor Color { get; init; }

    /// <summary>Takes the ellipses out of the drawing. Those of layers that aren't shown don't count.</summary>
    public static LivingPart[] Take(XElement root)
    {
        var found = new List<LivingPart>();
        foreach (var element in root.Descendants().Where(static element => element.Name.LocalName is "ellipse" or "circle").ToArray())
        {
            if (KindOf(element) is not { } kind) continue;
            if (!element.Ancestors().Any(static above => above.Name.LocalName == "defs")) found.Add(new(kind, PlaceOf(element)) { Color = ColorOf(element) });
            element.Remove();
        }
        return [.. found];
    }

    private static Living? KindOf(XElement element)
    {
        string id = element.Text("id", "");
        foreach (var kind in (Living[])[Living.Breathes, Living.Sways, Living.Blinks])
            if (id.StartsWith(kind.ToString(), StringComparison.OrdinalIgnoreCase)) return kind;
        return null;
    }

    /// <summary>Inkscape writes it into the style.</summary>
    private static SKColor ColorOf(XElement element)
    {
        var fill = Fill().Match(element.Text("style", ""));
        return SKColor.TryParse(fill.Success ? fill.Groups[1].Value : element.Text("fill", ""), out var color) ? color : SKColors.Gray;
    }

    [GeneratedRegex("fill:(#[0-9a-fA-F]+)")]
    private static partial Regex Fill();

    private static SKMatrix PlaceOf(XElement element)
    {
        float radius = element.Number("r");
        var round = new SKMatrix(element.Number("rx", radius), 0, element.Number("cx"), 0, element.Number("ry", radius), element.Number("cy"), 0, 0, 1);
        return SKMatrix.Concat(element.AncestorsAndSelf().Reverse().Select(SvgValues.Place).Aggregate(SKMatrix.Concat), round);
    }
}
