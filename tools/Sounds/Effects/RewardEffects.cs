/*
 * Mixes the reward sounds from short runs, glides and whooshes, each layer added with its own
 * start in seconds and its own volume. WinPopup is only a method of its own because it has more
 * layers; the list hands it over uncalled, like the lambdas.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>Rewards appear, gift boxes open, tokens fly.</summary>
public sealed class RewardEffects : Effects
{
    /// <summary>
    /// In RewardFanfare the chord enters at 0.18 s, together with the fourth bell: 3 * 0.06.
    /// </summary>
    public override Effect[] All =>
    [
        new("RewardFanfare", Win, () => Run(Bell, "G4 C5 E5 G5", 0.06).Add(Run(Accordion, "C4+E4+G4+C5", 0, 0.5), 0.18, 0.3)
            .Add(Whoosh(400, 2400, 0.3), volume: 0.4).InRoom(0.35)),
        new("RewardPop", Touch, () => Drop("C4", "C5", 0.07).Add(Run(Marimba, "C5", 0), 0.03, 0.8).Fade(0.001, 0.2)),
        new("ParticleSFX", Turn, () => Whoosh(500, 3200, 0.6).Add(Run(Bell, "C6 D6 E6 G6 A6", 0.08), 0.1, 0.25).InRoom(0.3)),
        new("GiftBoxOpen", Win, () => Run(Kick, "x", 0).Add(Drop("G3", "G5", 0.14)).Add(Whoosh(900, 3000, 0.3), 0.04, 0.5).InRoom(0.25)),
        new("WinPopupSFX", Win, WinPopup),
    ];

    /// <summary>A short call of the band, and a shower of small bells.</summary>
    private static Sound WinPopup() => Run(Marimba, "E5 G5 A5 C6 . E6", 0.08)
        .Add(Run(Accordion, "A3+E4+A4 . . C4+G4+C5+E5", 0.08, 0.4), volume: 0.3)
        .Add(Run(Bell, "G6 E6 A6 G6 C7 A6 G6", 0.07), 0.45, 0.25)
        .InRoom(0.35);
}
