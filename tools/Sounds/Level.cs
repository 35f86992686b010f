namespace Bistro.Sounds;

/// <summary>
/// How loud a sound is in its loudest moment, in decibels; for loops and music, how loud on the whole. The order holds everywhere
/// in the game: what the player wins lies over what he touches, that over what turns and ticks, and all of it over the music.
/// "make" prints what each sound has really reached.
/// </summary>
public static class Level
{
    public const double Triumph = -16, Win = -18, Event = -20, Touch = -22, Turn = -25, Band = -28;

    /// <summary>For what falls by the dozen: together they are as loud as anything else.</summary>
    public const double OneOfMany = -29;
}
