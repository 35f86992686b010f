using Bistro.Engine;

namespace Bistro.Game.Localization;

/// <summary>The decorated looks for titles. The configuration of a popup names the look of its title.</summary>
public sealed class FontConfig : Asset
{
    /// <summary>The text styles of each look. A title is drawn in layers, and each style is for one layer.</summary>
    public Dictionary<FontType, TextStyle[]> FontTypes { get; } = new(FontStyles.All);

    public IReadOnlyList<TextStyle>? GetFontMaterials(FontType fontType) => FontTypes.GetValueOrDefault(fontType);

    /// <summary>The names of the looks. Configurations store their numbers, so the order must never change.</summary>
    public enum FontType
    {
        Face_Orange_Outline_DarkOrange, Face_Cream_Shadow_Blue, Face_White_Shadow_Blue, Face_White_Shadow_DarkBlue,
        Face_White_Shadow_Red, Face_Yellow_Shadow_Black, Face_Yellow_Shadow_Blue, Face_Yellow_Shadow_Orange,
        Outline_Bold_Brown, Outline_Bold_DarkBlue, Outline_Bold_DarkGreen, Outline_Bold_DarkOrange,
        Outline_Bold_DarkPurple, Outline_Bold_Green, Outline_Bold_Purple, Face_Blue_Outline_White,
        Face_Brown_Outline_White, Face_Orange_Outline_White, Face_Pink_Outline_White, Face_SoftBlue_Outline_White,
        Face_Yellow_Outline_White, Outline_Thin_Black, Outline_Thin_Blue, Outline_Thin_Brown,
        Outline_Thin_Gray, Outline_Thin_Green, Outline_Thin_Orange, Outline_Thin_Purple,
        Outline_Thin_Red, Outline_Thin_Yellow, Simple_Brown, Simple_Gray,
        Simple_LightBrown, Simple_Pink, Simple_Purple, Simple_White,
        Underlay_Depth_Green, Texture_Yellow, Texture_Coin, Texture_Coin_Shadow,
        Texture_Colorful, Texture_Purple, Special_Bold_Blue, Special_3D_Blue,
        Special_Texture_Yellow, Face_LightYellow_Outline_LightBrown, Face_White_Outline_Red_Shadow_Purple,
        Face_White_Outline_Green_Shadow_DarkGreen,
    }
}
