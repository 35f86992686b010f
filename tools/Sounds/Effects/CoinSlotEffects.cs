/*
 * Joins short tunes with tumbling coins, whose pitches and volumes are drawn anew each time a
 * sound is made.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The slot that is played with coins.</summary>
public sealed class CoinSlotEffects : Effects
{
    /// <summary>
    /// Coins squeezes its starts towards the beginning: the two of the insert sound fall at 0 and
    /// about 0.03 s, so the knock at 0.1 s follows both. The wheel's whoosh is faded before the
    /// marimba is added, which therefore keeps its full attack.
    /// </summary>
    public override Effect[] All =>
    [
        new("CoinSlotInsertSFX", Touch, () => Coins(2, 0.08).Add(Run(Knock, "G4", 0), 0.1, 0.7).InRoom(0.15)),
        new("CoinSlotBetSFX", Touch, () => Run(Marimba, "C5 G5", 0.045).Add(Coins(1, 0.02), 0.05, 0.4).InRoom(0.15)),
        new("CoinSlotWinSFX", Win, () => Run(Bell, "G5 C6 E6", 0.07).Add(Coins(8, 0.45), 0.1, 0.5).InRoom(0.25)),
        new("CoinSlotNewBetSFX", Touch, () => Drop("C5", "C6", 0.1).Add(Run(Bell, "E6 G6 C7", 0.08), 0.1, 0.5).InRoom(0.3)),
        new("CoinSlotBonusSFX", Triumph,
            () => Run(Accordion, "C4+E4+G4 D4+G4+A4 E4+G4+C5", 0.18, 0.5).Add(Run(Bell, "C6 D6 E6 G6 A6 C7", 0.09), 0.1, 0.7).InRoom(0.35)),
        new("CoinSlotWheelSFX", Turn,
            () => Whoosh(400, 2600, 1.6).Fade(0.3, 0.7)
                .Add(Run(Marimba, "C4 D4 E4 G4 A4 C5 D5 E5 G5 A5 C6", 0.12), volume: 0.5).InRoom(0.25)),
    ];
}
