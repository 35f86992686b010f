/*
 * Builds a prepared particle burst, which starts inactive, so the caller adds it to the scene and
 * activates it.
 */
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>
/// Pieces keep their full size for four fifths of their life, then shrink: at 0.9 the factor is
/// 0.5.
/// </summary>
public static class Confetti
{
    /// <summary>Creates confetti that is thrown once each time it is made active.</summary>
    public static Particles New() => new()
    {
        Name = "Confetti", Sources = ["Confetti1", "Confetti2", "Confetti3"], Size = new(360, 20), Burst = 70, Duration = 0,
        PictureSize = new(18, 32), Speed = new(350, 1100), Spread = 150, Gravity = new(0, 760), Drag = 2.4f, Lifetime = new(1.6f, 2.8f),
        Angle = new(0, 360), IsActive = false, Spin = new(-420, 420), SizeOverLife = static life => Math.Min(1, (1 - life) * 5),
        Palette = [PaletteColors.Gold, PaletteColors.RedLight, PaletteColors.BlueLight, PaletteColors.GreenLight, PaletteColors.Cream],
    };
}
