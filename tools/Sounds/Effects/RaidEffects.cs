using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>Heists and attacks: cases, rockets, shields, and the count of what they brought.</summary>
public sealed class RaidEffects : Effects
{
    public override Effect[] All =>
    [
        new("HeistOutcomeSFX", Event, () => Run(Bass, "A2 . C3 . D3 . E3 . G3 E3 A3", 0.11, 0.16).Add(Run(Guitar, "A4+C5+E5", 0), 1.1, 0.5)
            .InRoom(0.2)),
        new("SabotageOutcomeSFX", Event, () => Run(Accordion, "A3+E4 A3+E4 . C4+G4", 0.12, 0.16).Add(Whoosh(500, 3400, 0.9), 0.9, 0.6)
            .InRoom(0.25)),
        new("HeistPiggyClick", Event, () => Run(Knock, "G3 C4", 0.06).Add(Run(Coin, "E6", 0), 0.06, 0.25).InRoom(0.15)),
        new("HeistWin", Win, () => Run(Bell, "G5 C6 E6 G6", 0.06).Add(Coins(14, 0.7), 0.15, 0.5).InRoom(0.3)),
        new("HeistFail", Event, () => Run(Accordion, "E4 D4 C4 A3", 0.14, 0.2).Add(Whoosh(900, 300, 0.4), 0, 0.3).InRoom(0.2)),
        new("AttackSFX", Event, () => Whoosh(400, 3800, 0.8).Add(Sound.Slide(700, 2100, 0.8).Fade(0.1, 0.4), 0, 0.12)
            .Add(Kick(0, 0), 0, 0.6)),
        new("DamageSFX", Event, () => Falling(Boom().Add(Coins(10, 0.6), 0.25, 0.2).InRoom(0.35))),
        new("ShieldBreakSFX", Event, () => Falling(Run(Bell, "A4+E5+A5", 0)
            .Add(Run(Coin, "A6 G6 E6 D6 C6 A5", 0.05), 0.15, 0.5)
            .Add(Kick(0, 0), 0.1)
            .InRoom(0.35))),
        new("DrumRollSFX", Event, () => Run(Accordion, "G4 G4 G4", 0.1, 0.08).Add(Run(Accordion, "C5+E5+G5", 0, 0.6), 0.32).InRoom(0.3)),
    ];

    public override EndlessEffect[] Endless => [new("FuseBurningSFX", Turn, Fuse)];

    /// <summary>It sputters more than it hisses: while the player takes aim it burns on and on, and mustn't tire.</summary>
    private static Loop Fuse() => new Loop(bars: 4, beats: 4, tempo: 240)
        .Play((hz, seconds) => Hiss(hz, seconds).LowPass(4500), "x x x x", 0.2)
        .Play(Shaker, "x . x x . x x x . x x . x x . x | x x . x . x x . x x x . x . x x |" +
            ". x x . x x . x x . x x x . x . | x . x . x x x . x . x x . x x x", 0.5)
        .Play(Tap, ". . . x . . . . | . x . . . . x . | . . x . . x . . | x . . . . . . x", 0.3);

    /// <summary>A rocket is heard for a tenth of a second before it hits, which is when these sounds begin.</summary>
    private static Sound Falling(Sound impact) => Whoosh(3200, 900, 0.14).Volume(0.25).Add(impact, 0.1);

    private static Sound Boom() =>
        Sound.Noise(0.8, Chance).LowPass(2400, 160).Decay(0.9).Fade(0.004, 0.1)
            .Add(Sound.Slide(120, 38, 0.5).Decay(0.6).Fade(0.002, 0.1), volume: 0.8);
}
