using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// What the shop's screens have in common.
internal static class ShopParts
{
    public static readonly TextStyle OnPaper = TextStyle.Plain(PaletteColors.GoldEdge, isBold: true);

    public static PushButton CloseButton(Vector2 anchor, Vector2 position) => new()
    {
        Name = "CloseButton", Text = "X", Color = ButtonColor.Red, Size = new(70, 76), FontSize = 46, Anchor = anchor, Position = position,
    };

    /// The red line through an amount that no longer holds.
    public static Panel StrikeLine() => new()
    {
        Color = ButtonColor.Red, RelativeSize = new(1, 0), Size = new(10, 6), Radius = 3, EdgeDepth = 1, Rotation = -7,
        HasShadow = false, HasHighlight = false,
    };
}
