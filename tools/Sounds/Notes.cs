namespace Bistro.Sounds;

/// <summary>One beat of a pattern: when it starts and how long it lasts, in bars, and what sounds.</summary>
public readonly record struct Note(double Start, double Length, string Pitches);

/// <summary>
/// The small language that melodies and rhythms are written in. Bars are divided by "|", and every bar evenly by its words:
/// "C5" is a note, "C3+E3+G3" a chord, "x" a drum beat, "-" lets the note before it last, "." is a rest.
/// </summary>
public static class Notes
{
    public static List<Note> Read(string pattern)
    {
        var notes = new List<Note>();
        string[] bars = pattern.Split('|');
        for (int bar = 0; bar < bars.Length; bar++)
        {
            string[] words = bars[bar].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            double length = 1.0 / words.Length;
            for (int i = 0; i < words.Length; i++)
            {
                if (words[i] == "-") notes[^1] = notes[^1] with { Length = bar + (i + 1) * length - notes[^1].Start };
                else if (words[i] != ".") notes.Add(new Note(bar + i * length, length, words[i]));
            }
        }
        return notes;
    }

    /// <summary>Repeats a pattern until it fills the bars.</summary>
    public static string Repeat(string pattern, int bars)
    {
        var (times, rest) = Math.DivRem(bars, pattern.Split('|').Length);
        return rest == 0 ? string.Join('|', Enumerable.Repeat(pattern, times))
            : throw new ArgumentException($"{bars} bars can't be filled with \"{pattern}\"");
    }

    /// <summary>The rhythm, played on the chords that sound at the time: "x" is the whole chord, "1" its lowest note alone.</summary>
    public static List<Note> Strum(string rhythm, string chords)
    {
        var harmony = Read(chords);
        return [.. Read(Repeat(rhythm, chords.Split('|').Length))
            .Select(beat => beat with { Pitches = Pluck(harmony.Last(chord => chord.Start <= beat.Start + 0.001).Pitches, beat.Pitches) })];

        static string Pluck(string chord, string strings) => strings == "x" ? chord : chord.Split('+')[int.Parse(strings) - 1];
    }

    /// <summary>The frequency of a pitch such as "A4" (440 Hz) or "F#3"; 0 for a drum beat.</summary>
    public static double Hz(string pitch)
    {
        if (pitch == "x") return 0;
        int step = "C D EF G A B".IndexOf(pitch[0]) + (pitch[1] == '#' ? 1 : 0);
        return 440 * Math.Pow(2, (step - 9) / 12.0 + (pitch[^1] - '4'));
    }
}
