using Bistro.Engine;

namespace Bistro.Game.Localization;

/// <summary>A title whose look a configuration chooses: texts stacked on one another, each in a layer's style.</summary>
public sealed class FontWrapper : Component
{
    public FontConfig FontConfig = null!;

    public List<Text> Texts { get; init; } = [];
    public List<WarpText> Warps { get; init; } = [];

    /// <summary>Shows as many layers as the look has. A look that is unknown shows none.</summary>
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

    /// <summary>Bends the title; 0 makes it straight.</summary>
    public void SetWarp(float warpAmount)
    {
        foreach (var warp in Warps) warp.yCurveScaling = warpAmount;
    }
}
