namespace Bistro.Wire;

/// <summary>Fixed numbers of the wild game. No message contains them, so client and server read them here.</summary>
public static class WildRules
{
    public const int Spins = 5, Reels = 3;

    /// <summary>How many dishes the player needs for each row of the wild game's pay table.</summary>
    public static readonly int[] RowThresholds = [2, 5, 8, 11, 14];

    /// <summary>The row of the wild game's pay table for this number of dishes. Too few dishes still count for the first row.</summary>
    public static int RowOf(int dishes) => Math.Max(0, Array.FindLastIndex(RowThresholds, threshold => dishes >= threshold));
}
