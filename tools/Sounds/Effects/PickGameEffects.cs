/*
 * Supplies the sounds of two games of choice: touches, moves, prizes and animal calls. Those in
 * All end by themselves and are made as a Sound, while the one in Endless is a Loop that plays
 * until it is stopped.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The shell game and the eagle game.</summary>
public sealed class PickGameEffects : Effects
{
    /// <summary>
    /// Where something flies and lands, the landing is set just before the whoosh runs out: the
    /// fireball's lasts 0.7 s, the kick comes at 0.66 s and the chord at 0.67 s. The wings beat
    /// every 0.3 s for 0.2 s each, which leaves a gap of 0.1 s between the strokes.
    /// </summary>
    public override Effect[] All =>
    [
        new("CardMoveSFX", Turn, () => Whoosh(900, 2600, 0.16)),
        new("CardTouchSFX", Touch, () => Drop("G4", "G5", 0.08).InRoom(0.15)),
        new("WalkingSFX", Turn, () => Run(Knock, "C4 G4 C4 G4 C4 G4", 0.12)),
        new("CardPlacementCoinRewardSFX", Win, () => Run(Bell, "E6 G6", 0.07).Add(Coins(8, 0.4), 0.05).InRoom(0.2)),
        new("CardPlacementEnergyRewardSFX", Win, () => Run(Marimba, "C5 E5 G5 C6", 0.06).Add(Run(Bell, "C6", 0), 0.18, 0.5).InRoom(0.25)),
        new("CardPlacementBombRewardSFX", Event, () => Whoosh(1800, 120, 0.7).Add(Kick(0, 0), volume: 2).Add(Run(Knock, "C4+G4", 0), volume: 1.5).InRoom(0.35)),
        new("FireballSFX", Event,
            () => Whoosh(300, 3200, 0.7).Add(Kick(0, 0), 0.66).Add(Run(Bell, "C6+E6+G6", 0, 0.6), 0.67, 0.5).InRoom(0.3)),
        new("GameStartAndBonusSFX", Win, () => Run(Accordion, "G4 C5 E5 C5+E5+G5", 0.11, 0.35).InRoom(0.3)),
        new("JackpotCardSwingSFX", Event, () => Whoosh(600, 3400, 0.3).Add(Run(Bell, "G6 C7", 0.08), 0.3, 0.6).InRoom(0.3)),
        new("PiggyCheerSFX", Event, () => Drop("E5", "A5", 0.1).Add(Drop("G5", "E6", 0.18), 0.13).InRoom(0.2)),
        new("CupPlacement", Touch, () => Run(Knock, "G3 C4 A3", 0.04).InRoom(0.2)),
        new("CupClick", Touch, () => Run(Knock, "C5", 0).Add(Drop("C5", "G5", 0.07), 0.02, 0.5)),
        new("CupShuffle", Turn, () => Run(Knock, "C4 E4 D4 G4 E4 A4 G4", 0.055).Add(Whoosh(700, 2000, 0.4), volume: 0.4)),
        new("CupPrize", Win, () => Run(Marimba, "G5 A5 C6 E6", 0.06).Add(Run(Bell, "E6+G6", 0), 0.2, 0.4).InRoom(0.3)),
        new("EagleCall", Event, () => Drop("A6", "E6", 0.14).Add(Drop("A6", "C6", 0.4), 0.17).InRoom(0.5)),
        new("SnakeHiss", Event, () => Whoosh(7000, 5000, 0.8).Add(Run(Shaker, "C5 C5 C5 C5 C5 C5 C5 C5", 0.05))
            .Add(Run(Bass, "A2 E2", 0.2))),
        new("WingFlap", Turn, () => Whoosh(900, 250, 0.2).Add(Whoosh(900, 250, 0.2), 0.3).Add(Whoosh(1000, 300, 0.2), 0.6)),
    ];

    /// <summary>
    /// Replaces the empty list of the base class. The tune falls from A5 to E4 and starts again at
    /// the top, so it has to follow itself without a gap, which a Loop gives and a Sound in All
    /// would not.
    /// </summary>
    public override EndlessEffect[] Endless => [new("WorldReverseSpinSFX", Turn, Rewinding)];

    /// <summary>The world runs backwards: always down the stairs, and yet no deeper.</summary>
    private static Loop Rewinding() => new Loop(bars: 2, beats: 4, tempo: 400)
        .Play(Hiss, "x x x x", 0.5)
        .Play(Knock, "A5 G5 E5 D5 C5 A4 G4 E4", 0.4);
}
