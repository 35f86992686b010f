/*
 * Builds bright runs of bells and marimba with the helpers of Effects, layered by start time and
 * volume.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The calendar opens, a day is ticked, and its mark flies to the bar.</summary>
public sealed class CalendarEffects : Effects
{
    /// <summary>
    /// A dot in a tune is a silent step: "C6+G6 . E6+C7" in steps of 0.06 s sounds its chords at 0
    /// and 0.12 s.
    /// </summary>
    public override Effect[] All =>
    [
        new("PrizeSFX", Win, () => Run(Marimba, "C5 D5 E5 G5 A5 C6 D6 E6", 0.1).Add(Run(Bell, "G6", 0), 0.8, 0.3).InRoom(0.3)),
        new("SparklePopSFX", Win, () => Drop("E4", "E5", 0.06).Add(Run(Bell, "G6 C7 E7", 0.04), 0.04, 0.35).InRoom(0.3)),
        new("StarParticleSFX", Win, () => Whoosh(900, 3600, 0.16).Add(Run(Bell, "C6+G6 . E6+C7", 0.06), 0.1, 0.6).InRoom(0.3)),
        new("MagicPrizeSFX", Win,
            () => Run(Bell, "C6 E6 G6 A6 C7 D7 E7", 0.05).Add(Run(Accordion, "C4+G4+E5", 0, 0.6), 0.1, 0.3).InRoom(0.4)),
    ];
}
