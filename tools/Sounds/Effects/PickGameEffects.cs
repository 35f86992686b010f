using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The shell game and the eagle game.</summary>
public sealed class PickGameEffects : Effects
{
    public override Effect[] All =>
    [
        new("CardMoveSFX", -32, () => Whoosh(900, 2600, 0.16)),
        new("CardTouchSFX", -25, () => Drop("G4", "G5", 0.08).InRoom(0.15)),
        new("WalkingSFX", -27, () => Run(Knock, "C4 G4 C4 G4 C4 G4", 0.12)),
        new("CardPlacementCoinRewardSFX", -22, () => Run(Bell, "E6 G6", 0.07).Add(Coins(8, 0.4), 0.05).InRoom(0.2)),
        new("CardPlacementEnergyRewardSFX", -22, () => Run(Marimba, "C5 E5 G5 C6", 0.06).Add(Run(Bell, "C6", 0), 0.18, 0.5).InRoom(0.25)),
        new("CardPlacementBombRewardSFX", -18, () => Whoosh(1800, 120, 0.7).Add(Kick(0, 0), volume: 2).InRoom(0.35)),
        new("WorldReverseSpinSFX", -27, () => Whoosh(2200, 700, 0.56).Add(Run(Tap, "A5 G5 E5 D5 C5 A4 G4", 0.075, 0.08))),
        new("FireballSFX", -21,
            () => Whoosh(300, 3200, 0.7).Add(Kick(0, 0), 0.66).Add(Run(Bell, "C6+E6+G6", 0, 0.6), 0.67, 0.5).InRoom(0.3)),
        new("GameStartAndBonusSFX", -22, () => Run(Accordion, "G4 C5 E5 C5+E5+G5", 0.11, 0.35).InRoom(0.3)),
        new("JackpotCardSwingSFX", -24, () => Whoosh(600, 3400, 0.3).Add(Run(Bell, "G6 C7", 0.08), 0.3, 0.6).InRoom(0.3)),
        new("PiggyCheerSFX", -26, () => Drop("E5", "A5", 0.1).Add(Drop("G5", "E6", 0.18), 0.13).InRoom(0.2)),
        new("CupPlacement", -24, () => Run(Knock, "G3 C4 A3", 0.04).InRoom(0.2)),
        new("CupClick", -25, () => Run(Knock, "C5", 0).Add(Drop("C5", "G5", 0.07), 0.02, 0.5)),
        new("CupShuffle", -25, () => Run(Knock, "C4 E4 D4 G4 E4 A4 G4", 0.055).Add(Whoosh(700, 2000, 0.4), volume: 0.4)),
        new("CupPrize", -22, () => Run(Marimba, "G5 A5 C6 E6", 0.06).Add(Run(Bell, "E6+G6", 0), 0.2, 0.4).InRoom(0.3)),
        new("EagleCall", -28, () => Drop("A6", "E6", 0.14).Add(Drop("A6", "C6", 0.4), 0.17).InRoom(0.5)),
        new("SnakeHiss", -25, () => Whoosh(7000, 5000, 0.8).Add(Run(Shaker, "C5 C5 C5 C5 C5 C5 C5 C5", 0.05)).Add(Run(Bass, "A2 E2", 0.2))),
        new("WingFlap", -28, () => Whoosh(900, 250, 0.2).Add(Whoosh(900, 250, 0.2), 0.3).Add(Whoosh(1000, 300, 0.2), 0.6)),
    ];
}
