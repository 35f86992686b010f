using Bistro.GameServer.Raids;

namespace Bistro.GameServer.World;

/// <summary>
/// Keeps a player who has been on the arena there when the game gets new restaurants. He doesn't have to build them, and gets everything
/// that they would have brought him.
/// </summary>
public static class PlacesKept
{
    public static void Register(Rulebook rules) => rules.OnCatchUp += turn =>
    {
        if (Arena.HasJoined(turn) && turn.Level < Restaurants.LevelCount) MoveBehindTheLast(turn);
    };

    /// <summary>Moves the player to the last level. His coins grow as much as the prices do between the two levels.</summary>
    private static void MoveBehindTheLast(Turn turn)
    {
        var (restaurant, wallet) = (turn.Player.Restaurant, turn.Player.Wallet);
        decimal dearer = (decimal)Restaurants.CoinsPerSpin(Restaurants.LevelCount) / Restaurants.CoinsPerSpin(restaurant.Level);
        wallet.Coin = (long)Math.Min(long.MaxValue, wallet.Coin * dearer);
        wallet.Star += (Restaurants.LevelCount - restaurant.Level) * Restaurants.StarsPerLevel;
        restaurant.Level = Restaurants.LevelCount;
        Outfits.WinMissing(turn);
    }
}
