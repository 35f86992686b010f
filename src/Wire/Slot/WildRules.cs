namespace Bistro.Wire;

/// <summary>What game and server must agree on about the wild game, since no message says it.</summary>
public static class WildRules
{
    public const int Spins = 5, Reels = 3;

    /// <summary>The dishes from which on each row of the pay table is reached.</summary>
    public static readonly int[] RowThresholds = [2, 5, 8, 11, 14];

    /// <summary>Fewer dishes than the first row asks for are paid like it.</summary>
    public static int RowOf(int dishes) => Math.Max(0, Array.FindLastIndex(RowThresholds, threshold => dishes >= threshold));
}
