using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The card screens: the jester, the star shop and the cookbook.</summary>
public sealed class CardEffects : Effects
{
    public override Effect[] All =>
    [
        new("JokerCardSFX", Win, Jester),
        new("StarBuySFX", Win, () => Run(Bell, "C7 A6 G6 E6", 0.05).Volume(0.6).Add(Run(Marimba, "C5+G5 . C6+E6", 0.06), 0.22).InRoom(0.3)),
        new("PageTurnSFX", Touch, () => Whoosh(900, 3200, 0.22).Add(Run(Shaker, "x", 0), 0.18, 0.5).Fade(0.001, 0.08)),
    ];

    /// <summary>He springs up, lands on a chord and shakes his bells.</summary>
    private static Sound Jester() => Drop("C4", "C6", 0.2).Volume(0.5)
        .Add(Run(Accordion, "C4+E4+G4+C5", 0, 0.8), 0.2, 0.35)
        .Add(Run(Marimba, "E5 G5 C6 . G5 C6 E6", 0.1), 0.2)
        .Add(Run(Bell, "G6 E6 G6 E6 A6 G6 C7", 0.11), 0.9, 0.4)
        .InRoom(0.4);
}
