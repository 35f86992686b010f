using Bistro.GameServer.World;

namespace Bistro.GameServer.Opponents;

/// <summary>What the others have done to a player.</summary>
public sealed class RealRaidRecord
{
    public int HitsSinceStart { get; set; }
    public int HitsOnLastDay { get; set; }
    public int LastDay { get; set; }

    /// <summary>Since his last start. Simulated rivals still find them whole.</summary>
    public int ShieldsBroken { get; set; }
}

/// <summary>
/// How the real players of this server attack each other. However many they are, together they leave one of them most of his restaurant.
/// </summary>
public static class RealRaids
{
    private const int MostHitsBetweenStarts = 2, MostHitsADay = 3;

    public static void Offer(Rulebook rules) => rules.OnStart += turn =>
        (turn.Player.RealRaids.HitsSinceStart, turn.Player.RealRaids.ShieldsBroken) = (0, 0);

    /// <summary>Nobody can harm him further for now.</summary>
    public static bool IsSafe(Turn victim) =>
        victim.Player.RealRaids.HitsSinceStart >= MostHitsBetweenStarts || HitsToday(victim) >= MostHitsADay;

    public static int ShieldsOf(Turn victim) => Math.Max(0, victim.Player.Wallet.Shield - victim.Player.RealRaids.ShieldsBroken);

    /// <summary>False when the rocket bounces off.</summary>
    public static bool Hit(Turn victim, string item)
    {
        var record = victim.Player.RealRaids;
        if (IsSafe(victim)) return false;
        if (ShieldsOf(victim) > 0)
        {
            record.ShieldsBroken++;
            return false;
        }
        (record.HitsOnLastDay, record.LastDay) = (HitsToday(victim) + 1, victim.Today);
        record.HitsSinceStart++;
        Restaurants.Hit(victim, item);
        return true;
    }

    private static int HitsToday(Turn victim) =>
        victim.Player.RealRaids.LastDay == victim.Today ? victim.Player.RealRaids.HitsOnLastDay : 0;
}
