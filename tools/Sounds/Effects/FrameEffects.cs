/*
 * Mixes whooshes for things that move with short tunes and knocks for things that appear, each in
 * a recipe that is run when the sound is made.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>Curtains, icons and banners.</summary>
public sealed class FrameEffects : Effects
{
    /// <summary>
    /// In the splash the closing chord is the sixth word, at 5 x 0.08 = 0.4 s, and the bell is
    /// added at that same time. The shaker's "x" goes through Notes.Hz like any pitch, so Notes.Hz
    /// has to accept it.
    /// </summary>
    public override Effect[] All =>
    [
        new("CloudSound", Turn, () => Whoosh(250, 1100, 0.9).Add(Run(Bell, "C5 E5 G5", 0.16), 0.2, 0.12).InRoom(0.35)),
        new("CurtainSound", Turn, () => Whoosh(900, 350, 0.8).Add(Run(Shaker, "x x x x x x x x", 0.08), volume: 0.3).InRoom(0.2)),
        new("SabotageHeistSound", Event, Car),
        new("MiniGameSplashSFX", Event, () => Run(Marimba, "G4 C5 E5 G5 . C5+E5+C6", 0.08).Add(Run(Bell, "C6+G6", 0), 0.4, 0.4)
            .InRoom(0.35)),
        new("LockSFX", Touch, () => Run(Knock, "G4 E4 G4 E4", 0.07).LowPass(2500)),
        new("WidgetSFX", Touch, () => Drop("C5", "C6", 0.1).Add(Run(Bell, "G5", 0), 0.08, 0.3).InRoom(0.2)),
        new("AchievementSfx", Touch, () => Run(Bell, "C5 G5 C6 E6", 0.08).InRoom(0.3)),
        new("TeamSfx", Turn, () => Run(Marimba, "C4+G4 . E4+C5", 0.08).InRoom(0.2)),
    ];

    /// <summary>The motor runs down, and the driver sounds the horn twice.</summary>
    private static Sound Car() => Sound.Slide(130, 65, 0.6).Shape(progress => 0.6 + 0.4 * Math.Sin(progress * 90)).Fade(0.05, 0.2)
        .Add(Run(Accordion, "E4+G4 E4+G4", 0.18, 0.12), 0.25, 0.7)
        .InRoom(0.15);
}
