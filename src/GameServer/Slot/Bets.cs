using Bistro.Wire;

namespace Bistro.GameServer.Slot;

public sealed class BetRecord
{
    public int Last { get; set; } = 1;
}

/// A higher bet costs more energy and multiplies what the spin wins.
public static class Bets
{
    private const int OpenFromLevel = 3;

    /// Each bet, and the energy from which on it is offered.
    private static readonly (int Bet, int FromEnergy)[] Steps = [(1, 0), (2, 0), (3, 0), (5, 75), (10, 150), (20, 300), (50, 800)];

    /// The game keeps a bet that has just left the offer, so every bet that there is may be played while the energy lasts.
    public static bool IsAllowed(Turn turn, int bet) => bet == 1 || (IsOpen(turn) && Array.Exists(Steps, step => step.Bet == bet));

    public static BetMultiplierConfig Config(Turn turn) => new()
    {
        LastBetMultiplier = turn.Player.Bets.Last,
        AvailableBetMultipliers = IsOpen(turn)
            ? [.. Steps.Where(step => turn.Player.Wallet.Energy >= step.FromEnergy).Select(step => step.Bet)]
            : [1],
    };

    private static bool IsOpen(Turn turn) => turn.Player.Restaurant.Level >= OpenFromLevel;
}
