/*
 * Covers a turn of the token wheel from the button to the jackpot, with recipes that stand alone
 * and share no state. Starts inside a recipe are absolute seconds, not steps, so a new tempo means
 * working them out again.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

public sealed class TokenWheelEffects : Effects
{
    /// <summary>
    /// In TokenWheelJackpotWinSfx the final chord is the sixth step, 5 * 0.11 = 0.55 s, and the
    /// kick lands on it. In TokenWheelSpinSfx both whooshes start at once and swell to their
    /// middles, at 0.5 s and 1.1 s, so the fall takes over from the rise.
    /// </summary>
    public override Effect[] All =>
    [
        new("TokenWheelItemStartSfx", Event, () => Run(Marimba, "C4 D4 E4 G4 A4 C5 D5 E5 G5 A5 C6 E6", 0.05, 0.2).InRoom(0.25)),
        new("TokenWheelSpinButtonSfx", Touch, () => Run(Knock, "G3", 0).Add(Coins(2, 0.12), 0.04, 0.6)),
        new("TokenWheelSpinSfx", Turn,
            () => Whoosh(250, 1800, 1).Add(Whoosh(1800, 200, 2.2)).Add(Run(Bass, "C3 G3 C4", 0.16), volume: 0.12)),
        new("TokenWheelPrizeSfx", Win, () => Run(Marimba, "E5 G5 C6", 0.07).Add(Run(Bell, "E6+G6", 0, 0.5), 0.2, 0.5).InRoom(0.3)),
        new("TokenWheelLightningSfx", Event,
            () => Whoosh(7000, 1500, 0.18).Add(Whoosh(900, 70, 1.2), 0.08, 1.4).Add(Kick(0, 0), 0.1, 2).InRoom(0.5)),
        new("TokenWheelSlideSfx", Turn, () => Whoosh(2400, 600, 0.3)),
        new("TokenWheelProgressBarSfx", Turn, () => Run(Tap, "C5 D5 E5 G5 A5 C6 D6 E6", 0.1, 0.1).InRoom(0.2)),
        new("TokenWheelJackpotTokenSfx", Win, () => Drop("G4", "E5", 0.1).Add(Run(Coin, "G6", 0), 0.3, 0.6).InRoom(0.25)),
        new("TokenWheelJackpotUpgradeSfx", Win,
            () => Run(Accordion, "C5 E5 G5 E5+G5+C6", 0.1, 0.35).Add(Run(Bell, "C7", 0), 0.3, 0.4).InRoom(0.3)),
        new("TokenWheelJackpotWinSfx", Triumph,
            () => Run(Accordion, "G4 C5 E5 G5 E5 C5+E5+G5+C6", 0.11, 0.5).Add(Coins(22, 1.1), 0.45, 0.6)
                .Add(Kick(0, 0), 0.55).InRoom(0.35)),
    ];
}
