using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>Big golden words. With an Arch they stand in a bow.</summary>
public sealed class Title : Text
{
    public static readonly TextStyle Golden = new()
    {
        Fill = [PaletteColors.GoldLight, new(0xFFFFB424)], Outline = PaletteColors.Rust, OutlineWidth = 0.17f, Depth = 0.08f,
    };

    public Title() => (Style, FontSize, MaxLines) = (Golden, 66, 1);

    /// <summary>For popups whose design has a look and a bow of its own for them.</summary>
    public FontWrapper FontWrapper => field ??= CreateFontWrapper();

    private FontWrapper CreateFontWrapper()
    {
        // The bow that the title has stays, until its design chooses one.
        var warp = new WarpText { yCurveScaling = Arch / WarpText.Rise };
        var wrapper = new FontWrapper { Texts = [this], Warps = [warp] };
        Components.Add(warp);
        Components.Add(wrapper);
        return wrapper;
    }
}
