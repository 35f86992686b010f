namespace Bistro.Sounds;

/// <summary>A mono sound in the making: recipes generate, filter, fade and mix it. Every step changes the sound and returns it.</summary>
public sealed class Sound
{
    public const int Rate = 44100;

    public double[] Samples { get; private set; }

    public double Seconds => (double)Samples.Length / Rate;

    public Sound(double seconds) => Samples = new double[(int)Math.Round(seconds * Rate)];

    /// <summary>The wave gets the time in seconds.</summary>
    public Sound(double seconds, Func<double, double> wave) : this(seconds)
    {
        for (int i = 0; i < Samples.Length; i++) Samples[i] = wave((double)i / Rate);
    }

    /// <summary>
    /// Sine waves that die away, each given as its ratio to the pitch, its level, and the seconds until it can't be heard.
    /// </summary>
    public static Sound Ringing(double hz, double seconds, params (double Ratio, double Level, double Ring)[] partials) =>
        new Sound(seconds, t =>
        {
            double sum = 0.0;
            foreach (var (ratio, level, ring) in partials)
                sum += level * Math.Exp(-6.9 * t / ring) * Math.Sin(Math.Tau * hz * ratio * t);
            return sum;
        }).Fade(0.001, 0.02);

    /// <summary>A sine that slides from one pitch to another.</summary>
    public static Sound Slide(double from, double to, double seconds)
    {
        double phase = 0.0;
        return new Sound(seconds, t => Math.Sin(phase += Math.Tau / Rate * from * Math.Pow(to / from, t / seconds)));
    }

    public static Sound Noise(double seconds, Random chance) => new(seconds, _ => chance.NextDouble() * 2 - 1);

    /// <summary>Mixes another sound in, and grows where that one lasts longer.</summary>
    public Sound Add(Sound other, double at = 0, double volume = 1)
    {
        int start = (int)Math.Round(at * Rate);
        if (start + other.Samples.Length > Samples.Length)
        {
            double[] longer = new double[start + other.Samples.Length];
            Samples.CopyTo(longer, 0);
            Samples = longer;
        }
        for (int i = 0; i < other.Samples.Length; i++) Samples[start + i] += other.Samples[i] * volume;
        return this;
    }

    /// <summary>Multiplies by a gain that depends on the progress, 0 to 1.</summary>
    public Sound Shape(Func<double, double> gain)
    {
        for (int i = 0; i < Samples.Length; i++) Samples[i] *= gain((double)i / Samples.Length);
        return this;
    }

    public Sound Volume(double volume) => Shape(_ => volume);

    /// <summary>Dies away so that nothing is heard after the given seconds.</summary>
    public Sound Decay(double ring) => Shape(progress => Math.Exp(-6.9 * progress * Seconds / ring));

    /// <summary>Starts and ends at zero, with rounded corners: no clicks.</summary>
    public Sound Fade(double fadeIn, double fadeOut)
    {
        int last = Samples.Length - 1;
        for (int i = 0; i <= last; i++) Samples[i] *= Ease(i / (fadeIn * Rate)) * Ease((last - i) / (fadeOut * Rate));
        return this;

        static double Ease(double x) => x >= 1 ? 1 : 0.5 - 0.5 * Math.Cos(Math.PI * x);
    }

    /// <summary>Leaves off the end that nobody hears.</summary>
    public Sound Trim()
    {
        double audible = Samples.Max(Math.Abs) * 0.004;
        return Cut((double)Array.FindLastIndex(Samples, sample => Math.Abs(sample) > audible) / Rate);
    }

    public Sound Cut(double seconds)
    {
        Samples = Samples[..(int)(seconds * Rate)];
        return this;
    }

    public Sound LowPass(double hz, double? to = null) => Filter(hz, to ?? hz, 0.7, (low, _, _) => low);

    public Sound HighPass(double hz, double? to = null) => Filter(hz, to ?? hz, 0.7, (_, _, high) => high);

    public Sound BandPass(double hz, double? to = null, double sharpness = 1) =>
        Filter(hz, to ?? hz, sharpness, (_, band, _) => band / sharpness);

    /// <summary>A state variable filter whose corner glides from one frequency to another.</summary>
    private Sound Filter(double from, double to, double sharpness, Func<double, double, double, double> choose)
    {
        double first = 0, second = 0;
        for (int i = 0; i < Samples.Length; i++)
        {
            double corner = Math.Tan(Math.PI * from * Math.Pow(to / from, (double)i / Samples.Length) / Rate);
            double high = (Samples[i] - (1 / sharpness + corner) * first - second) / (1 + corner * (corner + 1 / sharpness));
            double band = corner * high + first;
            double low = corner * band + second;
            first = corner * high + band;
            second = corner * band + low;
            Samples[i] = choose(low, band, high);
        }
        return this;
    }

    /// <summary>Adds the echo of a small room, which rings on for a while after the sound.</summary>
    public Sound InRoom(double amount, double tail = 0.25)
    {
        var room = new Room(0.7);
        var echo = new Sound(Seconds + tail);
        for (int i = 0; i < echo.Samples.Length; i++) echo.Samples[i] = room.Next(i < Samples.Length ? Samples[i] : 0);
        return Add(echo.Fade(0.001, tail), volume: amount);
    }
}
