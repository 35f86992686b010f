using Bistro.GameServer.Players;
using Bistro.GameServer.World;

namespace Bistro.GameServer.Opponents;

/// <summary>What the others have done to a player.</summary>
public sealed record RealRaidRecord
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
    public static bool IsSafe(RealRaidRecord victim, int today) =>
        victim.HitsSinceStart >= MostHitsBetweenStarts || HitsOn(victim, today) >= MostHitsADay;

    public static int ShieldsOf(PlayerRecord victim) => Math.Max(0, victim.Wallet.Shield - victim.RealRaids.ShieldsBroken);

    /// <summary>False when the rocket bounces off.</summary>
    public static bool Hit(Turn victim, string item)
    {
        var record = victim.Player.RealRaids;
        if (IsSafe(record, victim.Today)) return false;
        if (ShieldsOf(victim.Player) > 0)
        {
            record.ShieldsBroken++;
            return false;
        }
        (record.HitsOnLastDay, record.LastDay) = (HitsOn(record, victim.Today) + 1, victim.Today);
        record.HitsSinceStart++;
        Restaurants.Hit(victim, item);
        return true;
    }

    private static int HitsOn(RealRaidRecord victim, int day) => victim.LastDay == day ? victim.HitsOnLastDay : 0;
}
