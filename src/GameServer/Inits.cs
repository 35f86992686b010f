using Bistro.GameServer.Slot;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer;

/// The large first reply after the login. A new feature adds its lines here.
public static class Inits
{
    public static void Offer(PlayerRoutes routes) => routes.Get("init", 5, For);

    private static InitV5Dto For(Turn turn) => new()
    {
        Player = new()
        {
            Chef = Chefs.Player(turn),
            Ads = new(),
            SegmentIAA = "default",
            Energy = Energy.Limits,
            Shield = Shields.Limits,
        },
        Config = new()
        {
            RemoteConfig = new(),
            Restaurant = Restaurants.Prices(turn),
            Chests = [],
            Chef = Chefs.Catalogue,
        },
        State = States.Of(turn),
    };
}
