using Bistro.Wire;

namespace Bistro.GameServer.Slot;

/// <summary>Shields guard the restaurant against attacks.</summary>
public static class Shields
{
    /// <summary>Until the level that brings the fourth.</summary>
    public const int Max = 3;

    private const int ExtraFromLevel = 15;

    public static void Register(Rulebook rules) => rules.OnInit += (turn, init) => init.Player.Shield = Config(turn);

    public static int MaxOf(Turn turn) => turn.Level >= ExtraFromLevel ? Max + 1 : Max;

    public static ShieldConfig Config(Turn turn) => new() { MaxShield = MaxOf(turn), Level = ExtraFromLevel };

    /// <summary>Adds as many as fit and pays an energy back for each of the others.</summary>
    public static List<RewardDataObject> Win(Turn turn, int count)
    {
        var wallet = turn.Player.Wallet;
        int fitting = Math.Min(count, MaxOf(turn) - wallet.Shield);
        wallet.Shield += fitting;
        turn.Player.RealRaids.ShieldsBroken = Math.Min(turn.Player.RealRaids.ShieldsBroken, MaxOf(turn) - wallet.Shield);
        wallet.Energy += count - fitting;

        var rewards = new List<RewardDataObject>();
        if (fitting > 0) rewards.Add(new("shield", fitting));
        if (count > fitting) rewards.Add(new("energy", count - fitting));
        return rewards;
    }
}
