/*
 * Pairs light taps and bells with whooshes, timed to movements on a grid.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The party grid, the arcade and the reward hunt.</summary>
public sealed class GridGameEffects : Effects
{
    /// <summary>
    /// The spatula has a pause in it: the first whoosh ends at 0.23 s and the second starts at 0.7
    /// s.
    /// </summary>
    public override Effect[] All =>
    [
        new("StepSFX", Turn, () => Run(Marimba, "G5", 0, 0.09)),
        new("SpatulaSFX", Touch, () => Run(Tap, "A5", 0).Add(Whoosh(900, 2400, 0.2), 0.03, 0.6).Add(Whoosh(7000, 5500, 0.9), 0.7, 0.5)),
        new("PlateUnlockSFX", Win, () => Run(Tap, "C5 G5", 0.07).Add(Run(Bell, "E6 G6", 0.08), 0.14, 0.5).InRoom(0.25)),
        new("PlateOpenSFX", Win, () => Run(Bell, "A5+E6", 0, 0.5).Add(Whoosh(500, 2600, 0.4), 0.08, 0.7).InRoom(0.3)),
    ];
}
