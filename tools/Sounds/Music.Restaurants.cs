/*
 * Builds the two loops that Music.All lists as MusicRestaurant and MusicArena. Both have 32 bars,
 * and in both the leading instrument hands over to the marimba at bar 17 and takes the tune back
 * at bar 25. The chords reach the guitar through Notes.Strum, and the other parts are separate
 * patterns chained onto one Loop. Only the count of bars keeps these strings aligned, so a bar
 * added to one has to be added to all.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>Where the player builds.</summary>
public static partial class Music
{
    /// <summary>The restaurant between lunch and dinner: a bossa. The clarinet hums, the marimba tidies up.</summary>
    private static Loop Siesta()
    {
        // Bar 30 holds two chords with a space between them, so, counted from zero, Em starts at
        // 29.0 and Am at 29.5. Strum gives each stroke the last chord that has started: 29.25 gets
        // Em, 29.625 gets Am. A "|" between them would make 33 bars, which a rhythm of two bars
        // can't fill.
        const string chords = $"{C6} | {C6} | {Dm7} | {G} | {C6} | {Am} | {Dm7} | {G} |" +
            $"{C6} | {C6} | {Dm7} | {G} | {Em} | {Am} | {Dm7} | {Gsus} |" +
            $"{F} | {F} | {Em} | {Am} | {Dm7} | {G} | {C6} | {C6} |" +
            $"{F} | {Em} | {Dm7} | {C6} | {F} | {Em} {Am} | {Dm7} | {G}";
        // Bass and kick share words 1, 4, 5 and 8 in every bar. The marimba's fills fall in bars
        // 4, 8 and 16, where the clarinet ends its phrases; 3 + 1 + 3 + 1 + 7 + 1 bars bring it to
        // its solo at bar 17.
        return new Loop(bars: 32, beats: 4, tempo: 126)
            .Play(Bass, "C2 - - G2 G2 - - C2 | C2 - - G2 G2 - - A2 | D2 - - A2 A2 - - D2 | G2 - - D2 D2 - - B1 |" +
                "C2 - - G2 G2 - - C2 | A2 - - E2 E2 - - A2 | D2 - - A2 A2 - - D2 | G2 - - D2 D2 - - B1 |" +
                "C2 - - G2 G2 - - C2 | C2 - - G2 G2 - - A2 | D2 - - A2 A2 - - D2 | G2 - - D2 D2 - - G2 |" +
                "E2 - - B2 B2 - - E2 | A2 - - E2 E2 - - A2 | D2 - - A2 A2 - - D2 | G2 - - D2 D2 - - G2 |" +
                "F2 - - C3 C3 - - F2 | F2 - - C3 C3 - - F2 | E2 - - B2 B2 - - E2 | A2 - - E2 E2 - - A2 |" +
                "D2 - - A2 A2 - - D2 | G2 - - D2 D2 - - B1 | C2 - - G2 G2 - - C2 | C2 - - G2 G2 - - E2 |" +
                "F2 - - C3 C3 - - F2 | E2 - - B2 B2 - - E2 | D2 - - A2 A2 - - D2 | C2 - - G2 G2 - - C2 |" +
                "F2 - - C3 C3 - - F2 | E2 - - B2 A2 - - E2 | D2 - - A2 A2 - - D2 | G2 - - D2 D2 - - B1", 0.3)
            .Play(Guitar, Notes.Strum("x . . x . . x . | . . x . . x . .", chords), 0.22, pan: -0.35)
            .Play(Clarinet, "G4 - - A4 C5 - E5 - | D5 - - C5 A4 - - . | F4 - - A4 C5 - D5 - | B4 - - - - . . . |" +
                "G4 - - A4 C5 - E5 - | G5 - - E5 C5 - - . | D5 - - C5 A4 - C5 - | D5 - - - - . . . |" +
                "G4 - - A4 C5 - E5 - | D5 - - C5 A4 - - . | F4 - - A4 C5 - D5 - | E5 - - D5 B4 - - . |" +
                "G4 - - B4 D5 - E5 - | C5 - - B4 A4 - - . | A4 - C5 - D5 - F5 - | G5 - - - - . . . |" +
                $"{Rest(8)} |" +
                "A4 - - - C5 - - - | B4 - - - G4 - - - | A4 - - - F4 - - - | G4 - - - E4 - - . |" +
                "A4 - - - C5 - - - | B4 - D5 - C5 - - - | D5 - E5 - F5 - D5 - | B4 - - - - . . .", 0.21, pan: 0.15)
            .Play(Marimba, $"{Rest(3)} | . . . . D5 . G5 . | {Rest(3)} | . . . . G5 . B4 . |" +
                $"{Rest(7)} | . . . . . . G5 A5 |" +
                "A5 . . G5 . F5 . E5 | C5 . . . . . . . | G5 . . E5 . D5 . B4 | C5 . . . . . E5 . |" +
                "F5 . . E5 . D5 . C5 | B4 . . . D5 . G5 . | E5 . . D5 . C5 . A4 | G4 . . . . . . . |" +
                ". . . . . E5 F5 A5 | . | . . . . . C5 D5 F5 | . | . . . . . E5 F5 A5 | . | . | . . . . D5 . G4 .", 0.28, pan: 0.3)
            .Play(Shaker, "x x x x x x x x", 0.15, pan: -0.5)
            .Play(Knock, "G4 . . G4 . . G4 . | . . G4 . G4 . . .", 0.12, pan: 0.5)
            .Play(Kick, "x . . x x . . x", 0.2)
            .InRoom(0.28);
    }

    /// <summary>The arena: a tango with its chin up. The accordion dares, marimba and bells applaud.</summary>
    private static Loop Tango()
    {
        // Bar 13 has Dm7 over F2 in the bass, where bar 5 has F, because the accordion holds F5
        // for half of it. In the other bars with Dm7 the bass plays D2.
        const string chords = $"{Am} | {Am} | {Dm7} | {Am} | {F} | {G} | {Em} | {Am} |" +
            $"{Am} | {Am} | {Dm7} | {Am} | {Dm7} | {G} | {Em} | {Am} |" +
            $"{F} | {G} | {C6} | {Am} | {F} | {G} | {Em} | {Em} |" +
            $"{Am} | {Am} | {Dm7} | {Am} | {Dm7} | {Am} | {Em} | {Em}";
        // One bar of bass for each root: the root on words 1 and 5, its fifth on 4 and 7. Mind the
        // case: {C}, {F} or {G} in the bass line would still compile, but put a whole chord there.
        // None contains a "|", so the line that joins them has to.
        const string a = "A1 . . E2 A2 . E2 .", d = "D2 . . A2 D2 . A2 .", f = "F2 . . C3 F2 . C3 .", g = "G2 . . D2 G2 . D2 .",
            e = "E2 . . B2 E2 . B2 .", c = "C2 . . G2 C2 . G2 .";
        // The tap strikes with the bass on words 1, 4, 5 and 7, and once more on word 8 of every
        // second bar. The last bass bar is written out because its G2, in place of the B2 in e,
        // leads back to the A of bar 1.
        return new Loop(bars: 32, beats: 4, tempo: 122)
            .Play(Bass, $"{a} | {a} | {d} | {a} | {f} | {g} | {e} | {a} | {a} | {a} | {d} | {a} | {f} | {g} | {e} | {a} |" +
                $"{f} | {g} | {c} | {a} | {f} | {g} | {e} | {e} | {a} | {a} | {d} | {a} | {d} | {a} | {e} | E2 . . B2 E2 . G2 .", 0.32)
            .Play(Guitar, Notes.Strum("x . x . x . x x", chords), 0.19, pan: -0.35)
            .Play(Accordion, "A4 - - - C5 - B4 A4 | E5 - - - - - . . | F5 - - - E5 - D5 F5 | E5 - - - C5 - . . |" +
                "A4 - - - C5 - D5 E5 | D5 - - - B4 - G4 - | G4 - - - B4 - D5 - | A4 - - - - - . . |" +
                "A4 - - - C5 - B4 A4 | E5 - - - - - . . | F5 - - - E5 - D5 F5 | A5 - - - G5 - E5 - |" +
                "F5 - - - E5 - C5 - | D5 - - - E5 - F5 - | G5 - - - E5 - B4 - | A4 - - - - - . . |" +
                $"{Rest(8)} |" +
                "A4 - - - C5 - B4 A4 | E5 - - - - - . . | F5 - - - E5 - D5 F5 | E5 - - - C5 - A4 - |" +
                "D5 - - - F5 - D5 - | C5 - - - E5 - C5 - | B4 - - - G4 - B4 - | E5 - - - . . . .", 0.2, pan: 0.1)
            .Play(Marimba, $"{Rest(7)} | . . . . E5 . A5 . | {Rest(7)} | . . . . E5 . G5 . |" +
                "C5 . F5 . A5 . F5 . | D5 . G5 . B5 . G5 . | E5 . G5 . C6 . G5 . | E5 . . . C5 . . . |" +
                "C5 . F5 . A5 . F5 . | D5 . G5 . B5 . D6 . | B5 . . G5 . . E5 . | B4 . . . E5 . . . |" +
                $"{Rest(7)} | . . . . E5 . G5 .", 0.3, pan: 0.3)
            .Play(Bell, $"{Rest(16)} | A5 . . . | B5 . . . | C6 . . . | . . A5 . | A5 . . . | B5 . . . | G5 . . . | . |" +
                Rest(8), 0.13, pan: -0.2)
            .Play(Tap, "x . . x x . x . | x . . x x . x x", 0.22, pan: 0.1)
            .Play(Kick, "x . . x x . . .", 0.28)
            .InRoom(0.26);
    }
}
