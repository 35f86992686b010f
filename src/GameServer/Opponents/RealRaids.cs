using Bistro.GameServer.World;

namespace Bistro.GameServer.Opponents;

/// <summary>What the others have done to a player.</summary>
public sealed record RealRaidRecord
{
    /// <summary>Or since his first spin of a later day.</summary>
    public int HitsSinceStart { get; set; }
    public int HitsOnLastDay { get; set; }
    public int LastDay { get; set; }

    /// <summary>And not replaced since. Each still keeps one attack of a simulated rival away.</summary>
    public int ShieldsBroken { get; set; }
}

/// <summary>
/// How the real players of this server attack each other. However many they are, together they leave one of them most of his restaurant.
/// </summary>
public static class RealRaids
{
    private const int MostHitsBetweenStarts = 2, MostHitsADay = 3;

    public static void Register(Rulebook rules) => rules.OnStart += CountAnew;

    public static void CountAnew(Turn turn) => turn.Player.RealRaids.HitsSinceStart = 0;

    /// <summary>Nobody can harm him further for now.</summary>
    public static bool IsSafe(RealRaidRecord victim, int today) =>
        victim.HitsSinceStart >= MostHitsBetweenStarts || HitsOn(victim, today) >= MostHitsADay;

    /// <summary>How many attacks of simulated rivals cost him nothing: as many as if no other player had broken a shield.</summary>
    public static int ShieldsAgainstSimulated(Turn turn) => turn.Player.Wallet.Shield + turn.Player.RealRaids.ShieldsBroken;

    /// <summary>True when a shield that another player has broken would have stopped a simulated rival: he doesn't come.</summary>
    public static bool KeepsAway(Turn turn)
    {
        if (turn.Player.RealRaids.ShieldsBroken == 0) return false;
        turn.Player.RealRaids.ShieldsBroken--;
        return true;
    }

    /// <summary>At somebody who isn't safe. False when a shield stops the rocket, and breaks.</summary>
    public static bool Hit(Turn victim, string item)
    {
        var record = victim.Player.RealRaids;
        if (victim.Player.Wallet.Shield > 0)
        {
            victim.Player.Wallet.Shield--;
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
