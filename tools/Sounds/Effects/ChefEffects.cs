using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The chef beside the slot machine.</summary>
public sealed class ChefEffects : Effects
{
    public override Effect[] All =>
    [
        new("ChefHappy", Touch, () => Bark("E4", "C5", 0.13).Add(Bark("G4", "E5", 0.17), 0.19).InRoom(0.1)),
        new("ChefCatch", Touch, () => Bark("G4", "D5", 0.15).InRoom(0.1)),
    ];

    /// <summary>"Arf": the voice jumps up and falls back while the mouth opens and snaps shut.</summary>
    private static Sound Bark(string low, string high, double seconds)
    {
        var (from, to) = (Notes.Hz(low), Notes.Hz(high));
        return Voice(seconds,
                progress => from + (to - from) * Math.Pow(Math.Sin(Math.PI * Math.Pow(progress, 0.6)), 0.8),
                progress => Math.Sin(Math.PI * Math.Pow(progress, 0.8)))
            .Shape(progress => Math.Pow(Math.Sin(Math.PI * Math.Pow(progress, 0.6)), 0.7))
            .Add(Whoosh(1500, 2500, 0.08), seconds - 0.05, 0.15)
            .Fade(0.004, 0.02);
    }
}
