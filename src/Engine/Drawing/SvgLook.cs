using System.Xml.Linq;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>How an SVG element is drawn. The elements inside it inherit everything except Opacity, Clip and IsHidden.</summary>
internal record struct SvgLook()
{
    public string Fill = "#000", Stroke = "none", Color = "#000";
    public float FillOpacity = 1, StrokeOpacity = 1, StrokeWidth = 1, DashOffset;
    public float[]? Dashes;
    public SKStrokeCap Cap;
    public SKStrokeJoin Join;
    public bool IsEvenOdd;

    public float Opacity = 1;
    public string? Clip;
    public bool IsHidden;

    /// <summary>The look of an element that stands inside an element with this look.</summary>
    public readonly SvgLook Of(XElement element)
    {
        var look = this with { Opacity = 1, Clip = null, IsHidden = false };
        foreach (var attribute in element.Attributes()) look.Take(attribute.Name.LocalName, attribute.Value);
        return look;
    }

    private void Take(string name, string value)
    {
        switch (name)
        {
            case "fill": Fill = value; break;
            case "stroke": Stroke = value; break;
            case "color": Color = value; break;
            case "fill-opacity": FillOpacity = Math.Clamp(SvgValues.Number(value), 0, 1); break;
            case "stroke-opacity": StrokeOpacity = Math.Clamp(SvgValues.Number(value), 0, 1); break;
            case "stroke-width": StrokeWidth = SvgValues.Number(value); break;
            case "stroke-dashoffset": DashOffset = SvgValues.Number(value); break;
            case "stroke-dasharray":
                float[] dashes = SvgValues.Numbers(value);
                Dashes = dashes.Length % 2 == 0 ? dashes : [.. dashes, .. dashes];
                break;
            case "stroke-linecap": Cap = SvgValues.Cap(value); break;
            case "stroke-linejoin": Join = SvgValues.Join(value); break;
            case "fill-rule": IsEvenOdd = SvgValues.Is(value, "evenodd", other: "nonzero"); break;
            case "opacity": Opacity = Math.Clamp(SvgValues.Number(value), 0, 1); break;
            case "clip-path": Clip = value; break;
            case "display": IsHidden = SvgValues.Is(value, "none", other: "inline"); break;
        }
    }
}
