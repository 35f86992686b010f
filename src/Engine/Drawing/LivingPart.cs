using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;

namespace Bistro.Engine;

internal enum Living
{
    /// <summary>The part rises and sinks, and hops at a win.</summary>
    Breathes,

    /// <summary>The part leans to both sides, like a plant. Its foot is the lower end of the ellipse around it in the file.</summary>
    Sways,

    /// <summary>The part is an eye that shuts for a moment. The ellipse around it in the file has the colour of the eyelid.</summary>
    Blinks,
}

/// <summary>
/// A part of a drawing that moves by itself. In the file it is marked by an ellipse around it, whose id begins with the kind of movement:
/// "breathes", "blinks2". The ellipse itself is never shown. Inside it the finished picture is bent.
/// </summary>
internal readonly partial record struct LivingPart(Living Kind, SKRect Box, SKColor Lid)
{
    private static readonly (string Word, Living Kind)[] Words =
        [("breathes", Living.Breathes), ("sways", Living.Sways), ("blinks", Living.Blinks)];

    /// <summary>Removes the ellipses from the drawing and returns the parts that they mark. Those in hidden layers mark nothing.</summary>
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
