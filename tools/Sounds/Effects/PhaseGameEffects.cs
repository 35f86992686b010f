/*
 * Tells small events in sound, such as a shell that pops, a chest that opens or smoke that rises,
 * by laying whooshes and drops under or after short tunes.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The pearl game and the treasure game.</summary>
public sealed class PhaseGameEffects : Effects
{
    /// <summary>
    /// Layers that belong together share their times. The chest's knocks and kicks both come every
    /// 0.25 s and so fall together, and the marimba of the pearl win joins at 6 x 0.07 = 0.42 s,
    /// with the final chord of the bells.
    /// </summary>
    public override Effect[] All =>
    [
        new("TridentShellPopSfx", Event,
            () => Run(Knock, "G4", 0).Add(Drop("C4", "C5", 0.09), 0.04).Add(Drop("G4", "G5", 0.07), 0.14, 0.6).InRoom(0.3)),
        new("PearlPrizeSfx", Win, () => Run(Marimba, "E5 G5 C6", 0.07).Add(Drop("C5", "C6", 0.08), 0.2, 0.4).InRoom(0.4)),
        new("PearlWinSfx", Triumph, () => Run(Bell, "C5 E5 G5 A5 C6 E6 G6+C7", 0.07, 0.7).Add(Run(Marimba, "C4+G4", 0), 0.42).InRoom(0.5)),
        new("TridentWinSfx", Win, () => Run(Coin, "G5 D6", 0.08).Add(Run(Bell, "G6", 0), 0.16, 0.5).InRoom(0.3)),
        new("ChestAppearSfx", Event, () => Run(Knock, "C4 D4 G4", 0.25).Add(Run(Kick, "C3 C3 C3", 0.25), volume: 0.7).InRoom(0.4)),
        new("ChestOpeningSfx", Event, () => Run(Tap, "A4 E5", 0.07).Add(Whoosh(200, 700, 0.35), 0.1, 0.8).InRoom(0.4)),
        new("WhiteSmokeSfx", Event, () => Whoosh(900, 3600, 0.4).Add(Run(Guitar, "A4 C5 D5 E5 A5", 0.06, 0.5), 0.1).InRoom(0.4)),
        new("GreenSmokeSfx", Event, () => Whoosh(1200, 250, 0.5).Add(Run(Bass, "E3 C3", 0.16), volume: 0.7).InRoom(0.3)),
        new("SnakeSfx", Event, () => Whoosh(6500, 4500, 0.6).Add(Run(Shaker, "C5 C5 C5 C5 C5 C5", 0.06))),
    ];
}
