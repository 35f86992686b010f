using Bistro.Wire;
using static Bistro.Wire.SpinOutcome;

namespace Bistro.GameServer.LiveOps;

/// <summary>Puts the live event's item into a spin that is drawn already, so that an event takes nothing from the other prizes.</summary>
public static class EventItems
{
    /// <summary>For one, two and three items, at a bet of 1.</summary>
    public static readonly int[] Points = [1, 3, 9];

    /// <summary>Of each reel that the coins leave free.</summary>
    private const double ChanceBesideCoins = 0.2;

    /// <summary>How many items a spin shows that would have brought nothing; each entry is as likely as the others.</summary>
    private static readonly int[] CountsInALoss = [0, 0, 0, 1, 1, 1, 2, 3];

    /// <summary>
    /// Where the item looks like another symbol, three of it promise what that brings: Wild Spins, or an attack. Two of it are a promise
    /// that isn't kept, and so rare.
    /// </summary>
    private static readonly int[] LookalikesInALoss = [0, 1, 1, 1, 1, 1, 1, 2];

    private static readonly int[] Blanks = [Symbol.Shield, Symbol.Energy, Symbol.Heist];

    /// <summary>Changes the reels and the outcome. Returns the points for a bet of 1.</summary>
    public static int Add(SpinPlayResponseV6 reply, int? looksLike, Random chance)
    {
        var drawn = reply.Code;
        int[] countsInALoss = looksLike == null ? CountsInALoss : LookalikesInALoss;
        int count = drawn switch
        {
            Coin => ShowBesideCoins(reply.Reels, chance),
            NoReward => ShowAnywhere(reply.Reels, countsInALoss[chance.Next(countsInALoss.Length)], chance),
            // These need all three reels. They count as one item, or as three where their symbol is the item.
            SpinOutcome.Heist or Sabotage or MegaSabotage or Wild => reply.Reels[0] == looksLike ? 3 : 1,
            _ => 0,
        };
        if (drawn is Coin or NoReward) HideLookalikes(reply.Reels, looksLike);
        if (count == 0) return 0;
        // The common code of all attacks with an item names its target there.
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

    /// <summary>A symbol that looks like the item and pays nothing would cheat the player.</summary>
    private static void HideLookalikes(int[] reels, int? looksLike)
    {
        for (int i = 0; i < reels.Length; i++)
            if (reels[i] == looksLike) reels[i] = Blanks.Except(reels).First();
    }
}
