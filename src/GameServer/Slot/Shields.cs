using Bistro.Wire;

namespace Bistro.GameServer.Slot;

/// Shields guard the restaurant against attacks.
public static class Shields
{
    public const int Max = 3;

    public static void Offer(Rulebook rules) => rules.OnInit += (_, init) => init.Player.Shield = new() { MaxShield = Max };

    /// Adds as many as fit and pays an energy back for each of the others.
    public static List<RewardDataObject> Win(Turn turn, int count)
    {
        var wallet = turn.Player.Wallet;
        int fitting = Math.Min(count, Max - wallet.Shield);
        wallet.Shield += fitting;
        wallet.Energy += count - fitting;

        var rewards = new List<RewardDataObject>();
        if (fitting > 0) rewards.Add(new("shield", fitting));
        if (count > fitting) rewards.Add(new("energy", count - fitting));
        return rewards;
    }
}
