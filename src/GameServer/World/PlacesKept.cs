using Bistro.GameServer.Raids;

namespace Bistro.GameServer.World;

/// <summary>
/// Whoever has been on the arena stands behind the last restaurant, also when the game gets new ones: he needn't leave to build them,
/// and lacks nothing that they would have left him with.
/// </summary>
public static class PlacesKept
{
    public static void Register(Rulebook rules) => rules.OnCatchUp += turn =>
    {
        if (Arena.HasJoined(turn) && turn.Level < Restaurants.LevelCount) MoveBehindTheLast(turn);
    };

    /// <summary>Prices rise with the level, so his coins do too.</summary>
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
