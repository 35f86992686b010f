
namespace Bistro.Sounds;

/// <summary>
/// The house band. Each piece is a loop in C major or its relative minor, like the effects, and leaves them room.
/// A line of a pattern is a phrase, mostly of four bars.
/// </summary>
public static partial class Music
{
    public static readonly (string Name, Func<Loop> Make)[] All =
    [
        ("MusicSlotA", Stroll),
        ("MusicSlotB", Waltz),
        ("MusicSlotC", Whistler),
        ("MusicSlotD", Serenade),
        ("MusicRestaurant", Siesta),
        ("MusicArena", Tango),
        ("MusicRaid", Tiptoe),
        ("MusicWild", Feast),
        ("MusicMiniGame", Curious),
    ];

    // The chords without their root, which the bass plays. From one to the next no finger moves far.
    private const string C = "E3+G3+B3+D4", C6 = "E3+G3+A3+D4", Dm = "F3+A3+C4+E4", Em = "E3+G3+B3+D4", F = "E3+G3+A3+C4",
        G = "F3+A3+B3+E4", Gsus = "F3+A3+C4+D4", Am = "E3+G3+C4+D4";

    /// <summary>Under a long F, which would rub against the E of Dm, F and G.</summary>
    private const string Dm7 = "F3+A3+C4+D4", G7 = "F3+G3+B3+D4";

    /// <summary>The instrument listens.</summary>
    private static string Rest(int bars) => string.Join(" | ", Enumerable.Repeat(".", bars));
}
