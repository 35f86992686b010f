using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Big golden words. With an Arch they stand in a bow.</summary>
public sealed class Title : Text
{
    public static readonly TextStyle Golden = new()
    {
        Fill = [PaletteColors.GoldLight, new(0xFFFFB424)], Outline = PaletteColors.Rust, OutlineWidth = 0.17f, Depth = 0.08f,
    };

    public Title() => (Style, FontSize, MaxLines) = (Golden, 66, 1);
}
