/*
 * Supplies three short marimba-led sounds for the team screen.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The team screen.</summary>
public sealed class TeamEffects : Effects
{
    /// <summary>
    /// TeamDonateSfx places its bells at 3 * 0.06 = 0.18 s, one step after the last marimba note.
    /// </summary>
    public override Effect[] All =>
    [
        new("TeamButtonSfx", Touch, () => Run(Marimba, "G4 C5", 0.05).InRoom(0.15)),
        new("TeamSelectSfx", Touch, () => Drop("E5", "A5", 0.1).Add(Run(Marimba, "A5", 0), 0.08, 0.4).InRoom(0.2)),
        new("TeamDonateSfx", Win, () => Run(Marimba, "C5 E5 G5", 0.06).Add(Run(Bell, "C6+E6", 0), 0.18, 0.4).InRoom(0.3)),
    ];
}
