using Bistro.Wire;

namespace Bistro.GameServer.Slot;

public sealed class EnergyRecord
{
    /// <summary>When the next energy is added. It has no meaning while the energy is full.</summary>
    public long NextRefill { get; set; }
}

/// <summary>The energy that spins cost, and that returns with time.</summary>
public static class Energy
{
    /// <summary>The most energy that returns with time, until the player reaches the level that raises this limit.</summary>
    public const int Max = EnergyConfig.FirstMax;
    public const int Refill = 5;
    public const long RefillEvery = Millis.Hour;

    private const int ExtraFromLevel = 8;

    public static void Register(Rulebook rules)
    {
        rules.OnCatchUp += CatchUp;
        rules.OnInit += (turn, init) => init.Player.Energy = Config(turn);
    }

    public static int MaxOf(Turn turn) => turn.Level >= ExtraFromLevel ? Max + EnergyConfig.Extra : Max;

    public static EnergyConfig Config(Turn turn) => new() { MaxEnergy = MaxOf(turn), Refill = Refill, Level = ExtraFromLevel };

    public static long NextRefill(Turn turn) =>
        turn.Player.Wallet.Energy < MaxOf(turn) ? turn.Player.Energy.NextRefill : turn.Now + RefillEvery;

    /// <summary>Adds the energy that has returned since the last visit. What rewards have added above the maximum stays.</summary>
    public static void CatchUp(Turn turn)
    {
        var (wallet, clock) = (turn.Player.Wallet, turn.Player.Energy);
        if (wallet.Energy >= MaxOf(turn)) return;
        clock.NextRefill = Math.Min(clock.NextRefill, turn.Now + RefillEvery); // the record may be from a world whose clock was ahead
        if (turn.Now < clock.NextRefill) return;
        long refills = (turn.Now - clock.NextRefill) / RefillEvery + 1;
        wallet.Energy = (int)Math.Min(MaxOf(turn), wallet.Energy + refills * Refill);
        clock.NextRefill += refills * RefillEvery;
    }

    /// <summary>Takes energy from the player. If he has too little, returns false and takes nothing.</summary>
    public static bool Spend(Turn turn, int amount)
    {
        var wallet = turn.Player.Wallet;
        if (wallet.Energy < amount) return false;
        if (wallet.Energy >= MaxOf(turn)) turn.Player.Energy.NextRefill = turn.Now + RefillEvery;
        wallet.Energy -= amount;
        turn.Count(PlayerAction.SpendEnergy, amount);
        return true;
    }
}
