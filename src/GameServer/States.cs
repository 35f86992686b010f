using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer;

/// The player's state as nearly every reply carries it: always whole, and after all that the request changed.
public static class States
{
    public static void Offer(PlayerRoutes routes) => routes.Get("state", 2, Of);

    public static StateDto Of(Turn turn) => new()
    {
        ServerTime = turn.Now,
        NextEnergyRefill = Energy.NextRefill(turn),
        BetMultiplier = Bets.Config(turn),
        Wallet = turn.Player.Wallet,
        PendingRewards = PendingRewards.State(turn),
        PendingChests = [],
        Restaurant = Restaurants.State(turn),
        UnreadNews = [],
    };
}
