using Bistro.Engine;

namespace Bistro.Game.Localization;

/// <summary>A title whose look a configuration chooses. It consists of equal texts on top of one another, each in its own style.</summary>
public sealed class FontWrapper : Component
{
    public FontConfig FontConfig = null!;

    public List<Text> Texts { get; init; } = [];
    public List<WarpText> Warps { get; init; } = [];

    /// <summary>Gives the title a look, and shows as many of its texts as the look has styles. For an unknown look it shows none.</summary>
    public void SetFontType(FontConfig.FontType fontType)
    {
        DisableTexts();
        var styles = FontConfig.GetFontMaterials(fontType) ?? [];
        foreach (var (text, style) in Texts.Zip(styles)) (text.Style, text.IsActive) = (style, true);
    }

    public void DisableTexts()
    {
        foreach (var text in Texts) text.IsActive = false;
    }

    public void SetTextString(string value)
    {
        foreach (var text in Texts) text.Value = value;
    }

    /// <summary>Bends the title along an arch; 0 makes it straight.</summary>
    public void SetWarp(float warpAmount)
    {
        foreach (var warp in Warps) warp.yCurveScaling = warpAmount;
    }
}
