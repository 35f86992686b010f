using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>Creates the player's state, which nearly every reply contains. It includes all changes of the request.</summary>
public static class States
{
    public static void Register(Rulebook rules) => rules.Get("state", 2, AskedFor);

    /// <summary>The player's present state. Features add their parts by Rulebook.OnState.</summary>
    public static StateDto Of(Turn turn)
    {
        var state = new StateDto
        {
            ServerTime = turn.Now,
            NextEnergyRefill = Energy.NextRefill(turn),
            BetMultiplier = Bets.Config(turn),
            Wallet = turn.Player.Wallet,
            PendingRewards = PendingRewards.State(turn),
            Restaurant = Restaurants.State(turn),
            UnreadNews = [],
        };
        turn.Rules.OnState?.Invoke(turn, state);
        return state;
    }

    private static StateDto AskedFor(Turn turn)
    {
        turn.Rules.OnQuietMoment?.Invoke(turn);
        return Of(turn);
    }
}
