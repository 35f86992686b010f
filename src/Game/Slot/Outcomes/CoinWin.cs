using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>The size of a coin win, which decides how much it is celebrated. It depends on the symbols.</summary>
public enum CoinWin
{
    Small,
    Big,
    Huge,
}

public static class CoinWins
{
    /// <summary>How many coins burst out of the reels for these symbols: ten for each coin, and more for sacks of coins.</summary>
    public static int BurstCount(int[] symbols)
    {
        int coins = symbols.Count(symbol => symbol == Symbol.Coin), sacks = symbols.Count(symbol => symbol == Symbol.Sack);
        return Math.Max(10, Math.Max(coins * 10, sacks switch { 0 => 0, 1 => 20, 2 => 30, _ => 60 }));
    }

    public static CoinWin SizeOf(int[] symbols) =>
        BurstCount(symbols) switch { < 30 => CoinWin.Small, < 60 => CoinWin.Big, _ => CoinWin.Huge };

    /// <summary>Whether this symbol pays coins.</summary>
    public static bool Pays(int symbol) => symbol is Symbol.Coin or Symbol.Sack;
}
