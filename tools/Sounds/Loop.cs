namespace Bistro.Sounds;

/// <summary>A stereo loop. What rings past its end sounds on at its beginning, so that it repeats without a seam.</summary>
public sealed class Loop(int bars, int beats, double tempo, double swing = 0.5)
{
    private readonly Random hand = new(bars);

    /// <summary>What the left and the right ear hear.</summary>
    public double[][] Ears { get; } =
        [.. new int[2].Select(_ => new double[(int)Math.Round(bars * beats * 60 / tempo * Sound.Rate)])];

    public Loop Play(Instrument instrument, string pattern, double volume, double pan = 0) =>
        Play(instrument, Notes.Read(Notes.Repeat(pattern, bars)), volume, pan);

    /// <summary>Pan goes from -1, left, to 1, right. Time and force vary a little, as a player's hand does.</summary>
    public Loop Play(Instrument instrument, List<Note> notes, double volume, double pan = 0)
    {
        foreach (var note in notes)
        {
            double start = Seconds(note.Start) + hand.NextDouble() * 0.006;
            double force = volume * (0.85 + 0.15 * hand.NextDouble());
            foreach (string pitch in note.Pitches.Split('+'))
            {
                Mix(instrument(Notes.Hz(pitch), Seconds(note.Start + note.Length) - Seconds(note.Start)), start, force, pan);
                start += 0.009;
            }
        }
        return this;
    }

    /// <summary>Adds the room. It has heard the loop once before, so that its echo, too, comes round.</summary>
    public Loop InRoom(double amount)
    {
        double[] dry = Ears[0].Zip(Ears[1], (left, right) => (left + right) / 2).ToArray();
        for (int ear = 0; ear < 2; ear++)
        {
            var room = new Room(0.78, width: 23 * ear);
            foreach (double sample in dry) room.Next(sample);
            for (int i = 0; i < dry.Length; i++) Ears[ear][i] += amount * room.Next(dry[i]);
        }
        return this;
    }

    /// <summary>Swing makes the first half of each beat the longer one.</summary>
    private double Seconds(double bar)
    {
        double beat = Math.Floor(bar * beats + 0.0001);
        double part = bar * beats - beat;
        double swung = part < 0.5 ? part * 2 * swing : swing + (part - 0.5) * 2 * (1 - swing);
        return (beat + swung) * 60 / tempo;
    }

    private void Mix(Sound sound, double at, double volume, double pan)
    {
        int start = (int)(at * Sound.Rate);
        double left = volume * Math.Cos((pan + 1) * Math.PI / 4);
        double right = volume * Math.Sin((pan + 1) * Math.PI / 4);
        for (int i = 0; i < sound.Samples.Length; i++)
        {
            int position = (start + i) % Ears[0].Length;
            Ears[0][position] += left * sound.Samples[i];
            Ears[1][position] += right * sound.Samples[i];
        }
    }
}
