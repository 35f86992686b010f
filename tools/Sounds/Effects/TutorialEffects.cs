using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The chef speaks up, and the first restaurant is finished.</summary>
public sealed class TutorialEffects : Effects
{
    public override Effect[] All =>
    [
        new("TutorialTalk", Turn, () => Run(Marimba, "G4 C5 A4 E5", 0.06)),
        new("TutorialDone", Win, () => Run(Marimba, "C5 E5 G5 . E5 G5 C6", 0.1).Add(Run(Bell, "C6 E6 G6 C7", 0.08), 0.6, 0.5).InRoom(0.4)),
    ];
}
