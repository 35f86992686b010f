using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>The small present that the player can take in the shop once a day.</summary>
public static class FreePacks
{
    public const int Diamonds = 3;

    public static void Register(Rulebook rules)
    {
        rules.Post("daily-free-offer/claim", 1, Claim);
        rules.OnInit += (turn, init) => init.Config.DailyFreeOffer = Describe(turn);
    }

    private static FreePackClaimResponse Claim(Turn turn)
    {
        bool isDue = IsDue(turn);
        if (isDue)
        {
            var rewards = Rewards(turn, turn.Today);
            if (Merchant.ComesOn(turn, turn.Today)) Merchant.Call(turn);
            PendingRewards.Grant(turn, Trigger.DailyFreeOffer, rewards);
            turn.Player.Shop.NextFreePackDay = turn.Today + 1;
        }
        return new(isDue, Describe(turn), States.Of(turn));
    }

    private static bool IsDue(Turn turn) => turn.Today >= turn.Player.Shop.NextFreePackDay;

    /// <summary>Describes today's present, or tomorrow's once today's has been taken.</summary>
    private static DailyFreeOffer Describe(Turn turn)
    {
        int day = IsDue(turn) ? turn.Today : turn.Today + 1;
        return new()
        {
            IsAvailable = true, IsClaimable = IsDue(turn), EndOfDay = turn.EndOfDay, Rewards = Rewards(turn, day),
            OfferId = $"FreePack{day}",
        };
    }

    /// <summary>Returns the contents of a day's present. It has diamonds only from the level on at which the merchant comes.</summary>
    private static List<RewardDataObject> Rewards(Turn turn, int day)
    {
        List<RewardDataObject> rewards = [Prizes.Coins(turn, spins: 4), new("energy", 5)];
        if (turn.Level >= Merchant.FromLevel) rewards.Insert(0, new("diamond", Diamonds));
        if (Merchant.ComesOn(turn, day)) rewards.Insert(0, new(Merchant.RewardName, 1));
        return rewards;
    }
}
