using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>The common look of the rows in all lists of players and teams.</summary>
public static class RowLook
{
    /// <summary>The size of a row, with the gap to the next one.</summary>
    public static readonly Vector2 Size = new(560, 116);

    public static readonly SurfaceColor Plain = new(SKColors.White, new(0xFFFFF1D8), new(0xFFC99A5E));
    public static readonly SurfaceColor Own = new(new(0xFFEBFFD2), new(0xFFBDF08E), PaletteColors.Green);
    public static readonly SurfaceColor Arena = new(new(0xFFF8EEFF), new(0xFFE0C8F8), new(0xFF7A34B8));
    public static readonly SurfaceColor OwnInArena = new(PaletteColors.GoldLight, PaletteColors.Gold, PaletteColors.GoldEdge);
    public static readonly SurfaceColor Team = new(new(0xFFF0FAFF), new(0xFFC9E9FF), new(0xFF4A8FD6));

    public static readonly TextStyle Ink = TextStyle.Plain(PaletteColors.Night, isBold: true);
    public static readonly TextStyle FaintInk = TextStyle.Plain(PaletteColors.GreyEdge);

    public static Panel NewPlate() =>
        new() { Color = Plain, RelativeSize = Vector2.One, Size = new(0, -8), Radius = 24, EdgeDepth = 7, HasShadow = false };

    /// <summary>Creates a faint picture behind a list, so that a short list doesn't look empty.</summary>
    public static Picture NewEmblem(string source, float y) =>
        new() { Source = source, Position = new(0, y), Size = new(400), Alpha = 0.14f };

    /// <summary>Creates the text for a name. "position" is that of its left end, measured from the left end of the row.</summary>
    public static Text NewName(Vector2 position, float width) => new()
    {
        Anchor = Place.Left, Pivot = Place.Left, Align = Place.Left, Position = position, Size = new(width, 40),
        Style = Ink, FontSize = 28, MaxLines = 1, IsRich = false,
    };
}
