using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>The basic colours of the game.</summary>
public static class PaletteColors
{
    public static readonly SKColor NightDark = new(0xFF120D26), Night = new(0xFF2B2350), NightLight = new(0xFF3B1C6B);
    public static readonly SKColor Plum = new(0xFF8E2E8C), Coral = new(0xFFF27B4B);
    public static readonly SKColor GoldLight = new(0xFFFFF3A8), Gold = new(0xFFFFD23F), GoldDark = new(0xFFF59A12);
    public static readonly SKColor GoldEdge = new(0xFF8A3F06), Rust = new(0xFF7A1F0A);
    public static readonly SKColor GreenLight = new(0xFF7BE24B), Green = new(0xFF1F9E2C), GreenEdge = new(0xFF0B5A1C);
    public static readonly SKColor RedLight = new(0xFFFF7A59), Red = new(0xFFD92B2B), RedEdge = new(0xFF6E0F14);
    public static readonly SKColor BlueLight = new(0xFF6FD3FF), Blue = new(0xFF1E74E8), BlueEdge = new(0xFF12305F);
    public static readonly SKColor Cream = new(0xFFFFF8E8), CreamDark = new(0xFFE9D9C4);
    public static readonly SKColor GreyLight = new(0xFFC9C4D6), Grey = new(0xFF8A849C), GreyEdge = new(0xFF4A4560);
}

/// <summary>The colours of a panel or button: the light top, the dark bottom and the edge below.</summary>
public sealed record SurfaceColor(SKColor Light, SKColor Dark, SKColor Edge)
{
    /// <summary>The style for text on this surface: white, and a little coloured at the bottom.</summary>
    public TextStyle TextStyle { get; } = TextStyle.Outlined(
        SKColors.White, Light.Green < 100 ? PaletteColors.GoldLight : Colors.Mix(SKColors.White, Light, 0.35f), Edge);
}

public static class ButtonColor
{
    /// <summary>The colour of buttons that go on, buy or collect something.</summary>
    public static readonly SurfaceColor Green = new(PaletteColors.GreenLight, PaletteColors.Green, PaletteColors.GreenEdge);

    /// <summary>The colour of warnings, and of buttons that stop or close something.</summary>
    public static readonly SurfaceColor Red = new(PaletteColors.RedLight, PaletteColors.Red, PaletteColors.RedEdge);

    /// <summary>The colour of buttons that show or share something.</summary>
    public static readonly SurfaceColor Blue = new(PaletteColors.BlueLight, PaletteColors.Blue, PaletteColors.BlueEdge);

    public static readonly SurfaceColor Gold = new(new(0xFFFFC74D), PaletteColors.GoldDark, PaletteColors.GoldEdge);
    public static readonly SurfaceColor Purple = new(new(0xFFC77DF0), new(0xFF7A34B8), PaletteColors.NightLight);

    /// <summary>The colour of buttons that can't be pressed now.</summary>
    public static readonly SurfaceColor Grey = new(PaletteColors.GreyLight, PaletteColors.Grey, PaletteColors.GreyEdge);
}

public static class PanelColor
{
    /// <summary>The colour of paper, for popups and lists.</summary>
    public static readonly SurfaceColor Cream = new(PaletteColors.Cream, new(0xFFF3DEBE), PaletteColors.GoldEdge);

    /// <summary>The dark colour behind numbers.</summary>
    public static readonly SurfaceColor Night = new(PaletteColors.Night, new(0xFF1A1435), PaletteColors.NightDark);

    /// <summary>The colour of machines and frames.</summary>
    public static readonly SurfaceColor Orange = new(new(0xFFFFB04A), new(0xFFE8581E), new(0xFF7E2108));
    public static readonly SurfaceColor Plum = new(new(0xFFA94BB8), new(0xFF6A2A8E), PaletteColors.NightLight);
    public static readonly SurfaceColor White = new(SKColors.White, new(0xFFEDE6F5), PaletteColors.GreyEdge);
}
