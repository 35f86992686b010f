using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>A short sound, and how loud it is beside the others; see Level.</summary>
public sealed record Effect(string Name, double Loudness, Func<Sound> Make);

/// <summary>An effect that goes on until it is stopped. It is made like music, so its rounds follow each other without a seam.</summary>
public sealed record EndlessEffect(string Name, double Loudness, Func<Loop> Make);

/// <summary>
/// The effects of one feature, with the phrases that all of them are made of. Every class derived from this one is found.
/// All are tuned to C, D, E, G and A, so that sounds that overlap agree.
/// </summary>
public abstract class Effects
{
    protected static readonly string[] Scale = ["C", "D", "E", "G", "A"];

    public abstract Effect[] All { get; }

    public virtual EndlessEffect[] Endless => [];

    /// <summary>A few notes one after the other, in steps of so many seconds. A chord sounds at once.</summary>
    protected static Sound Run(Instrument instrument, string notes, double step, double length = 0.3)
    {
        var run = new Sound(0);
        string[] words = notes.Split(' ');
        for (int i = 0; i < words.Length; i++)
            if (words[i] != ".")
                foreach (string pitch in words[i].Split('+')) run.Add(instrument(Notes.Hz(pitch), length), i * step);
        return run;
    }

    /// <summary>Coins that tumble: many at first, the last ones alone.</summary>
    protected static Sound Coins(int count, double seconds)
    {
        var coins = new Sound(0);
        for (int i = 0; i < count; i++)
        {
            string pitch = Scale[Chance.Next(Scale.Length)] + (Chance.Next(3) == 0 ? 7 : 6);
            double at = seconds * Math.Pow((double)i / count, 1.6);
            coins.Add(Coin(Notes.Hz(pitch), 0), at, 0.4 + 0.6 * Chance.NextDouble());
        }
        return coins;
    }

    /// <summary>A round pop, like a drop into water.</summary>
    protected static Sound Drop(string from, string to, double seconds) =>
        Sound.Slide(Notes.Hz(from), Notes.Hz(to), seconds).Shape(progress => Math.Sin(Math.PI * Math.Pow(progress, 0.6)));
}
