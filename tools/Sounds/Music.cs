using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The house band. Each piece is a loop in C major or its relative minor, like the effects, and leaves them room.</summary>
public static class Music
{
    public const double Loudness = -22;

    public static readonly (string Name, Func<Loop> Make)[] All =
    [
        ("MusicSlotA", Stroll),
        ("MusicSlotB", Waltz),
        ("MusicRaid", Tiptoe),
        ("MusicWild", Feast),
        ("MusicMiniGame", Curious),
    ];

    // The chords without their root, which the bass plays. From one to the next no finger moves far.
    private const string C = "E3+G3+B3+D4", C6 = "E3+G3+A3+D4", Dm = "F3+A3+C4+E4", Em = "E3+G3+B3+D4", F = "E3+G3+A3+C4",
        G = "F3+A3+B3+E4", Gsus = "F3+A3+C4+D4", Am = "E3+G3+C4+D4";

    /// <summary>The slot and the restaurant: an easy swing after lunch. Marimba, then accordion, then marimba again.</summary>
    private static Loop Stroll()
    {
        const string chords = $"{C} | {Am} | {Dm} | {G} | {Em} | {Am} | {Dm} | {Gsus} |" +
            $"{F} | {Em} | {Dm} | {C6} | {F} | {Em} {Am} | {Dm} | {G}";
        return new Loop(bars: 16, beats: 4, tempo: 96, swing: 0.62)
            .Play(Bass, "C2 - G2 - | A2 - E2 - | D2 - A2 - | G2 - D2 . | E2 - B2 - | A2 - E2 - | D2 - A2 - | G2 - D2 E2 |" +
                "F2 - C3 - | E2 - B2 - | D2 - A2 - | C2 - G2 - | F2 - C3 - | E2 - A2 - | D2 - F2 - | G2 - D2 B1", 0.31)
            .Play(Guitar, Notes.Strum(". . x - . . x . | . . x - . x - .", chords), 0.26, pan: -0.35)
            .Play(Marimba, ". . E5 G5 . A5 . G5 | - . . E5 . . . . | . . D5 E5 . A5 . G5 | E5 . . . . . . . |" +
                ". . G5 E5 . D5 . E5 | C5 . . . . . . . | . . A4 C5 . D5 . E5 | D5 . . . . . . . |" +
                ". | . . . . . . G5 . | . | . . . . . . E5 G5 |" +
                "A5 . . G5 . E5 . C5 | D5 . . . E5 . . . | . . F5 E5 . D5 . A4 | G4 . A4 . B4 . . .", 0.33, pan: 0.25)
            .Play(Accordion, ". | . | . | . | . | . | . | . | C5 - E5 - | D5 - - B4 | C5 - A4 - | G4 - - . | . | . | . | .", 0.18, pan: 0.1)
            .Play(Stroke, "x x x x", 0.18, pan: -0.1)
            .Play(Tap, ". x . x | . x . x | . x . x | . . x . . . x x", 0.35, pan: 0.1)
            .Play(Kick, "x . . . | x . x .", 0.24)
            .InRoom(0.25);
    }

    /// <summary>The same places on another day: a waltz. The accordion leads, the marimba has the middle part.</summary>
    private static Loop Waltz()
    {
        const string chords = $"{C6} | {C6} | {Dm} | {G} | {Dm} | {G} | {C6} | {Am} |" +
            $"{F} | {Em} | {Dm} | {C6} | {F} | {Em} | {Dm} | {Gsus} |" +
            $"{C6} | {C6} | {Dm} | {Gsus} | {Em} | {Am} | {Dm} | {G}";
        return new Loop(bars: 24, beats: 3, tempo: 108, swing: 0.56)
            .Play(Bass, "C2 - . | G2 - . | D2 - . | G2 - . | D2 - . | G2 - . | C2 - . | A2 - G2 |" +
                "F2 - . | E2 - . | D2 - . | C2 - . | F2 - . | E2 - . | D2 - A2 | G2 - A2 |" +
                "C2 - . | G2 - . | D2 - . | G2 - . | E2 - . | A2 - . | D2 - . | G2 - B1", 0.31)
            .Play(Guitar, Notes.Strum(". x x | . x x | . x x | . x .", chords), 0.22, pan: -0.35)
            .Play(Accordion, "G4 - C5 | E5 - - | D5 - A4 | B4 - - | . D5 E5 | F5 - D5 | E5 - - | - . . |" +
                ". | . | . | . | . | . | . | . |" +
                "G4 - C5 | E5 - G5 | F5 - E5 | D5 - . | B4 - D5 | C5 - - | A4 - C5 | B4 - .", 0.20, pan: 0.15)
            .Play(Marimba, ". | . | . | . . . . E5 D5 | . | . | . . . . E5 G5 | C6 . . . . . |" +
                "A5 . . G5 E5 . | G5 . . . . . | F5 . . E5 D5 . | E5 . . . . . |" +
                "A4 . C5 . E5 . | D5 . . . B4 . | C5 . . A4 . C5 | D5 . . . . . |" +
                ". | . | . | . . . . A5 G5 | . | . . . . G5 E5 | . | .", 0.32, pan: 0.25)
            .Play(Stroke, "x . . | x . x", 0.23, pan: -0.1)
            .Play(Tap, ". x x | . x . | . x x | . x . . . x", 0.24, pan: 0.1)
            .Play(Kick, "x . .", 0.22)
            .InRoom(0.28);
    }

    /// <summary>Raids: on tiptoe through somebody else's kitchen.</summary>
    private static Loop Tiptoe()
    {
        const string chords = $"{Am} | {Am} | {Dm} | {Em} | {Am} | {F} | {Dm} | {Em}";
        return new Loop(bars: 8, beats: 4, tempo: 110, swing: 0.58)
            .Play(Bass, "A1 . E2 . A2 . G2 . | A1 . E2 . G2 . . . | D2 . A2 . D2 . F2 . | E2 . B2 . E2 . . . |" +
                "A1 . E2 . A2 . G2 . | F2 . C3 . A2 . . . | D2 . A2 . F2 . D2 . | E2 . G2 . B2 . G2 .", 0.31)
            .Play(Guitar, Notes.Strum(". . x - . . x . | . . x - . x - .", chords), 0.22, pan: -0.35)
            .Play(Marimba, "A4 . C5 . E5 . D5 C5 | A4 . . . . . . . | F5 . E5 . D5 . C5 A4 | B4 . . . . . . . |" +
                "A4 . C5 . E5 . G5 E5 | A5 . . . . . G5 . | F5 . D5 . A4 . D5 . | E5 . . . . . . .", 0.3, pan: 0.2)
            .Play(Knock, ". | . . . . A4 . A4 . | . | . . . . E4 . G4 .", 0.18, pan: 0.5)
            .Play(Tap, ". x . x", 0.31, pan: 0.1)
            .Play(Shaker, "x x x x x x x x", 0.13, pan: -0.5)
            .Play(Kick, "x . x . | x . . .", 0.28)
            .InRoom(0.25);
    }

    /// <summary>The wild game: the plates are full and everybody dances.</summary>
    private static Loop Feast()
    {
        const string chords = $"{C6} | {F} | {Dm} | {G} | {C} | {Am} | {Dm} | {G} | {F} | {Em} | {Dm} | {Gsus}";
        return new Loop(bars: 12, beats: 4, tempo: 125)
            .Play(Bass, "C2 . . C2 G2 . . . | F2 . . F2 C3 . . . | D2 . . D2 A2 . . . | G2 . . G2 D2 . . . |" +
                "C2 . . C2 G2 . . . | A2 . . A2 E2 . . . | D2 . . D2 A2 . . . | G2 . . G2 B2 . . . |" +
                "F2 . . F2 C3 . . . | E2 . . E2 B2 . . . | D2 . . D2 A2 . . . | G2 . . G2 D2 . B1 .", 0.31)
            .Play(Guitar, Notes.Strum("x . . x . . x . | . . x . . x . .", chords), 0.24, pan: -0.35)
            .Play(Marimba, "G5 . E5 . G5 . A5 . | . C6 . A5 . G5 . . | F5 . D5 . F5 . A5 . | G5 . . E5 . D5 . . |" +
                "E5 . G5 . C6 . G5 . | . A5 . G5 . E5 . . | D5 . F5 . A5 . F5 . | . G5 . . . . . . |" +
                "A5 . . . G5 . . . | G5 . . . E5 . . . | F5 . . E5 . . D5 . | . D5 . E5 . G5 . .", 0.28, pan: 0.2)
            .Play(Accordion, ". | . | . | . | . | . | . | . | C5 - - - | B4 - - - | A4 - - - | C5 - D5 .", 0.16, pan: 0.1)
            .Play(Shaker, "x x x x x x x x", 0.22, pan: -0.5)
            .Play(Tap, ". x . x", 0.35, pan: 0.1)
            .Play(Kick, "x . . x x . . .", 0.31)
            .InRoom(0.22);
    }

    /// <summary>Mini-games: which box, which shell? Bells wonder, strings answer.</summary>
    private static Loop Curious()
    {
        const string chords = $"{C6} | {F} | {C6} | {F} | {Am} | {Dm} | {F} | {Gsus}";
        return new Loop(bars: 8, beats: 4, tempo: 100, swing: 0.55)
            .Play(Bass, "C2 . G2 . | F2 . C3 . | C2 . G2 . | F2 . C3 . | A2 . E2 . | D2 . A2 . | F2 . C3 . | G2 . D2 .", 0.28)
            .Play(Guitar, Notes.Strum(". x . x | . x . . . x x .", chords), 0.24, pan: -0.35)
            .Play(Bell, "E5 . G5 . . . D5 . | C5 . . . . . . . | E5 . G5 . . . A5 . | G5 . . . . . . . |" +
                "C6 . . . A5 . G5 . | F5 . . . E5 . . . | A4 . C5 . . . E5 . | D5 . . . . . . .", 0.21, pan: 0.2)
            .Play(Marimba, ". | . . . . A4 C5 E5 . | . | . . . . E5 C5 A4 . |" +
                ". | . . . . A4 D5 . . | . | . . . . G4 A4 D5 .", 0.24, pan: 0.35)
            .Play(Shaker, ". x . x . x . x", 0.15, pan: -0.5)
            .Play(Knock, ". . . . | . . . G4", 0.16, pan: 0.5)
            .Play(Kick, "x . x .", 0.22)
            .InRoom(0.3);
    }
}
