using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>A large golden text. With an Arch, its letters form a curve.</summary>
public sealed class Title : Text
{
    public static readonly TextStyle Golden = new()
    {
        Fill = [PaletteColors.GoldLight, new(0xFFFFB424)], Outline = PaletteColors.Rust, OutlineWidth = 0.17f, Depth = 0.08f,
    };

    public Title() => (Style, FontSize, MaxLines) = (Golden, 66, 1);

    /// <summary>Gives the title the style and the curve of a popup's design.</summary>
    public FontWrapper FontWrapper => field ??= CreateFontWrapper();

    private FontWrapper CreateFontWrapper()
    {
        // The title keeps its own curve until a design sets another.
        var warp = new WarpText { yCurveScaling = Arch / WarpText.Rise };
        var wrapper = new FontWrapper { Texts = [this], Warps = [warp] };
        Components.Add(warp);
        Components.Add(wrapper);
        return wrapper;
    }
}
