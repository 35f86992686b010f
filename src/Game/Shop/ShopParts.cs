using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>Parts that several screens of the shop use.</summary>
internal static class ShopParts
{
    public static readonly TextStyle OnPaper = TextStyle.Plain(PaletteColors.GoldEdge, isBold: true);

    /// <summary>Creates a red line through an amount that no longer holds.</summary>
    public static Panel StrikeLine() => new()
    {
        Color = ButtonColor.Red, RelativeSize = new(1, 0), Size = new(10, 4), Radius = 2, EdgeDepth = 1, Rotation = -7,
        HasShadow = false, HasHighlight = false,
    };
}
