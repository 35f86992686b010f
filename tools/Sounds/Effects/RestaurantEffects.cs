/*
 * Defines recipes for building, map and celebration sounds, each with a name, a loudness level and
 * a function that layers instruments. Noise is drawn from Instruments.Chance only when a recipe
 * runs, so the functions must stay lazy.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>Building, the finished restaurant, and the way over the map.</summary>
public sealed class RestaurantEffects : Effects
{
    private const string Fanfare = "G4 C5 E5 G5 . E5 G5 . C6";

    /// <summary>
    /// Kick and Tap ignore pitch and length, hence the zeros; Marimba divides by its pitch and
    /// needs a real one.
    /// </summary>
    public override Effect[] All =>
    [
        new("MetaUpgradeSFX", Touch,
            () => Run(Knock, "C4 C4 . G4 G4 . C4 E4 G4", 0.1).Add(Run(Shaker, "x . x . x x . x", 0.1), 0.05, 0.7).InRoom(0.15)),
        new("MetaItemAppearSFX", Win, () => Drop("C4", "C6", 0.16).Volume(0.5).Add(Run(Marimba, "C5 E5 G5 C6", 0.05), 0.1).InRoom(0.3)),
        new("StarFitSFX", Win, () => Run(Bell, "G5 C6 E6", 0.045).Add(Run(Coin, "G6", 0), 0.1, 0.4).InRoom(0.35)),
        new("MetaLevelCompletedSFX", Triumph, Completed),
        new("ConfettiSFX", Event, () => Kick(0, 0).Add(Tap(0, 0)).Add(Whoosh(5000, 1800, 0.5), 0.02, 0.5).InRoom(0.2)),
        new("FireworkSFX", Event, () => Kick(0, 0).Add(Run(Shaker, "x x . x x x", 0.05), 0.12, 0.6).InRoom(0.5)),
        new("PathSfx", Event, () => Run(Marimba, "C5 D5 E5 G5 A5 C6 D6", 1 / 7.0).InRoom(0.2)),
        new("MapSparklePopSfx", Win,
            () => Tap(0, 0).Add(Run(Bell, "C6 E6 G6 C7", 0.05)).Add(Run(Accordion, "C4+G4+E5", 0, 0.5), 0, 0.25).InRoom(0.4)),
    ];

    /// <summary>
    /// Dots take a step too, so the tune's C6 falls at 8 * 0.14 = 1.12 s, just where the held chord
    /// enters. If the step changes, that start must move with it.
    /// </summary>
    private static Sound Completed() => Run(Marimba, Fanfare, 0.14)
        .Add(Run(Bell, Fanfare, 0.14), volume: 0.5)
        .Add(Run(Accordion, "C4+E4+G4 . . D4+G4+A4", 0.19, 0.45), volume: 0.3)
        .Add(Run(Accordion, "C4+E4+G4+C5", 0, 1.1), 1.12, 0.35)
        .Add(Coins(14, 0.9), 1.15, 0.2)
        .InRoom(0.4);
}
