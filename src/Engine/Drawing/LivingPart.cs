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

    /// <summary>An eye that shuts for a moment. The ellipse has the colour of its lid.</summary>
    Blinks,
}

/// <summary>
/// A part of a drawing that is alive. In the file it is an ellipse around it, whose id begins with the word: "breathes", "blinks2".
/// It is never seen: inside it the finished picture is bent, at its edge not at all.
/// </summary>
internal readonly partial record struct LivingPart(Living Kind, SKRect Box, SKColor Lid)
{
    private static readonly (string Word, Living Kind)[] Words =
        [("breathes", Living.Breathes), ("sways", Living.Sways), ("blinks", Living.Blinks)];

    /// <summary>Takes the ellipses out of the drawing. Those of layers that aren't shown don't count.</summary>
    public static LivingPart[] Take(XElement drawing)
    {
        List<XElement> ellipses = [];
        List<LivingPart> parts = [];
        foreach (var element in drawing.Descendants())
        {
            if (KindOf(element) is not { } kind) continue;
            ellipses.Add(element);
            if (!element.Ancestors().Any(static above => above.Name.LocalName == "defs")) parts.Add(Read(element, kind));
        }
        foreach (var ellipse in ellipses) ellipse.Remove();
        return [.. parts];
    }

    private static Living? KindOf(XElement element)
    {
        if (element.Name.LocalName is "ellipse" or "circle" && element.Attribute("id")?.Value is { } id)
            foreach (var (word, kind) in Words)
                if (id.StartsWith(word, StringComparison.Ordinal)) return kind;
        return null;
    }

    private static LivingPart Read(XElement element, Living kind)
    {
        float radius = element.Number("r"), width = element.Number("rx", radius), height = element.Number("ry", radius);
        var box = new SKRect(-width, -height, width, height);
        box.Offset(element.Number("cx"), element.Number("cy"));
        var place = element.AncestorsAndSelf().Reverse().Select(SvgValues.Place).Aggregate(SKMatrix.Concat);
        // Inkscape writes the colour into the style.
        var fill = Fill().Match(element.Text("style", ""));
        string color = fill.Success ? fill.Groups[1].Value : element.Text("fill", "");
        return new(kind, place.MapRect(box), SKColor.TryParse(color, out var lid) ? lid : SKColors.Gray);
    }

    [GeneratedRegex("fill:(#[0-9a-fA-F]+)")]
    private static partial Regex Fill();
}
