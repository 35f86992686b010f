/*
 * Plays four marimba notes 0.06 s apart, the last starting at 0.18 s.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The chef speaks up.</summary>
public sealed class TutorialEffects : Effects
{
    public override Effect[] All =>
    [
        new("TutorialTalk", Turn, () => Run(Marimba, "G4 C5 A4 E5", 0.06)),
    ];
}
