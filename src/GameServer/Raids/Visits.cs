/*
 * Answers a visit request with the host's name, image, coins, chef and restaurant items.
 */
using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.GameServer.Raids;

/// <summary>Visits to other players' restaurants. They also show the damage that the visitor has done.</summary>
public static class Visits
{
    public static void Register(Rulebook rules) => rules.Get("visit-player/{playerId}", 1, Visit);

    private static VisitPlayerResponseDto Visit(Turn turn, string playerId)
    {
        // Arena rivals are tried first, so they win if both lookups know the id. If neither does,
        // the reply goes out without IsSuccess being set to true.
        if ((Arena.FindRival(turn, playerId) ?? Rivals.Find(turn, playerId)) is not { Structures: var items } host) return new();
        return new()
        {
            IsSuccess = true,
            Target = new()
            {
                Name = host.Name,
                Image = host.Image,
                Wallet = { Coin = host.Coins },
                Restaurant = { Level = host.RestaurantLevel, Building = items.Building, Farm = items.Farm, Statue = items.Statue,
                    Vehicle = items.Vehicle },
                Chef = { ChefId = host.ChefId, SkinId = host.SkinId },
            },
        };
    }
}
