/*
 * Builds three loops, one method each, which Music.All lists as MusicRaid, MusicWild and
 * MusicMiniGame; Program calls them through its Make delegates. Each method writes its chords as
 * one string, which Notes.Strum turns into the guitar part, and chains the other parts onto the
 * same Loop with Play, ending with InRoom. Bass and melodies are patterns of their own, so a
 * changed chord has to be followed up there by hand.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>Where the player plays something else for a while.</summary>
public static partial class Music
{
    /// <summary>Raids: on tiptoe through somebody else's kitchen. Behind the door a clock, then footsteps.</summary>
    private static Loop Tiptoe()
    {
        // Strum counts these 24 bars by their "|" and throws if its rhythm, here of two bars,
        // doesn't go into them evenly. Dm7 replaces Dm in bars 9, 11 and 15, where the clarinet
        // has an F.
        const string chords = $"{Am} | {Am} | {Dm} | {Em} | {Am} | {F} | {Dm} | {Em} |" +
            $"{Dm7} | {Am} | {Dm7} | {Am} | {F} | {Em} | {Dm7} | {Em} |" +
            $"{Am} | {G} | {F} | {Em} | {Am} | {G} | {F} | {Em}";
        // The marimba rests in bars 9 to 16, just while the clarinet plays, and Rest(8) keeps both
        // lines in step. The guitar's first "x" starts at 0.25 of the bar, and the "-" after it
        // stretches it from 0.125 to 0.25.
        return new Loop(bars: 24, beats: 4, tempo: 110, swing: 0.58)
            .Play(Bass, "A1 . E2 . A2 . G2 . | A1 . E2 . G2 . . . | D2 . A2 . D2 . F2 . | E2 . B2 . E2 . . . |" +
                "A1 . E2 . A2 . G2 . | F2 . C3 . A2 . . . | D2 . A2 . F2 . D2 . | E2 . G2 . B2 . G2 . |" +
                "D2 . . . A2 . . . | A1 . . . E2 . . . | D2 . . . A2 . F2 . | A1 . . . E2 . G2 . |" +
                "F2 . . . C3 . . . | E2 . . . B2 . . . | D2 . F2 . A2 . F2 . | E2 . G2 . B2 . E2 . |" +
                "A1 . E2 . A2 . E2 . | G2 . D2 . G2 . D2 . | F2 . C3 . F2 . C3 . | E2 . B2 . E2 . G2 . |" +
                "A1 . E2 . A2 . E2 . | G2 . D2 . G2 . D2 . | F2 . C3 . A2 . F2 . | E2 . G2 . B2 . G2 .", 0.31)
            .Play(Guitar, Notes.Strum(". . x - . . x . | . . x - . x - .", chords), 0.22, pan: -0.35)
            .Play(Marimba, "A4 . C5 . E5 . D5 C5 | A4 . . . . . . . | F5 . E5 . D5 . C5 A4 | B4 . . . . . . . |" +
                "A4 . C5 . E5 . G5 E5 | A5 . . . . . G5 . | F5 . D5 . A4 . D5 . | E5 . . . . . . . |" +
                $"{Rest(8)} |" +
                "C5 . A4 . C5 . E5 . | D5 . B4 . D5 . . . | C5 . A4 . C5 . F5 . | E5 . . . . . . . |" +
                "C5 . A4 . C5 . E5 . | G5 . D5 . B4 . . . | A5 . F5 . C5 . F5 . | E5 . . . B4 . . .", 0.3, pan: 0.2)
            .Play(Clarinet, $"{Rest(8)} | A4 - - - F4 - A4 - | E4 - - - - - . . | A4 - - - D5 - F5 - | E5 - - - - - . . |" +
                $"C5 - - - A4 - C5 - | B4 - - - G4 - . . | A4 - - - F4 - D4 - | E4 - - - - - . . | {Rest(8)}", 0.19, pan: 0.1)
            .Play(Knock, ". | . . . . A4 . A4 . | . | . . . . E4 . G4 .", 0.18, pan: 0.5)
            .Play(Tap, ". x . x", 0.31, pan: 0.1)
            .Play(Shaker, "x x x x x x x x", 0.13, pan: -0.5)
            .Play(Kick, "x . x . | x . . .", 0.28)
            .InRoom(0.25);
    }

    /// <summary>The wild game: the plates are full and everybody dances, also on the tables.</summary>
    private static Loop Feast()
    {
        // A rhythm of two bars goes into these 28 bars 14 times; one of eight would leave four
        // over and make Strum throw. Bar 18 has Dm7 although the bass plays F2: the accordion
        // holds F5 there, and the chord F would put an E under it.
        const string chords = $"{C6} | {F} | {Dm} | {G} | {C} | {Am} | {Dm} | {G} | {F} | {Em} | {Dm} | {Gsus} |" +
            $"{Am} | {F} | {C6} | {G} | {Am} | {Dm7} | {C6} | {G} | {F} | {G} | {Em} | {Am} | {Dm} | {Em} | {F} | {G}";
        // The kick strikes on words 1, 4 and 5, where every bass bar has its first three notes, so
        // move them together. The accordion joins the marimba in bar 9 and carries the tune alone
        // from 13 to 20. The B1 that ends the bass leads up to the C2 of bar 1.
        return new Loop(bars: 28, beats: 4, tempo: 125)
            .Play(Bass, "C2 . . C2 G2 . . . | F2 . . F2 C3 . . . | D2 . . D2 A2 . . . | G2 . . G2 D2 . . . |" +
                "C2 . . C2 G2 . . . | A2 . . A2 E2 . . . | D2 . . D2 A2 . . . | G2 . . G2 B2 . . . |" +
                "F2 . . F2 C3 . . . | E2 . . E2 B2 . . . | D2 . . D2 A2 . . . | G2 . . G2 D2 . B1 . |" +
                "A1 . . A1 E2 . . . | F2 . . F2 C3 . . . | C2 . . C2 G2 . . . | G2 . . G2 D2 . . . |" +
                "A1 . . A1 E2 . . . | F2 . . F2 C3 . . . | C2 . . C2 G2 . . . | G2 . . G2 D2 . . . |" +
                "F2 . . F2 C3 . . . | G2 . . G2 D2 . . . | E2 . . E2 B2 . . . | A2 . . A2 E2 . . . |" +
                "D2 . . D2 A2 . . . | E2 . . E2 B2 . . . | F2 . . F2 C3 . . . | G2 . . G2 D2 . B1 .", 0.31)
            .Play(Guitar, Notes.Strum("x . . x . . x . | . . x . . x . .", chords), 0.24, pan: -0.35)
            .Play(Marimba, "G5 . E5 . G5 . A5 . | . C6 . A5 . G5 . . | F5 . D5 . F5 . A5 . | G5 . . E5 . D5 . . |" +
                "E5 . G5 . C6 . G5 . | . A5 . G5 . E5 . . | D5 . F5 . A5 . F5 . | . G5 . . . . . . |" +
                "A5 . . . G5 . . . | G5 . . . E5 . . . | F5 . . E5 . . D5 . | . D5 . E5 . G5 . . |" +
                $"{Rest(8)} |" +
                "A5 . C6 . A5 . F5 . | . B5 . G5 . D5 . . | G5 . B5 . G5 . E5 . | . C6 . A5 . E5 . . |" +
                "F5 . A5 . F5 . D5 . | G5 . B5 . G5 . E5 . | A5 . C6 . A5 . F5 . | G5 . . B5 . . D6 .", 0.28, pan: 0.2)
            .Play(Accordion, $"{Rest(8)} | C5 - - - | B4 - - - | A4 - - - | C5 - D5 . |" +
                "E5 - - C5 - - A4 - | C5 - - - - . . . | E5 - - D5 - - C5 - | D5 - - - - . . . |" +
                $"E5 - - C5 - - E5 - | F5 - - - - . . . | E5 - - D5 - - C5 - | B4 - - - - . . . | {Rest(8)}", 0.17, pan: 0.1)
            .Play(Shaker, "x x x x x x x x", 0.22, pan: -0.5)
            .Play(Tap, ". x . x", 0.35, pan: 0.1)
            .Play(Kick, "x . . x x . . .", 0.31)
            .InRoom(0.22);
    }

    /// <summary>Mini-games: which box, which shell? Bells wonder, strings answer; then all of them have an idea at once.</summary>
    private static Loop Curious()
    {
        // Gsus in bar 8 has the same four notes as Dm7; only the G2 in the bass makes it a G
        // chord. Bars 17 to 21 repeat 1 to 5, then the harmony and the bass go another way.
        const string chords = $"{C6} | {F} | {C6} | {F} | {Am} | {Dm} | {F} | {Gsus} |" +
            $"{Dm} | {G} | {C6} | {Am} | {Dm} | {Em} | {F} | {G} |" +
            $"{C6} | {F} | {C6} | {F} | {Am} | {Em} | {Dm} | {G}";
        // Each bar is divided by its own number of words, so bars of four and eight can be mixed:
        // the guitar's strokes last 0.25 in its first bar and 0.125 in its second. The marimba
        // answers the bells from the middle of the even bars, except in bars 9 to 16, where the
        // bells rest and it runs on.
        return new Loop(bars: 24, beats: 4, tempo: 100, swing: 0.55)
            .Play(Bass, "C2 . G2 . | F2 . C3 . | C2 . G2 . | F2 . C3 . | A2 . E2 . | D2 . A2 . | F2 . C3 . | G2 . D2 . |" +
                "D2 . A2 D2 | G2 . D2 G2 | C2 . G2 C2 | A2 . E2 A2 | D2 . A2 D2 | E2 . B2 E2 | F2 . C3 F2 | G2 . D2 B1 |" +
                "C2 . G2 . | F2 . C3 . | C2 . G2 . | F2 . C3 . | A2 . E2 . | E2 . B2 . | D2 . A2 . | G2 . D2 .", 0.28)
            .Play(Guitar, Notes.Strum(". x . x | . x . . . x x .", chords), 0.24, pan: -0.35)
            .Play(Bell, "E5 . G5 . . . D5 . | C5 . . . . . . . | E5 . G5 . . . A5 . | G5 . . . . . . . |" +
                "C6 . . . A5 . G5 . | F5 . . . E5 . . . | A4 . C5 . . . E5 . | D5 . . . . . . . |" +
                $"{Rest(8)} |" +
                "E5 . G5 . . . D5 . | C5 . . . A4 . . . | E5 . G5 . . . C6 . | A5 . . . . . . . |" +
                "C6 . . . A5 . E5 . | G5 . . . B4 . . . | A4 . D5 . . . F5 . | D5 . . . . . . .", 0.21, pan: 0.2)
            .Play(Marimba, ". | . . . . A4 C5 E5 . | . | . . . . E5 C5 A4 . |" +
                ". | . . . . A4 D5 . . | . | . . . . G4 A4 D5 . |" +
                "F5 . D5 F5 . A5 . F5 | G5 . . D5 . B4 . . | E5 . C5 E5 . G5 . E5 | A5 . . E5 . C5 . . |" +
                "F5 . D5 F5 . A5 . F5 | G5 . E5 G5 . B5 . G5 | A5 . . C6 . . A5 . | G5 . . . D5 . . . |" +
                ". | . . . . A4 C5 E5 . | . | . . . . C6 A5 F5 . | . | . . . . G4 B4 E5 . | . | . . . . G4 A4 B4 .", 0.24, pan: 0.35)
            .Play(Clarinet, $"{Rest(8)} | A4 - - - | B4 - - - | G4 - - - | C5 - - - | A4 - - - | B4 - - - | C5 - - - | D5 - - . |" +
                Rest(8), 0.15, pan: -0.1)
            .Play(Shaker, ". x . x . x . x", 0.15, pan: -0.5)
            .Play(Knock, ". . . . | . . . G4", 0.16, pan: 0.5)
            .Play(Kick, "x . x .", 0.22)
            .InRoom(0.3);
    }
}
