using Bistro.Wire;

namespace Bistro.GameServer.Slot;

/// What a spin can end in, by the number that the game knows it by.
public enum SpinOutcome
{
    Coin = 1,
    Shield = 3,
    Energy = 4,
    Wild = 8,
    NoReward = 10,
}

/// The luck of the slot machine: what can come, and how often.
public static class SpinTable
{
    /// A row comes "Weight" times in the sum of all weights and shows its symbols, in any order, among others that win nothing.
    /// "Pays" is for a bet of 1: coins in tenths of what a spin is worth on the player's level, shields and energy as they are.
    public sealed record Row(int Weight, SpinOutcome Outcome, int Pays, params int[] Symbols);

    /// Together the rows pay about what a spin is worth on average; a seventh of it comes from the wild game.
    public static readonly Row[] Rows =
    [
        new(223, SpinOutcome.NoReward, 0),
        new(230, SpinOutcome.Coin, 4, Symbol.Coin),
        new(130, SpinOutcome.Coin, 8, Symbol.Sack),
        new(120, SpinOutcome.Coin, 8, Symbol.Coin, Symbol.Coin),
        new(50, SpinOutcome.Coin, 15, Symbol.Coin, Symbol.Coin, Symbol.Sack),
        new(60, SpinOutcome.Coin, 25, Symbol.Coin, Symbol.Coin, Symbol.Coin),
        new(50, SpinOutcome.Coin, 24, Symbol.Sack, Symbol.Sack),
        new(20, SpinOutcome.Coin, 40, Symbol.Coin, Symbol.Sack, Symbol.Sack),
        new(15, SpinOutcome.Coin, 100, Symbol.Sack, Symbol.Sack, Symbol.Sack),
        new(60, SpinOutcome.Shield, 1, Symbol.Shield, Symbol.Shield, Symbol.Shield),
        new(25, SpinOutcome.Energy, 10, Symbol.Energy, Symbol.Energy, Symbol.Energy),
        new(17, SpinOutcome.Wild, 0, Symbol.Food, Symbol.Food, Symbol.Food),
    ];

    /// Symbols that win only when three of them come together.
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
