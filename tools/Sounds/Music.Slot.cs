/*
 * Builds the four loops that Music.All lists as MusicSlotA to MusicSlotD. Each method writes
 * chords, which Notes.Strum spreads over a rhythm for guitar or ukulele, and separate patterns for
 * bass, melodies and drums, then chains them all onto one Loop. Tunes and chords that come back
 * are held in local constants, and whether such a constant ends with "|" decides how it may be
 * joined. Instruments take turns by means of Rest, so moving an entry means changing the rests on
 * both sides of it.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The four pieces of the slot machine, which take turns with that of the restaurants.</summary>
public static partial class Music
{
    /// <summary>An easy swing after lunch. Marimba, then accordion, then marimba again, and a clarinet that drops in.</summary>
    private static Loop Stroll()
    {
        // Bars 14, 23 and 24 change chord in the middle, and the bass changes its root there too.
        // C and Em are the same four guitar notes; only the C2 or E2 below tells bar 1 from bar 5.
        const string chords = $"{C} | {Am} | {Dm} | {G} | {Em} | {Am} | {Dm} | {Gsus} |" +
            $"{F} | {Em} | {Dm} | {C6} | {F} | {Em} {Am} | {Dm7} | {G} |" +
            $"{C6} | {F} | {Em} | {Am} | {Dm7} | {G} | {F} {Em} | {Dm} {G}";
        // The "-" that opens the marimba's second bar holds the G5 before it: it starts at 0.875
        // and lasts 0.25 instead of 0.125. A "-" lengthens the last note written, so after a "."
        // it would swallow the rest. The marimba only adds fills while the accordion plays, in
        // bars 9 to 12, and under the clarinet from 17.
        return new Loop(bars: 24, beats: 4, tempo: 96, swing: 0.62)
            .Play(Bass, "C2 - G2 - | A2 - E2 - | D2 - A2 - | G2 - D2 . | E2 - B2 - | A2 - E2 - | D2 - A2 - | G2 - D2 E2 |" +
                "F2 - C3 - | E2 - B2 - | D2 - A2 - | C2 - G2 - | F2 - C3 - | E2 - A2 - | D2 - F2 - | G2 - D2 B1 |" +
                "C2 - G2 A2 | F2 - C3 - | E2 - B2 - | A2 - G2 - | D2 - A2 - | G2 - D2 - | F2 - E2 - | D2 - G2 B1", 0.31)
            .Play(Guitar, Notes.Strum(". . x - . . x . | . . x - . x - .", chords), 0.26, pan: -0.35)
            .Play(Marimba, ". . E5 G5 . A5 . G5 | - . . E5 . . . . | . . D5 E5 . A5 . G5 | E5 . . . . . . . |" +
                ". . G5 E5 . D5 . E5 | C5 . . . . . . . | . . A4 C5 . D5 . E5 | D5 . . . . . . . |" +
                ". | . . . . . . G5 . | . | . . . . . . E5 G5 |" +
                "A5 . . G5 . E5 . C5 | D5 . . . E5 . . . | . . F5 E5 . D5 . A4 | G4 . A4 . B4 . . . |" +
                ". | . . . . . A5 G5 . | . | . . . . . E5 G5 . | . | . . . . . D5 E5 G5 | A5 . . G5 E5 . . D5 | C5 . . . B4 . . .",
                0.33, pan: 0.25)
            .Play(Accordion, $"{Rest(8)} | C5 - E5 - | D5 - - B4 | C5 - A4 - | G4 - - . | {Rest(12)}", 0.18, pan: 0.1)
            .Play(Clarinet, $"{Rest(16)} | E4 - - G4 A4 - C5 - | A4 - - - - . . . | G4 - - B4 D5 - B4 - | C5 - - - - . . . |" +
                "F4 - - A4 C5 - D5 - | B4 - - - - . . . | C5 - - - B4 - - - | A4 - - - G4 - . .", 0.2, pan: 0.05)
            .Play(Stroke, "x x x x", 0.18, pan: -0.1)
            .Play(Tap, ". x . x | . x . x | . x . x | . . x . . . x x", 0.35, pan: 0.1)
            .Play(Kick, "x . . . | x . x .", 0.24)
            .InRoom(0.25);
    }

    /// <summary>The same place on another day: a waltz. The accordion leads, the marimba has the middle part, bells look in.</summary>
    private static Loop Waltz()
    {
        // The number of bars has to stay a multiple of four, the length of the guitar's rhythm,
        // which goes into 36 nine times. In bar 27 Dm7 lies over F2, not D2, and the bell plays
        // F5.
        const string chords = $"{C6} | {C6} | {Dm} | {G} | {Dm} | {Gsus} | {C6} | {Am} |" +
            $"{F} | {Em} | {Dm} | {C6} | {F} | {Em} | {Dm} | {Gsus} |" +
            $"{C6} | {C6} | {Dm7} | {Gsus} | {Em} | {Am} | {Dm} | {G} |" +
            $"{Am} | {Em} | {Dm7} | {C6} | {Dm7} | {Am} | {Dm} | {G} | {F} | {Em} | {Dm7} | {G}";
        // Three words to a bar are beats and six are half beats, so the marimba's E5 in bar 4
        // comes on the third beat. The accordion's E5 in bar 7 is held by the "-" in bar 8 and
        // lasts four beats. Marimba and bells fill its long rests, in bars 9 to 16 and 25 to 32.
        return new Loop(bars: 36, beats: 3, tempo: 108, swing: 0.56)
            .Play(Bass, "C2 - . | G2 - . | D2 - . | G2 - . | D2 - . | G2 - . | C2 - . | A2 - G2 |" +
                "F2 - . | E2 - . | D2 - . | C2 - . | F2 - . | E2 - . | D2 - A2 | G2 - A2 |" +
                "C2 - . | G2 - . | D2 - . | G2 - . | E2 - . | A2 - . | D2 - . | G2 - B1 |" +
                "A1 - . | E2 - . | F2 - . | C2 - . | D2 - . | A2 - . | D2 - A2 | G2 - . | F2 - . | E2 - . | D2 - . | G2 - B1", 0.31)
            .Play(Guitar, Notes.Strum(". x x | . x x | . x x | . x .", chords), 0.22, pan: -0.35)
            .Play(Accordion, "G4 - C5 | E5 - - | D5 - A4 | B4 - - | . D5 E5 | F5 - D5 | E5 - - | - . . |" +
                $"{Rest(8)} |" +
                "G4 - C5 | E5 - G5 | F5 - E5 | D5 - . | B4 - D5 | C5 - - | A4 - C5 | B4 - . |" +
                $"{Rest(8)} | A4 - C5 | B4 - G4 | A4 - F4 | G4 - .", 0.20, pan: 0.15)
            .Play(Marimba, ". | . | . | . . . . E5 D5 | . | . | . . . . E5 G5 | C6 . . . . . |" +
                "A5 . . G5 E5 . | G5 . . . . . | F5 . . E5 D5 . | E5 . . . . . |" +
                "A4 . C5 . E5 . | D5 . . . B4 . | C5 . . A4 . C5 | D5 . . . . . |" +
                $". | . | . | . . . . A5 G5 | . | . . . . G5 E5 | . | . | {Rest(12)}", 0.32, pan: 0.25)
            .Play(Bell, $"{Rest(24)} | E5 . A5 | G5 . E5 | F5 . C5 | E5 . . | D5 . F5 | E5 . C5 | A4 . D5 | B4 . . |" +
                Rest(4), 0.16, pan: 0.3)
            .Play(Stroke, "x . . | x . x", 0.23, pan: -0.1)
            .Play(Tap, ". x x | . x . | . x x | . x . . . x", 0.24, pan: 0.1)
            .Play(Kick, "x . .", 0.22)
            .InRoom(0.28);
    }

    /// <summary>The cook whistles at work, and somebody has a ukulele. The marimba joins in when it can't resist any longer.</summary>
    private static Loop Whistler()
    {
        // Dm7 lies over F2 in bars 3, 5, 11, 13, 27 and 29, but over D2 in 7, 15, 23 and 31, so
        // check the bass before changing either. In bar 14 the first three strokes of the ukulele
        // get Em, the last three Am.
        const string chords = $"{C6} | {Em} | {Dm7} | {C6} | {Dm7} | {C6} | {Dm7} | {Gsus} |" +
            $"{C6} | {Em} | {Dm7} | {C6} | {Dm7} | {Em} {Am} | {Dm7} {G7} | {C6} |" +
            $"{Am} | {Em} | {F} | {C6} | {Am} | {Em} | {Dm7} | {Gsus} |" +
            $"{C6} | {Em} | {Dm7} | {C6} | {Dm7} | {Em} {Am} | {Dm7} {G7} | {C6}";
        // The whistle plays these four bars from bar 1, 9 and 25, each time with another four
        // after them. There is no "|" at the end; if the user forgot it, the next bar would be
        // squeezed into the last one.
        const string call = "G5 - E5 G5 - - C6 - | B5 - G5 B5 - - - . | A5 - F5 A5 - - C6 A5 | G5 - - - - . . .";
        // The notes of call an octave lower, with rests where the whistle holds. It sounds
        // together with the third call, in bars 25 to 28, so change both alike. Only the run at
        // its end is different; the marimba also has it in bars 4 and 12.
        const string echo = "G4 . E4 G4 . . C5 . | B4 . G4 B4 . . . . | A4 . F4 A4 . . C5 A4 | G4 . . . . E5 D5 C5";
        // Whistle and marimba stay an octave apart through bars 29 to 31, where both lines are
        // written out. The clarinet has the tune from bar 17 to 24, until the whistle's D5 E5 F5
        // lead up to the G5 that opens the call.
        return new Loop(bars: 32, beats: 4, tempo: 122, swing: 0.55)
            .Play(Bass, "C2 - - . G2 - - . | E2 - - . B2 - - . | F2 - - . C3 - - . | C2 - - . G2 - A2 . |" +
                "F2 - - . C3 - - . | C2 - - . G2 - - . | D2 - - . A2 - - . | G2 - - . D2 - B1 . |" +
                "C2 - - . G2 - - . | E2 - - . B2 - - . | F2 - - . C3 - - . | C2 - - . G2 - A2 . |" +
                "F2 - - . C3 - - . | E2 - - . A2 - - . | D2 - - . G2 - - . | C2 - - . G2 - - . |" +
                "A2 - - . E2 - - . | E2 - - . B2 - - . | F2 - - . C3 - - . | C2 - - . G2 - - . |" +
                "A2 - - . E2 - - . | E2 - - . B2 - - . | D2 - - . A2 - - . | G2 - - . D2 - B1 . |" +
                "C2 - - . G2 - - . | E2 - - . B2 - - . | F2 - - . C3 - - . | C2 - - . G2 - A2 . |" +
                "F2 - - . C3 - - . | E2 - - . A2 - - . | D2 - - . G2 - - . | C2 - - . G2 - B1 .", 0.3)
            .Play(Ukulele, Notes.Strum("x . x x . x x . | x . x x . x x x", chords), 0.13, pan: -0.35)
            .Play(Whistle, $"{call} | A5 - C6 - D6 - C6 A5 | G5 - E5 - C5 - . . | D5 - E5 F5 - - A5 - | G5 - - - - . . . |" +
                $"{call} | A5 - C6 - D6 - C6 A5 | G5 - B5 - A5 - E5 - | F5 - E5 D5 - - B4 - | C5 - - - - . . . |" +
                $"{Rest(7)} | . . . . . D5 E5 F5 |" +
                $"{call} | A5 - C6 - D6 - C6 A5 | G5 - B5 - A5 - E5 - | F5 - E5 D5 - - B5 - | C6 - - - - - . .", 0.19, pan: 0.1)
            .Play(Marimba, $"{Rest(3)} | . . . . . E5 D5 C5 | {Rest(3)} | . . . . . B4 D5 G5 |" +
                $"{Rest(3)} | . . . . . E5 D5 C5 | {Rest(3)} | . . . G4 C5 E5 G5 . |" +
                ". | . . . . . G5 . E5 | . | . . . . . A5 . G5 | . | . . . . . B5 . G5 | . | . |" +
                $"{echo} | A4 . C5 . D5 . C5 A4 | G4 . B4 . A4 . E4 . | F4 . E4 D4 . . B4 . | C5 . . G4 C5 . . .", 0.28, pan: 0.3)
            .Play(Clarinet, $"{Rest(16)} | E4 - - - A4 - C5 - | B4 - - A4 G4 - . . | A4 - - - C5 - E5 - | D5 - - C5 A4 - . . |" +
                $"C5 - - - E5 - A5 - | G5 - - E5 B4 - . . | A4 - - - D5 - F5 - | D5 - - - - . . . | {Rest(8)}", 0.19, pan: 0.05)
            .Play(Shaker, "x x x x x x x x", 0.13, pan: -0.5)
            .Play(Tap, ". x . x", 0.26, pan: 0.1)
            .Play(Kick, "x . . . x . . . | x . . x x . . .", 0.24)
            .InRoom(0.24);
    }

    /// <summary>Late in the evening a violinist comes to the table. A music box knows his song, and they end it together.</summary>
    private static Loop Serenade()
    {
        // Seven bars without a "|" at the end, so each use can finish the phrase in its own way.
        // The chords need four notes each, because the guitar's picking asks for numbers 1 to 4
        // and Pluck would fail on a missing one.
        const string verse = $"{C6} | {Am} | {Dm7} | {Dm7} | {G7} | {Am} | {Dm7}";
        // "| {G7}" gives the first verse an eighth bar, while " {G7}" shares the seventh bar with
        // Dm7 and leaves the eighth to C6. In bar 15 the picks 1 2 3 therefore give F3 A3 C4 from
        // Dm7, and 4 3 2 give D4 B3 G3 from G7.
        const string chords = $"{verse} | {G7} | {verse} {G7} | {C6} |" +
            $"{Am} | {Em} | {F} | {C6} | {Dm7} | {Em} | {Dm7} | {G7} | {verse} {G7} | {C6}";
        // Six bars that, unlike verse, end with a "|", so the seventh has to follow directly. A
        // second "|" would count as a silent bar and make the rest of the bass a bar late.
        const string bass = "C2 - - G2 - . | A2 - - E2 - . | F2 - - C3 - . | D2 - - A2 - . | G2 - - D2 - . | A2 - - E2 - . |";
        // Each pick is a sixth of a bar, but the lambda asks the guitar for three times that, so
        // that the notes overlap. The bells take up the violin's song an octave higher in bar 9,
        // and from bar 25 both play it at once, so a note changed there in one has to be changed
        // in the other.
        return new Loop(bars: 32, beats: 2, tempo: 64)
            .Play(Bass, $"{bass} D2 - - A2 - . | G2 - - D2 - B1 | {bass} D2 - - G2 - . | C2 - - G2 - . |" +
                "A2 - - E2 - . | E2 - - B2 - . | F2 - - C3 - . | C2 - - G2 - . | D2 - - A2 - . | E2 - - B2 - . | F2 - - C3 - . |" +
                $"G2 - - D2 - B1 | {bass} D2 - - G2 - . | C2 - - G2 - B1", 0.3)
            .Play((hz, seconds) => Guitar(hz, 3 * seconds), Notes.Strum("1 2 3 4 3 2", chords), 0.26, pan: -0.35)
            .Play(Violin, "G4 - C5 E5 - D5 | C5 - - A4 - . | A4 - C5 F5 - E5 | D5 - - - - . |" +
                "B4 - D5 G5 - F5 | E5 - - C5 - . | A4 - D5 F5 - E5 | D5 - - - - . |" +
                $"{Rest(12)} | A4 - - C5 - D5 | E5 - - G5 - . | A5 - G5 F5 - E5 | D5 - - - - . |" +
                "G4 - C5 E5 - D5 | C5 - - A4 - . | A4 - C5 F5 - E5 | D5 - - - - . |" +
                "B4 - D5 A5 - G5 | E5 - - C5 - . | D5 - E5 F5 - B4 | C5 - - - - .", 0.23, pan: 0.1)
            .Play(Bell, ". | . | . | . . . A5 D6 . | . | . | . | . . . G5 B5 D6 |" +
                "G5 . C6 E6 . D6 | C6 . . A5 . . | A5 . C6 F6 . E6 | D6 . . . . . |" +
                "B5 . D6 G6 . F6 | E6 . . C6 . . | D6 . E6 F6 . B5 | C6 . . . . . |" +
                ". | . . . . G5 B5 | . | . . . . E5 G5 | . | . | . | . . . G5 B5 D6 |" +
                "G5 . C6 E6 . D6 | C6 . . A5 . . | A5 . C6 F6 . E6 | D6 . . A5 D6 . |" +
                "B5 . D6 A6 . G6 | E6 . . C6 . . | D6 . E6 F6 . B5 | C6 . . G5 . E5", 0.2, pan: 0.3)
            .Play(Clarinet, $"{Rest(8)} | E4 - - - - - | E4 - - - - . | F4 - - - - - | F4 - - A4 - . |" +
                "G4 - - - - - | E4 - - - - . | F4 - - D4 - - | E4 - - - - . |" +
                $"E5 - - - D5 C5 | B4 - - G4 - . | C5 - - - B4 A4 | G4 - - E4 - . | {Rest(12)}", 0.17, pan: -0.1)
            .Play(Stroke, "x x", 0.13, pan: -0.1)
            .Play(Tap, ". . . x . . | . . . x . x", 0.15, pan: 0.1)
            .Play(Kick, "x . . . . .", 0.2)
            .InRoom(0.34);
    }
}
