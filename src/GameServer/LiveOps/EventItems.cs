using Bistro.Wire;
using static Bistro.Wire.SpinOutcome;

namespace Bistro.GameServer.LiveOps;

/// <summary>Adds the live event's item to the result of a spin. Other prizes stay as they are, so the event takes nothing away.</summary>
public static class EventItems
{
    /// <summary>How many points for the live event one, two and three items on the reels bring, at a bet of 1.</summary>
    public static readonly int[] Points = [1, 3, 9];

    /// <summary>The chance that a reel without coins shows the live event's item, in a spin that wins coins.</summary>
    private const double ChanceBesideCoins = 0.2;

    /// <summary>How many of the live event's items a spin without a prize shows. Each entry is equally likely.</summary>
    private static readonly int[] CountsInALoss = [0, 0, 0, 1, 1, 1, 2, 3];

    /// <summary>
    /// How many items a spin without a prize shows if the item looks like another symbol. Two are rare, as they seem to promise that
    /// symbol's prize.
    /// </summary>
    private static readonly int[] LookalikesInALoss = [0, 1, 1, 1, 1, 1, 1, 2];

    private static readonly int[] Blanks = [Symbol.Shield, Symbol.Energy, Symbol.Heist];

    /// <summary>Adds the live event's items to the reels and changes the outcome. Returns the points for a bet of 1.</summary>
    public static int Add(SpinPlayResponseV6 reply, int? looksLike, Random chance)
    {
        var drawn = reply.Code;
        int[] countsInALoss = looksLike == null ? CountsInALoss : LookalikesInALoss;
        int count = drawn switch
        {
            Coin => ShowBesideCoins(reply.Reels, chance),
            NoReward => ShowAnywhere(reply.Reels, countsInALoss[chance.Next(countsInALoss.Length)], chance),
            // These outcomes need all three reels. They count as one item, or as three if the item looks like their symbol.
            SpinOutcome.Heist or Sabotage or MegaSabotage or Wild => reply.Reels[0] == looksLike ? 3 : 1,
            _ => 0,
        };
        if (drawn is Coin or NoReward) HideLookalikes(reply.Reels, looksLike);
        if (count == 0) return 0;
        // All attacks with an item have the same code, for which the client reads the target from here.
        reply.Sabotage ??= reply.MegaSabotage;
        reply.Code = drawn switch
        {
            Coin => CoinAndEvent,
            NoReward => Event,
            SpinOutcome.Heist => HeistAndEvent,
            Wild => WildAndEvent,
            _ => SabotageAndEvent,
        };
        return Points[count - 1];
    }

    private static int ShowBesideCoins(int[] reels, Random chance)
    {
        for (int i = 0; i < reels.Length; i++)
            if (reels[i] is not (Symbol.Coin or Symbol.Sack) && chance.NextDouble() < ChanceBesideCoins) reels[i] = Symbol.SpecialItem;
        return reels.Count(symbol => symbol == Symbol.SpecialItem);
    }

    private static int ShowAnywhere(int[] reels, int count, Random chance)
    {
        Array.Fill(reels, Symbol.SpecialItem, 0, count);
        chance.Shuffle(reels);
        return count;
    }

    /// <summary>Replaces symbols that look like the live event's item but bring no points, because they would deceive the player.</summary>
    private static void HideLookalikes(int[] reels, int? looksLike)
    {
        for (int i = 0; i < reels.Length; i++)
            if (reels[i] == looksLike) reels[i] = Blanks.Except(reels).First();
    }
}
