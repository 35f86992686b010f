namespace Bistro.Wire;

/// What game and server must agree on about the wild game, since no message says it.
public static class WildRules
{
    public const int Spins = 5, Reels = 3;

    /// The dishes from which on each row of the pay table is reached.
    public static readonly int[] RowThresholds = [2, 5, 8, 11, 14];

    /// Fewer dishes than the first row asks for are paid like it.
    public static int RowOf(int dishes) => Math.Max(0, Array.FindLastIndex(RowThresholds, threshold => dishes >= threshold));
}
