namespace Bistro.Sounds;

/// <summary>Brings a finished sound to the loudness it should have beside the others, and stores it.</summary>
public static class Master
{
    private const double HighestPeak = 0.63; // -4 dB: what ogg adds still stays below -3 dB.
    private const double FirstRounded = 0.4; // From here on a peak is rounded, so that a blow isn't quieter than a bell.
    private const double EarMemory = 0.2; // Seconds over which an ear sums up loudness.

    /// <summary>Returns the loudness reached, which is a little less than the wanted one where peaks had to be rounded.</summary>
    public static double Write(string path, double loudness, bool isEndless, params double[][] channels)
    {
        // An ear gets used to what goes on and on, so there its loudest moment says little.
        int window = isEndless ? channels[0].Length : (int)(EarMemory * Sound.Rate);
        double gain = Math.Pow(10, loudness / 20) / channels.Max(channel => Loudest(channel, window));
        foreach (double[] channel in channels)
            for (int i = 0; i < channel.Length; i++) channel[i] = Round(channel[i] * gain);

        using var file = new BinaryWriter(File.Create(path));
        int size = channels.Length * channels[0].Length * sizeof(short);
        file.Write("RIFF"u8);
        file.Write(36 + size);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)channels.Length);
        file.Write(Sound.Rate);
        file.Write(Sound.Rate * channels.Length * sizeof(short));
        file.Write((short)(channels.Length * sizeof(short)));
        file.Write((short)(8 * sizeof(short)));
        file.Write("data"u8);
        file.Write(size);
        for (int i = 0; i < channels[0].Length; i++)
            foreach (double[] channel in channels) file.Write((short)Math.Round(channel[i] * short.MaxValue));
        return 20 * Math.Log10(channels.Max(channel => Loudest(channel, window)));
    }

    private static double Round(double sample)
    {
        double above = (Math.Abs(sample) - FirstRounded) / (HighestPeak - FirstRounded);
        return above <= 0 ? sample : Math.CopySign(FirstRounded + (HighestPeak - FirstRounded) * Math.Tanh(above), sample);
    }

    /// <summary>The mean force of the loudest moment. An ear hardly counts deep tones, and bright ones and noise count more.</summary>
    private static double Loudest(double[] samples, int window)
    {
        const double brightness = 0.6; // 4 dB more
        double[] heard = Copy().HighPass(150).Add(Copy().HighPass(1500), volume: brightness).Samples;
        double sum = 0, loudest = 0;
        for (int i = 0; i < heard.Length; i++)
        {
            sum += heard[i] * heard[i] - (i >= window ? heard[i - window] * heard[i - window] : 0);
            loudest = Math.Max(loudest, sum);
        }
        return Math.Sqrt(loudest / window);

        Sound Copy() => new((double)samples.Length / Sound.Rate, t => samples[(int)Math.Round(t * Sound.Rate)]);
    }
}
