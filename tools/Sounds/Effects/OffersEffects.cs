/*
 * Builds wooden knocks and marimba steps, with coins or bells as the answer that follows them.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The steps of ladders, and the piggy bank.</summary>
public sealed class OffersEffects : Effects
{
    /// <summary>
    /// When the piggy bank appears, its coins start at 0.36 s, which is 4 x 0.09 and so the next
    /// beat after four notes. A new step length needs a new start.
    /// </summary>
    public override Effect[] All =>
    [
        new("LadderStepUnlock", Win, () => Run(Knock, "E4 A4", 0.07).Add(Run(Bell, "E6 A6", 0.06, 0.4), 0.25, 0.6)),
        new("LadderStepSlide", Turn, () => Whoosh(500, 1400, 0.2)),
        new("ProgressParticleSFX", Win, () => Run(Marimba, "G5 A5 C6 E6", 0.06, 0.2)),
        new("PiggyAppearSFX", Event, () => Run(Marimba, "C4 G4 E4 C5", 0.09, 0.25).Add(Run(Coin, "G5 C6", 0.07), 0.36, 0.6)),
        new("PiggyEnergyHitSFX", Turn, () => Run(Coin, "A5 E6", 0.05)),
        new("PiggyBreakSFX", Win, () => Run(Knock, "C4 A3 D4 G3", 0.03).Add(Run(Coin, "C6 G5 E6 A5 G6 C7", 0.06), 0.08, 0.7).InRoom(0.2)),
    ];
}
