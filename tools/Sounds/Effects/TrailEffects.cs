/*
 * Gives the trail board its single sounds through All and its repeating ones through Endless,
 * whose recipes return a Loop instead of a Sound.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The trail board.</summary>
public sealed class TrailEffects : Effects
{
    /// <summary>
    /// The two steps glide up the same interval, a fifth, but the right one starts a tone higher,
    /// which tells them apart.
    /// </summary>
    public override Effect[] All =>
    [
        new("BetMultiplierSFX", Touch, () => Run(Marimba, "E5 A5", 0.05).InRoom(0.15)),
        new("SpinButtonSFX", Touch, () => Run(Knock, "C4", 0).Add(Drop("C4", "C5", 0.12), 0.02, 0.6)),
        new("TrailWheelStopSFX", Event, () => Run(Knock, "G4", 0).Add(Run(Bell, "G5", 0), 0.02, 0.5).InRoom(0.2)),
        new("TrailWheelMaxRewardSFX", Triumph, () => Run(Bell, "C5 E5 G5 C6 E6+G6", 0.06).InRoom(0.3)),
        new("StepLeftSFX", Turn, () => Drop("C4", "G4", 0.11).InRoom(0.1)),
        new("StepRightSFX", Turn, () => Drop("D4", "A4", 0.11).InRoom(0.1)),
        new("StepBounceSFX", Turn, () => Run(Marimba, "C5 G5", 0.05).Add(Kick(0, 0), volume: 0.5)),
    ];

    /// <summary>
    /// Each loop lasts 4 * 60 / 300 = 0.8 s. A knock rings for 0.2 s, and Loop wraps what passes
    /// the end round to the start, so the tail needs no fade.
    /// </summary>
    public override EndlessEffect[] Endless =>
    [
        new("WheelSpinningSFX", Turn, () =>
            new Loop(bars: 1, beats: 4, tempo: 300).Play(Knock, "C6 A5 C6 A5 C6 A5 C6 A5 C6 A5 C6 A5 C6 A5 C6 A5", 1)),
        new("StewardFastRunning", Turn, () =>
            new Loop(bars: 1, beats: 4, tempo: 300).Play(Tap, "x x x x x x x x", 0.4).Play(Stroke, "x x x x", 0.7)),
    ];
}
