using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The slot machine.</summary>
public sealed class SlotEffects : Effects
{
    public override Effect[] All =>
    [
        new("SFX_SpinButton", Touch, SpinButton),
        new("SFX_SlotStop", Turn, SlotStop),
        new("TwoAlike", Event, () => Run(Marimba, "G5 C6", 0.07).Add(Run(Bell, "G5 D6", 0.07), volume: 0.5).InRoom(0.25)),
        new("NearMiss", Event, NearMiss),
        new("WinSmall", Win, () => Run(Marimba, "E5 G5 C6", 0.085).Add(Run(Bell, "E5 G5 C6", 0.085), volume: 0.3).InRoom(0.3)),
        new("WinBig", Triumph, WinBig),
        new("WinHuge", Triumph, WinHuge),
        new("CoinBurst", Event, () => Coins(18, 0.75).InRoom(0.3)),
        new("CoinLand", OneOfMany, () => Coin(Notes.Hz("C6"), 0).Add(Knock(Notes.Hz("C4"), 0), volume: 0.25).Fade(0.001, 0.1)),
        new("EnergyWin", Win, EnergyWin),
        new("ShieldWin", Win, ShieldWin),
        new("ShieldFitSFX", Touch, () => Knock(Notes.Hz("G3"), 0).Add(Run(Bell, "G5 C6", 0.05), 0.03, 0.5).InRoom(0.25)),
        new("NoReward", Event, () => Run(Marimba, "E4 D4 G4", 0.13).LowPass(1200).InRoom(0.25)),
        new("ExtraSpinSFX", Win, ExtraSpin),
        new("ClickEnabled", Touch, () => Knock(Notes.Hz("C4"), 0).Add(Run(Marimba, "G5 C6", 0.06), volume: 0.7).Fade(0.001, 0.15)),
        new("ClickDisabled", Touch, () => Run(Knock, "C4 C4", 0.09).LowPass(900)),
        new("BetMax", Touch, BetMax),
    ];

    public override EndlessEffect[] Endless => [new("SFX_Spinning", Turn, Spinning)];

    /// <summary>The reels turn: a light ratchet in a soft whirr. It is dark, because it is heard for a third of the time.</summary>
    private static Loop Spinning() => new Loop(bars: 1, beats: 4, tempo: 240)
        .Play((hz, seconds) => Stroke(hz, seconds).LowPass(1400), "x x x x x x x x x x x x x x x x", 0.9)
        .Play(Knock, "G5 E5 G5 C5 G5 E5 G5 C5 G5 E5 G5 C5 G5 E5 G5 C5", 0.5);

    /// <summary>The lever falls, the spring answers.</summary>
    private static Sound SpinButton() => Knock(Notes.Hz("C3"), 0)
        .Add(Sound.Slide(180, 65, 0.12).Decay(0.12).Fade(0.001, 0.03), volume: 1.2)
        .Add(Knock(Notes.Hz("G3"), 0), 0.055, 0.5)
        .Add(Run(Guitar, "C4 G4 C5", 0.035), 0.06, 0.8)
        .Add(Run(Marimba, "C5", 0), 0.13, 0.4)
        .InRoom(0.2);

    /// <summary>A reel falls into place. Three of them follow each other, each played higher than the last.</summary>
    private static Sound SlotStop() => Knock(Notes.Hz("C4"), 0)
        .Add(Knock(Notes.Hz("G3"), 0), volume: 0.5)
        .Add(Sound.Slide(150, 65, 0.12).Decay(0.14).Fade(0.001, 0.03), volume: 0.6)
        .Add(Run(Marimba, "C5", 0).Fade(0.001, 0.4), 0.004, 0.3)
        .InRoom(0.12);

    /// <summary>Two reels agree and the third still turns: a breath is drawn and held, and a roll climbs and quickens.</summary>
    private static Sound NearMiss()
    {
        var roll = new Sound(1.5);
        string[] steps = ["G4", "A4", "C5", "D5", "E5", "G5"];
        for (var (t, i) = (0.0, 0); t < 1.42; t += 0.15 - 0.055 * t, i++)
            roll.Add(Marimba(Notes.Hz(i % 2 == 0 ? "G4" : steps[(int)(t * 4)]), 0).Fade(0.001, 0.3), t, 0.2 + 0.3 * t);
        return new Sound(1.5)
            .Add(Run(Accordion, "G3+D4+G4", 0, 1.42).LowPass(300, 2500).Shape(progress => progress * progress), volume: 0.5)
            .Add(Whoosh(350, 2200, 1.75).Fade(0.1, 0.3), volume: 0.5)
            .Add(roll)
            .Cut(1.5)
            .Fade(0.05, 0.12);
    }

    private static Sound WinBig() => Run(Marimba, "C5 E5 G5 C6 . G5 E6", 0.08)
        .Add(Run(Bell, "C5 E5 G5 C6 . G5 E6", 0.08), volume: 0.4)
        .Add(Run(Accordion, "C4+G4 . . . . . C4+E4+G4+C5", 0.08, 0.5), volume: 0.25)
        .Add(Run(Kick, "x . . . . . x", 0.08), volume: 0.8)
        .Add(Coins(8, 0.4), 0.5, 0.2)
        .InRoom(0.35);

    /// <summary>A fanfare of the whole band, and coins rain on it.</summary>
    private static Sound WinHuge()
    {
        const string tune = "G4 C5 E5 G5 . E5 G5 . C6 . . . E6 . G6";
        return Run(Marimba, tune, 0.095)
            .Add(Run(Bell, tune, 0.095), volume: 0.4)
            .Add(Run(Accordion, ". . . C4+E4+G4 . . A3+E4+A4 . C4+G4+C5+E5", 0.095, 0.27), volume: 0.3)
            .Add(Run(Accordion, "C4+G4+C5+E5", 0, 1.0), 0.95, 0.3)
            .Add(Run(Bass, "C3 . . C3 . . A2 . C3", 0.095, 0.8), volume: 0.6)
            .Add(Run(Kick, "x . . x . . x . x", 0.095))
            .Add(Run(Tap, ". . . x . . x . x", 0.095), volume: 0.4)
            .Add(Coins(26, 1.1), 0.8, 0.22)
            .InRoom(0.4, 0.4);
    }

    /// <summary>Energy climbs the whole scale at once.</summary>
    private static Sound EnergyWin() => Run(Marimba, "C5 D5 E5 G5 A5 C6", 0.045)
        .Add(Drop("C4", "C6", 0.28), volume: 0.4)
        .Add(Run(Bell, "C6+G6", 0), 0.27, 0.5)
        .InRoom(0.3);

    /// <summary>Something solid is raised, and rings.</summary>
    private static Sound ShieldWin() => Knock(Notes.Hz("C3"), 0)
        .Add(Run(Bell, "C4+G4+C5", 0), volume: 0.6)
        .Add(Run(Bell, "G5 C6", 0.09), 0.12, 0.35)
        .Add(Run(Guitar, "C3+G3", 0.02, 0.7), volume: 0.4)
        .InRoom(0.4);

    /// <summary>Once more: round and up.</summary>
    private static Sound ExtraSpin() => Whoosh(500, 2200, 0.35).Volume(0.5)
        .Add(Run(Marimba, "G4 C5 D5 G5", 0.06))
        .Add(Run(Bell, "D6 G6", 0.1), 0.26, 0.4)
        .InRoom(0.3);

    /// <summary>The click of any other bet, and the knob stands at its end.</summary>
    private static Sound BetMax() => Knock(Notes.Hz("C4"), 0)
        .Add(Run(Marimba, "G5 C6", 0.06).Fade(0.001, 0.3), volume: 0.6)
        .Add(Knock(Notes.Hz("G4"), 0).Add(Knock(Notes.Hz("C4"), 0)), 0.13)
        .Fade(0.001, 0.15);
}
