using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// The look of a text. A text is drawn in layers: the outline once lowered and once in place, then the letters with their gradient. All
/// widths are shares of the font size, so that a style suits every size.
/// </summary>
public sealed record TextStyle
{
    /// <summary>The colours of the letters, from top to bottom.</summary>
    public SKColor[] Fill { get; init; } = [SKColors.White];

    public SKColor Outline { get; init; }
    public float OutlineWidth { get; init; } = 0.15f;

    /// <summary>How far the lowered outline stands out below the letters, as a share of the font size.</summary>
    public float Depth { get; init; } = 0.07f;
    public SKColor? DepthColor { get; init; }

    public bool IsBold { get; init; } = true;

    /// <summary>Creates a style with letters in one colour, without outline.</summary>
    public static TextStyle Plain(SKColor color, bool isBold = false) => new() { Fill = [color], IsBold = isBold, Depth = 0 };

    /// <summary>Creates a style whose letters change from one colour at the top to another at the bottom, with an outline.</summary>
    public static TextStyle Outlined(SKColor top, SKColor bottom, SKColor outline) => new() { Fill = [top, bottom], Outline = outline };
}
