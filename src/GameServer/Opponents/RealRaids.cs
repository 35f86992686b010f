using Bistro.GameServer.World;

namespace Bistro.GameServer.Opponents;

/// <summary>What other real players have done to a player.</summary>
public sealed record RealRaidRecord
{
    /// <summary>How many attacks did damage since the player last started the game, or first spun on a later day.</summary>
    public int HitsSinceStart { get; set; }
    public int HitsOnLastDay { get; set; }
    public int LastDay { get; set; }

    /// <summary>How many of the player's shields real players have broken. For each, one attack by a simulated rival is left out.</summary>
    public int ShieldsBroken { get; set; }
}

/// <summary>
/// The attacks of this server's real players on each other. However many they are, together they leave each player most of his restaurant.
/// </summary>
public static class RealRaids
{
    private const int MostHitsBetweenStarts = 2, MostHitsADay = 3;

    public static void Register(Rulebook rules) => rules.OnStart += CountAnew;

    public static void CountAnew(Turn turn) => turn.Player.RealRaids.HitsSinceStart = 0;

    /// <summary>Whether the player has been attacked so often that no real player can harm him for now.</summary>
    public static bool IsSafe(RealRaidRecord victim, int today) =>
        victim.HitsSinceStart >= MostHitsBetweenStarts || HitsOn(victim, today) >= MostHitsADay;

    /// <summary>How many attacks by simulated rivals do no damage: one for each shield that the player has or real players broke.</summary>
    public static int ShieldsAgainstSimulated(Turn turn) => turn.Player.Wallet.Shield + turn.Player.RealRaids.ShieldsBroken;

    /// <summary>Whether a simulated rival stays away because of a shield that a real player broke. Counts that shield as used.</summary>
    public static bool KeepsAway(Turn turn)
    {
        if (turn.Player.RealRaids.ShieldsBroken == 0) return false;
        turn.Player.RealRaids.ShieldsBroken--;
        return true;
    }

    /// <summary>Hits an item of a player who isn't safe. False if a shield stops the rocket. The shield then breaks.</summary>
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
