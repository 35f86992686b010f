/*
 * Combines noise, slides and chords into sounds of several parts, timed so that one part leads
 * into the next. The two electric sounds share Crackle.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>Duels with their lightning, the arena's stage, and the fanfare for a final rank.</summary>
public sealed class CompetitionEffects : Effects
{
    /// <summary>
    /// Moving a step means moving what follows it. In the fanfare the last short chord starts at 5
    /// x 0.13 = 0.65 s and lasts 0.12 s, so the long chord, the bells and the kick at 0.8 s come
    /// right after it.
    /// </summary>
    public override Effect[] All =>
    [
        new("DuelOpponentSFX", Event, () => Whoosh(2600, 400, 0.35).Add(Kick(0, 0))
            .Add(Run(Accordion, "A3+E4 . D4+A4", 0.09, 0.2), 0.2, 0.6)
            .InRoom(0.25)),
        new("DuelPilesSFX", Event, () => Run(Marimba, "C4 D4 E4 G4 A4 C5 D5 E5 G5 A5", 0.19).Add(Coins(16, 0.8), 1.2, 0.35).InRoom(0.2)),
        new("DuelChargeSFX", Event, () => Sound.Slide(Notes.Hz("A2"), Notes.Hz("A5"), 0.7).Fade(0.2, 0.1).Add(Crackle(0.7), 0, 0.8)),
        new("DuelLightningSFX", Event, () => Crackle(0.25).Add(Sound.Noise(1.1, Chance).LowPass(3200, 110).Decay(1.1).Fade(0.004, 0.2))
            .Add(Kick(0, 0)).InRoom(0.4)),
        new("DuelStunnedSFX", Event, () => Run(Bell, "E6 G6 E6 A6 E6 G6", 0.13).InRoom(0.3)),
        new("DuelLostSFX", Event, () => Run(Accordion, "G4 E4 D4", 0.2, 0.2).Add(Run(Accordion, "A3+C4", 0, 0.6), 0.6).InRoom(0.25)),
        new("ArenaCurtainSFX", Turn, () => Whoosh(300, 1500, 0.7).Add(Run(Knock, "C3", 0), 0.62, 0.4).InRoom(0.3)),
        new("ArenaSlideSFX", Turn, () => Whoosh(700, 2800, 0.25).Add(Run(Marimba, "G4+C5", 0), 0.2, 0.6).InRoom(0.2)),
        new("RankFanfareSFX", Triumph, () => Run(Accordion, "C4+G4 C4+G4 C4+G4 E4+C5 . D4+A4", 0.13, 0.12)
            .Add(Run(Accordion, "G4+C5+E5", 0, 0.8), 0.8).Add(Run(Bell, "C6 E6 G6 C7", 0.07), 0.8, 0.4).Add(Kick(0, 0), 0.8, 0.6)
            .InRoom(0.35)),
    ];

    /// <summary>
    /// Progress times seconds is the time passed, so the bursts come about 38 times a second
    /// whatever the length. The sixth power makes them narrow. The exponent has to stay even, or
    /// every second burst would turn negative.
    /// </summary>
    private static Sound Crackle(double seconds) =>
        Sound.Noise(seconds, Chance).BandPass(3400).Shape(progress => Math.Pow(Math.Sin(progress * seconds * 120), 6)).Fade(0.004, 0.05);
}
