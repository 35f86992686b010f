/*
 * Serves small widgets with one or two layers each.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>Locks, bars, explanations and the rating's stars.</summary>
public sealed class WidgetEffects : Effects
{
    /// <summary>
    /// StepSlide starts its rising glide at 0.18 s, while the 0.22 s whoosh is dying away, so the
    /// slide seems to end in a landing.
    /// </summary>
    public override Effect[] All =>
    [
        new("LockedButtonSFX", Touch, () => Run(Knock, "D4 C4 D4 C4", 0.06).Add(Run(Coin, "A5 G5 A5", 0.07), 0.01, 0.25)),
        new("ProgressBar_SFX", Turn, () => Run(Marimba, "C5 D5 E5 G5 A5 C6", 0.09, 0.15)),
        new("SFXToPlayOnMissionComplete", Win, () => Run(Bell, "G5 C6 E6 C6+G6", 0.08, 0.6).InRoom(0.2)),
        new("StepSlide", Turn, () => Whoosh(500, 1800, 0.22).Add(Drop("G4", "C5", 0.08), 0.18, 0.6)),
        new("StarLit", Win, () => Run(Bell, "E6+C7", 0, 0.35)),
    ];
}
