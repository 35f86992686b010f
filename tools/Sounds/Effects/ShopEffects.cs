/*
 * Builds the sounds of a purchase and of a prize wheel that turns, ticks and wins.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The till, and the wheel of prizes.</summary>
public sealed class ShopEffects : Effects
{
    /// <summary>
    /// WheelSfx climbs nine notes 0.1 s apart, so the last starts at 0.8 s, before the 0.9 s whoosh
    /// ends.
    /// </summary>
    public override Effect[] All =>
    [
        new("PurchaseSuccess", Win, () => Run(Knock, "C4 G4", 0.05).Add(Run(Coin, "G5 C6 E6", 0.05), 0.08, 0.6)
            .Add(Run(Bell, "C6+G6+C7", 0, 0.8), 0.24).InRoom(0.2)),
        new("WheelSfx", Turn, () => Whoosh(300, 1800, 0.9).Add(Run(Marimba, "C4 E4 G4 A4 C5 E5 G5 A5 C6", 0.1, 0.15), 0, 0.6)),
        new("WheelTick", Turn, () => Run(Knock, "A4", 0, 0.04)),
        new("WheelWin", Win, () => Run(Bell, "C5 E5 G5 C6 E6+G6", 0.07, 0.7).InRoom(0.25)),
    ];
}
