using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The chest stage: chests, piñatas, and the cards that come out.</summary>
public sealed class ChestEffects : Effects
{
    public override Effect[] All =>
    [
        new("ChestFallSFX", Event, () => Whoosh(2200, 500, 0.34).Volume(0.5).Add(Thud(), 0.33).Add(Thud(), 0.66, 0.4).InRoom(0.25)),
        new("ChestOpenSFX", Event, () => Run(Knock, "G4 C5 G4 . E5", 0.05).Add(Run(Coin, "G6", 0), 0.2, 0.3).InRoom(0.2)),
        new("ChestPrizeSFX", Win, () => Prize("C5 E5 G5 A5 C6 E6 G6").Add(Run(Accordion, "C4+E4+G4+C5", 0, 0.7), 0.05, 0.25).InRoom(0.4)),
        new("PinataDropSFX", Event, () => Drop("C6", "C4", 0.34).Volume(0.5).Add(Run(Guitar, "C3+G3 . E4 G4", 0.09), 0.33).InRoom(0.2)),
        new("PinataHitSFX", Event, () => Thud().Add(Tap(0, 0)).Add(Run(Shaker, "x x x", 0.06), 0.03, 0.8).InRoom(0.15)),
        new("PinataPrizeSFX", Triumph, () => Tap(0, 0).Add(Kick(0, 0), volume: 1.4).Add(Prize("G4 C5 E5 G5 . E5 G5 C6"), 0.05)
            .InRoom(0.35)),
        new("CardShiftSFX", Turn, () => Whoosh(1200, 3600, 0.16).Fade(0.001, 0.06)),
        new("CardFlipSFX", Turn, () => Whoosh(2400, 4200, 0.09).Volume(0.6).Add(Run(Marimba, "G5", 0).Fade(0.001, 0.3), 0.08, 0.5)),
        new("JokerWinSFX", Triumph, JokerWin),
    ];

    /// <summary>Something heavy and wooden comes down. The knocks are what small speakers have of it.</summary>
    private static Sound Thud() => Kick(0, 0).Add(Knock(Notes.Hz("C4"), 0), volume: 1.3).Add(Knock(Notes.Hz("G4"), 0), 0.02, 0.7);

    private static Sound Prize(string tune) =>
        Run(Marimba, tune, 0.06).Add(Run(Bell, tune, 0.06), volume: 0.5).Add(Coins(12, 0.7), 0.15, 0.25);

    /// <summary>A roll while the card trembles, and the jester's bells when it has turned.</summary>
    private static Sound JokerWin() => Run(Marimba, "G4 A4 G4 A4 C5 D5 C5 D5 E5 G5 E5 G5 A5 G5", 0.07).Volume(0.5)
        .Add(Prize("C6 G5 C6 E6 . D6 E6 G6"), 1)
        .Add(Run(Accordion, "C4+E4+G4+C5", 0, 0.9), 1, 0.3)
        .Add(Kick(0, 0), 1)
        .InRoom(0.4);
}
