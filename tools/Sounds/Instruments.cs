namespace Bistro.Sounds;

/// <summary>Plays one note. A length of a drum beat or a struck bar is only a hint: they ring as long as they ring.</summary>
public delegate Sound Instrument(double hz, double seconds);

/// <summary>The band and the kitchen: everything that sounds in the game is played on these.</summary>
public static class Instruments
{
    /// <summary>
    /// Drums and breaths take their noise from here. It is set anew for each sound, so that
    /// recipes don't depend on their order.
    /// </summary>
    public static Random Chance { get; set; } = new(1);

    /// <summary>Wooden bars and a soft mallet. Low bars ring longer.</summary>
    public static Sound Marimba(double hz, double seconds)
    {
        double ring = 1.3 * Math.Sqrt(440 / hz);
        return Sound.Ringing(hz, ring * 0.8, (1, 1, ring), (4, 0.22, ring * 0.3), (10, 0.05, ring * 0.08))
            .Add(Noise(0.03).BandPass(hz * 1.5).Decay(0.03).Fade(0.001, 0.005), volume: 0.25);
    }

    /// <summary>Small steel bars: clear and sweet, for rewards.</summary>
    public static Sound Bell(double hz, double seconds) =>
        Sound.Ringing(hz, 0.9, (1, 1, 1.1), (2, 0.18, 0.6), (3, 0.12, 0.35), (5.4, 0.05, 0.1));

    /// <summary>A coin on a pile of coins.</summary>
    public static Sound Coin(double hz, double seconds) =>
        Sound.Ringing(hz, 0.22, (1, 1, 0.28), (1.5, 0.5, 0.2), (2.52, 0.35, 0.12));

    /// <summary>A nylon string, plucked a fifth of the way up.</summary>
    public static Sound Guitar(double hz, double seconds)
    {
        var partials = Enumerable.Range(1, 9).Where(n => n * hz < 5000)
            .Select(n => ((double)n, Math.Abs(Math.Sin(n * Math.PI / 5)) / Math.Pow(n, 1.1), 2 / (1 + 0.4 * n)));
        return Sound.Ringing(hz, Math.Min(seconds, 1.2) + 0.08, [.. partials]).Fade(0.003, 0.08);
    }

    /// <summary>An upright bass. Its overtones carry it on small speakers.</summary>
    public static Sound Bass(double hz, double seconds) =>
        Sound.Ringing(hz, Math.Min(seconds, 1.4), (1, 0.7, 2.2), (2, 0.8, 1.6), (3, 0.5, 1.1), (4, 0.3, 0.8), (5, 0.15, 0.5), (6, 0.1, 0.3))
            .Add(Noise(0.04).LowPass(700).Decay(0.04), volume: 0.3)
            .Fade(0.005, 0.07);

    /// <summary>A reed, a softer one a hair above it that makes it shimmer, and the bellows behind them.</summary>
    public static Sound Accordion(double hz, double seconds) =>
        new Sound(seconds + 0.1, t => Reed(hz, t) + 0.4 * Reed(hz * 1.004, t))
            .Shape(progress => 0.6 + 0.15 * Math.Sin(Math.PI * progress))
            .Fade(0.06, 0.14);

    private static double Reed(double hz, double t)
    {
        double sum = 0.0;
        for (int n = 1; n <= 8 && n * hz < 4500; n++)
            sum += Math.Sin(Math.Tau * n * hz * t) / (n * Math.Sqrt(n)) * (n % 2 == 0 ? 0.6 : 1);
        return 0.7 * sum;
    }

    /// <summary>A low clarinet. Mostly odd overtones make it hollow, and it trembles once a note has settled.</summary>
    public static Sound Clarinet(double hz, double seconds) =>
        new Sound(seconds + 0.08, t =>
        {
            double bent = t + 0.00012 * Math.Min(1, 2 * t) * Math.Sin(Math.Tau * 5.2 * t), sum = 0;
            foreach (var (n, level) in new[] { (1, 1), (2, 0.06), (3, 0.4), (5, 0.16), (7, 0.05) })
                if (n * hz < 5000) sum += level * Math.Sin(Math.Tau * n * hz * bent);
            return 0.7 * sum;
        }).Fade(0.05, 0.1);

    /// <summary>A small guitar, an octave higher, whose strings are soon silent.</summary>
    public static Sound Ukulele(double hz, double seconds) => Guitar(2 * hz, seconds / 2);

    /// <summary>Lips and breath. It slides into each note from a little below.</summary>
    public static Sound Whistle(double hz, double seconds) =>
        new Sound(seconds + 0.06, t =>
        {
            double bent = t + 0.0006 * Math.Exp(-t / 0.02) + 0.00016 * Math.Min(1, 3 * t) * Math.Sin(Math.Tau * 5.8 * t);
            return 0.8 * Math.Sin(Math.Tau * hz * bent) + 0.05 * Math.Sin(Math.Tau * 2 * hz * bent);
        }).Add(Noise(seconds).BandPass(hz, sharpness: 4), volume: 0.12).Fade(0.035, 0.08);

    /// <summary>A muted string under a slow bow. It trembles as long as it sings.</summary>
    public static Sound Violin(double hz, double seconds) =>
        new Sound(seconds + 0.1, t =>
        {
            double bent = t + 0.00022 * Math.Min(1, 3 * t) * Math.Sin(Math.Tau * 5.6 * t), sum = 0;
            for (int n = 1; n <= 10 && n * hz < 5000; n++) sum += Math.Sin(Math.Tau * n * hz * bent) / Math.Pow(n, 1.35);
            return 0.6 * sum;
        }).LowPass(2600).Fade(0.08, 0.15);

    /// <summary>A brush that strokes the snare drum.</summary>
    public static Sound Stroke(double hz, double seconds) =>
        Noise(seconds * 1.2).BandPass(1800, 3200).LowPass(5000).Shape(progress => Math.Pow(Math.Sin(Math.PI * progress), 2));

    /// <summary>A steady breath: notes that follow each other flow together.</summary>
    public static Sound Hiss(double hz, double seconds) =>
        Noise(seconds * 2).BandPass(3800).Shape(progress => Math.Sin(Math.PI * progress));

    /// <summary>A brush that taps it.</summary>
    public static Sound Tap(double hz, double seconds) =>
        Noise(0.16).BandPass(2200, 1400).LowPass(5000).Decay(0.16).Add(Knock(196, 0), volume: 0.3).Fade(0.002, 0.02);

    public static Sound Shaker(double hz, double seconds) =>
        Noise(0.07).BandPass(4500).LowPass(6000).Shape(progress => Math.Sin(Math.PI * Math.Sqrt(progress))).Fade(0.004, 0.02);

    public static Sound Kick(double hz, double seconds) => Sound.Slide(110, 52, 0.22).Decay(0.25).Fade(0.002, 0.05);

    /// <summary>A knuckle on wood: a body that speaks at its pitch and is silent at once.</summary>
    public static Sound Knock(double hz, double seconds) =>
        Sound.Ringing(hz, 0.2, (1, 1, 0.2), (2, 0.5, 0.14), (3, 0.3, 0.09), (5.04, 0.2, 0.05))
            .Add(Noise(0.02).LowPass(2500).Decay(0.02).Fade(0.0005, 0.005), volume: 0.4);

    /// <summary>Air that moves: from one pitch to another, swelling and gone.</summary>
    public static Sound Whoosh(double from, double to, double seconds) =>
        Noise(seconds).BandPass(from, to, 1.5).LowPass(6000).Shape(progress => Math.Pow(Math.Sin(Math.PI * progress), 2));

    /// <summary>A small dog's voice. It sings the overtones that its mouth lets through: open is 0 for "oo", 1 for "ah".</summary>
    public static Sound Voice(double seconds, Func<double, double> hz, Func<double, double> open)
    {
        double phase = 0.0;
        return new Sound(seconds, t =>
        {
            double pitch = hz(t / seconds);
            double mouth = open(t / seconds);
            phase += Math.Tau * pitch / Sound.Rate;
            double sum = 0.0;
            for (int n = 1; n * pitch < 5000; n++)
                sum += Math.Sin(n * phase) / n * (1 - n * pitch / 5000) * (0.1 + Formant(n * pitch, 450 + 600 * mouth, 150)
                    + 0.8 * Formant(n * pitch, 1000 + 900 * mouth, 200) + 0.4 * Formant(n * pitch, 3100, 300));
            return sum;
        });

        static double Formant(double hz, double centre, double width) => 1 / (1 + Math.Pow((hz - centre) / width, 2));
    }

    private static Sound Noise(double seconds) => Sound.Noise(seconds, Chance);
}
