/*
 * Gives two rising tunes as recipes, which become sound only when Make is called.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>A claimed mission, and its points landing.</summary>
public sealed class AchievementsEffects : Effects
{
    /// <summary>
    /// The bell enters at 0.18 s, where a fourth marimba note would.
    /// </summary>
    public override Effect[] All =>
    [
        new("AchievementClaim", Win, () => Run(Marimba, "E5 G5 C6", 0.06).Add(Run(Bell, "E6", 0), 0.18, 0.4).InRoom(0.3)),
        new("AchievementPoints", Win, () => Run(Bell, "C5 D5 E5 G5 A5", 0.1).InRoom(0.2)),
    ];
}
