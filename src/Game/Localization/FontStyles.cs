using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;
using static Bistro.Game.Localization.FontConfig.FontType;

namespace Bistro.Game.Localization;

/// <summary>The colours, outlines and depths of all decorated looks for titles.</summary>
internal static class FontStyles
{
    // The colours that fill the letters, from top to bottom.
    private static readonly SKColor[] White = [SKColors.White, new(0xFFE9E4F5)], Cream = [PaletteColors.Cream, new(0xFFF6DDAE)];
    private static readonly SKColor[] Yellow = [PaletteColors.GoldLight, PaletteColors.Gold], Orange = [new(0xFFFFC34F), new(0xFFF57A1C)];
    private static readonly SKColor[] Blue = [PaletteColors.BlueLight, PaletteColors.Blue], SoftBlue = [new(0xFFC4EEFF), new(0xFF62B4F2)];
    private static readonly SKColor[] Brown = [new(0xFFA5612A), new(0xFF6B3410)], Pink = [new(0xFFFFA6D2), new(0xFFEE4F9B)];
    private static readonly SKColor[] Purple = [new(0xFFD89BFF), new(0xFF8A3FC8)];

    // The colours of outlines and depths.
    private static readonly SKColor DarkOrange = PaletteColors.Rust, DarkBlue = PaletteColors.BlueEdge, DeepBlue = new(0xFF1B4FA8);
    private static readonly SKColor DarkGreen = PaletteColors.GreenEdge, MidGreen = new(0xFF17832A), DarkBrown = new(0xFF4A2206);
    private static readonly SKColor DarkPurple = PaletteColors.NightLight, MidPurple = new(0xFF6A2A9E), Black = PaletteColors.NightDark;

    public static readonly Dictionary<FontConfig.FontType, TextStyle[]> All = new()
    {
        [Face_Orange_Outline_DarkOrange] = [Outlined(Orange, DarkOrange)],
        [Face_Cream_Shadow_Blue] = [Lowered(Cream, DeepBlue)],
        [Face_White_Shadow_Blue] = [Lowered(White, DeepBlue)],
        [Face_White_Shadow_DarkBlue] = [Lowered(White, DarkBlue)],
        [Face_White_Shadow_Red] = [Lowered(White, PaletteColors.Red)],
        [Face_Yellow_Shadow_Black] = [Lowered(Yellow, Black)],
        [Face_Yellow_Shadow_Blue] = [Lowered(Yellow, DeepBlue)],
        [Face_Yellow_Shadow_Orange] = [Lowered(Yellow, new(0xFFC7510D))],
        [Outline_Bold_Brown] = [Outlined(White, DarkBrown)],
        [Outline_Bold_DarkBlue] = [Outlined(White, DarkBlue)],
        [Outline_Bold_DarkGreen] = [Outlined(White, DarkGreen)],
        [Outline_Bold_DarkOrange] = [Outlined(White, DarkOrange)],
        [Outline_Bold_DarkPurple] = [Outlined(White, DarkPurple)],
        [Outline_Bold_Green] = [Outlined(White, MidGreen)],
        [Outline_Bold_Purple] = [Outlined(White, MidPurple)],
        [Face_Blue_Outline_White] = [Outlined(Blue, SKColors.White)],
        [Face_Brown_Outline_White] = [Outlined(Brown, SKColors.White)],
        [Face_Orange_Outline_White] = [Outlined(Orange, SKColors.White)],
        [Face_Pink_Outline_White] = [Outlined(Pink, SKColors.White)],
        [Face_SoftBlue_Outline_White] = [Outlined(SoftBlue, SKColors.White)],
        [Face_Yellow_Outline_White] = [Outlined(Yellow, SKColors.White)],
        [Outline_Thin_Black] = [Thin(Black)],
        [Outline_Thin_Blue] = [Thin(DeepBlue)],
        [Outline_Thin_Brown] = [Thin(DarkBrown)],
        [Outline_Thin_Gray] = [Thin(PaletteColors.GreyEdge)],
        [Outline_Thin_Green] = [Thin(MidGreen)],
        [Outline_Thin_Orange] = [Thin(new(0xFFC7510D))],
        [Outline_Thin_Purple] = [Thin(MidPurple)],
        [Outline_Thin_Red] = [Thin(new(0xFFA81B1B))],
        [Outline_Thin_Yellow] = [Thin(new(0xFFB87403))],
        [Simple_Brown] = [TextStyle.Plain(new(0xFF6B3410), isBold: true)],
        [Simple_Gray] = [TextStyle.Plain(PaletteColors.GreyEdge, isBold: true)],
        [Simple_LightBrown] = [TextStyle.Plain(new(0xFFA5612A), isBold: true)],
        [Simple_Pink] = [TextStyle.Plain(new(0xFFEE4F9B), isBold: true)],
        [Simple_Purple] = [TextStyle.Plain(MidPurple, isBold: true)],
        [Simple_White] = [TextStyle.Plain(SKColors.White, isBold: true)],
        [Underlay_Depth_Green] = [Lowered(White, DarkGreen)],
        [Texture_Yellow] = [Outlined([PaletteColors.GoldLight, PaletteColors.Gold, PaletteColors.GoldDark], PaletteColors.GoldEdge)],
        [Texture_Coin] = [TextStyle.Plain(default) with { Fill = Coin, IsBold = true }],
        [Texture_Coin_Shadow] = [Lowered(Coin, PaletteColors.GoldEdge)],
        [Texture_Colorful] = [Outlined([new(0xFFFFE14D), new(0xFFFF8A3D), new(0xFFF0458A), new(0xFF8E4BE8)], SKColors.White)],
        [Texture_Purple] = [Outlined(Purple, DarkPurple)],
        [Special_Bold_Blue] = [Outlined(SoftBlue, DarkBlue) with { OutlineWidth = 0.22f }],
        [Special_3D_Blue] = [Outlined(White, DeepBlue) with { DepthColor = DarkBlue, Depth = 0.14f }],
        [Special_Texture_Yellow] = [Outlined(Coin, DarkOrange) with { Depth = 0.12f }],
        [Face_LightYellow_Outline_LightBrown] = [Outlined([new(0xFFFFFBD9), PaletteColors.GoldLight], new(0xFFA5612A))],
        [Face_White_Outline_Red_Shadow_Purple] = [Outlined(White, PaletteColors.Red) with { DepthColor = DarkPurple, Depth = 0.11f }],
        [Face_White_Outline_Green_Shadow_DarkGreen] = [Outlined(White, MidGreen) with { DepthColor = DarkGreen, Depth = 0.11f }],
    };

    /// <summary>The colours of metal: light, dark, light.</summary>
    private static SKColor[] Coin => [PaletteColors.GoldLight, PaletteColors.Gold, PaletteColors.GoldDark, PaletteColors.Gold];

    private static TextStyle Outlined(SKColor[] face, SKColor outline) => new() { Fill = face, Outline = outline };

    private static TextStyle Thin(SKColor outline) => new() { Outline = outline, OutlineWidth = 0.09f, Depth = 0 };

    private static TextStyle Lowered(SKColor[] face, SKColor shadow) =>
        new() { Fill = face, DepthColor = shadow, OutlineWidth = 0.04f, Depth = 0.08f };
}
