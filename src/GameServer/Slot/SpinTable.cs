using Bistro.Wire;

namespace Bistro.GameServer.Slot;

/// <summary>The results of the slot machine, and how likely each is.</summary>
public static class SpinTable
{
    /// <summary>
    /// A result of the slot machine. Its chance is Weight out of the sum of all weights. Symbols appear in any order, the other reels win
    /// nothing. Pays is for a bet of 1: coins in tenths of what a spin is worth on the player's level, the others as a number.
    /// </summary>
    public sealed record Row(int Weight, SpinOutcome Outcome, int Pays, params int[] Symbols);

    /// <summary>
    /// All results. On average they pay about what a spin is worth. A third of that comes from raids, a seventh from the wild game.
    /// </summary>
    public static readonly Row[] Rows =
    [
        new(200, SpinOutcome.NoReward, 0),
        new(190, SpinOutcome.Coin, 3, Symbol.Coin),
        new(110, SpinOutcome.Coin, 6, Symbol.Sack),
        new(110, SpinOutcome.Coin, 6, Symbol.Coin, Symbol.Coin),
        new(45, SpinOutcome.Coin, 12, Symbol.Coin, Symbol.Coin, Symbol.Sack),
        new(50, SpinOutcome.Coin, 18, Symbol.Coin, Symbol.Coin, Symbol.Coin),
        new(40, SpinOutcome.Coin, 15, Symbol.Sack, Symbol.Sack),
        new(18, SpinOutcome.Coin, 25, Symbol.Coin, Symbol.Sack, Symbol.Sack),
        new(12, SpinOutcome.Coin, 75, Symbol.Sack, Symbol.Sack, Symbol.Sack),
        new(60, SpinOutcome.Shield, 1, Symbol.Shield, Symbol.Shield, Symbol.Shield),
        new(25, SpinOutcome.Energy, 10, Symbol.Energy, Symbol.Energy, Symbol.Energy),
        new(40, SpinOutcome.Heist, 0, Symbol.Heist, Symbol.Heist, Symbol.Heist),
        new(71, SpinOutcome.Sabotage, 1, Symbol.Sabotage, Symbol.Sabotage, Symbol.Sabotage),
        new(12, SpinOutcome.MegaSabotage, 3, Symbol.MegaSabotage, Symbol.MegaSabotage, Symbol.MegaSabotage),
        new(17, SpinOutcome.Wild, 0, Symbol.Food, Symbol.Food, Symbol.Food),
    ];

    /// <summary>The symbols that can fill reels without a win, because they only win if all three reels show them.</summary>
    private static readonly int[] Fillers =
        [Symbol.Shield, Symbol.Energy, Symbol.Heist, Symbol.Sabotage, Symbol.MegaSabotage, Symbol.Food];

    private static readonly int TotalWeight = Rows.Sum(row => row.Weight);

    public static Row Draw(Random chance)
    {
        int ticket = chance.Next(TotalWeight);
        int index = 0;
        while (ticket >= Rows[index].Weight) ticket -= Rows[index++].Weight;
        return Rows[index];
    }

    public static int[] Reels(Row row, Random chance)
    {
        int[] reels = new int[3];
        do
        {
            row.Symbols.CopyTo(reels, 0);
            for (int i = row.Symbols.Length; i < reels.Length; i++) reels[i] = Fillers[chance.Next(Fillers.Length)];
        }
        while (row.Symbols.Length == 0 && reels[0] == reels[1] && reels[1] == reels[2]);
        chance.Shuffle(reels);
        return reels;
    }
}
