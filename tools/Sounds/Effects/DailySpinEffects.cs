using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The daily wheel. Its tick and its coins are those of every wheel and every reward.</summary>
public sealed class DailySpinEffects : Effects
{
    public override Effect[] All =>
    [
        new("SpinButtonClickSFX", Touch, () => Run(Knock, "C4", 0).Add(Drop("G4", "C6", 0.14), 0.02, 0.6).InRoom(0.15)),
        new("WheelMoveSFX", Turn, () => Whoosh(300, 1400, 0.6).Add(Run(Tap, "C4 D4 E4 G4 A4 C5", 0.09, 0.08), volume: 0.6)),
        new("CoinBoilSFX", Win, () => Run(Bell, "C6 E6 G6", 0.08).Add(Coins(36, 2), 0.1).InRoom(0.25)),
        new("EnergyBoilSFX", Win, () => Run(Marimba, "C5 G5 E5 A5 G5 C6 A5 D6 C6 E6 D6 G6 E6 A6 G6 C7", 0.11).InRoom(0.3)),
        new("EnergyCollectSFX", Win, () => Drop("C5", "C6", 0.16).Add(Run(Bell, "E6 G6 C7", 0.06), 0.12, 0.6).InRoom(0.25)),
    ];
}
