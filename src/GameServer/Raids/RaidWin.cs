using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Raids;

/// <summary>The coins of a raid, in the steps in which the game counts them up. Base and Bonus are for a bet of 1.</summary>
public sealed record RaidWin(long Base, long Bonus, long Multiplied, List<BoosterDto> Boosters)
{
    public long Total => Boosters.Count > 0 ? Boosters[^1].After : Multiplied;

    /// <summary>Computes the win of a raid. A coin craze or a chef's boost that ran at its spin applies until the raid ends.</summary>
    public static RaidWin Of(Turn turn, long coins, long chefBonus, int bet, long spunAt)
    {
        var win = new RaidWin(coins, chefBonus, coins * bet, []);
        win.Add(BoostTrigger.ChefBoost, chefBonus * bet);
        if (LiveOps.Boosters.CoinCraze(turn, win.Total, spunAt) is { } craze)
            win.Add(BoostTrigger.CoinCrazeBoost, craze.After - craze.Before);
        return win;
    }

    /// <summary>
    /// By how many percent this chef raises a win. 0 if another chef is chosen, or if he was hungry at the time of the spin.
    /// </summary>
    public static int BoostOf(Turn turn, int chefId, long spunAt) =>
        turn.Player.Chefs.Current == chefId && Chefs.Player(turn).Chefs!.Find(chef => chef.ChefId == chefId) is { } fed
            && fed.BoostEndsAt > spunAt
            ? fed.BaseBoostAmount + fed.SkinBoostAmount
            : 0;

    private void Add(BoostTrigger trigger, long coins)
    {
        if (coins > 0) Boosters.Add(new() { Trigger = trigger, Before = Total, After = Total + coins });
    }
}
