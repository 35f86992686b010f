using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The trail board.</summary>
public sealed class TrailEffects : Effects
{
    public override Effect[] All =>
    [
        new("BetMultiplierSFX", -26, () => Run(Marimba, "E5 A5", 0.05).InRoom(0.15)),
        new("SpinButtonSFX", -24, () => Run(Knock, "C4", 0).Add(Drop("C4", "C5", 0.12), 0.02, 0.6)),
        new("WheelSpiningSFX", -30, () => Run(Knock, "C6 A5 C6 A5 C6 A5 C6 A5", 0.05).Cut(0.4).Fade(0.002, 0.01)),
        new("TrailWheelStopSFX", -24, () => Run(Knock, "G4", 0).Add(Run(Bell, "G5", 0), 0.02, 0.5).InRoom(0.2)),
        new("TrailWheelMaxRewardSFX", -21, () => Run(Bell, "C5 E5 G5 C6 E6+G6", 0.06).InRoom(0.3)),
        new("StepLeftSFX", -28, () => Drop("C4", "G4", 0.11).InRoom(0.1)),
        new("StepRightSFX", -28, () => Drop("D4", "A4", 0.11).InRoom(0.1)),
        new("StepBounceSFX", -26, () => Run(Marimba, "C5 G5", 0.05).Add(Kick(0, 0), volume: 0.5)),
        new("StewardFastRunning", -28, () => Whoosh(700, 1600, 0.3).Add(Whoosh(1600, 700, 0.3), 0.18).Add(Run(Tap, "C5 C5 C5 C5", 0.1),
            volume: 0.3)),
    ];
}
