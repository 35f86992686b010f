using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// The look of a text. It is drawn in layers: the outline once lowered and once in place, then the letters with their gradient.
/// Widths are shares of the font size, so a style holds for every size.
/// </summary>
public sealed record TextStyle
{
    /// <summary>Colours of the letters from top to bottom.</summary>
    public SKColor[] Fill { get; init; } = [SKColors.White];

    public SKColor Outline { get; init; }
    public float OutlineWidth { get; init; } = 0.15f;

    /// <summary>How far the lowered outline stands out below, and its colour when it isn't that of the outline.</summary>
    public float Depth { get; init; } = 0.07f;
    public SKColor? DepthColor { get; init; }

    public bool IsBold { get; init; } = true;

    /// <summary>Letters in one colour, nothing else.</summary>
    public static TextStyle Plain(SKColor color, bool isBold = false) => new() { Fill = [color], IsBold = isBold, Depth = 0 };

    /// <summary>Letters from one colour to another, in an outline with some depth.</summary>
    public static TextStyle Outlined(SKColor top, SKColor bottom, SKColor outline) => new() { Fill = [top, bottom], Outline = outline };
}
