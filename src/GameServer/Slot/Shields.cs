using Bistro.Wire;

namespace Bistro.GameServer.Slot;

/// <summary>The shields that protect the player's restaurant from attacks.</summary>
public static class Shields
{
    /// <summary>The most shields, before the level that allows a fourth.</summary>
    public const int Max = 3;

    private const int ExtraFromLevel = 15;

    public static void Register(Rulebook rules) => rules.OnInit += (turn, init) => init.Player.Shield = Config(turn);

    public static int MaxOf(Turn turn) => turn.Level >= ExtraFromLevel ? Max + 1 : Max;

    public static ShieldConfig Config(Turn turn) => new() { MaxShield = MaxOf(turn), Level = ExtraFromLevel };

    /// <summary>Adds won shields. For each one that doesn't fit, the player gets one energy.</summary>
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
