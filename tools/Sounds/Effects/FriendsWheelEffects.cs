/*
 * Provides the step, hit and coin sounds of a wheel, built from the helpers of Effects.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

public sealed class FriendsWheelEffects : Effects
{
    /// <summary>
    /// The step is faded after the cut, so that the fade lies at the new end.
    /// </summary>
    public override Effect[] All =>
    [
        new("FriendsWheelStep", Turn, () => Run(Marimba, "G5", 0, 0.1).Cut(0.12).Fade(0.001, 0.05)),
        new("FriendsWheelHit", Win, () => Run(Knock, "C3 G4 E5", 0.03).Add(Kick(0, 0), volume: 1.5).Add(Coins(20, 0.8), 0.06).InRoom(0.3)),
        new("FriendsWheelCoins", Win, () => Coins(10, 0.5).Add(Run(Bell, "C6 E6 G6 C7", 0.1), volume: 0.6).InRoom(0.2)),
    ];
}
