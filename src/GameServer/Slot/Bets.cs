using Bistro.GameServer.LiveOps;
using Bistro.Wire;

namespace Bistro.GameServer.Slot;

public sealed class BetRecord
{
    public int Last { get; set; } = 1;
    public int HighestOffered { get; set; } = 1;
}

/// <summary>A higher bet costs more energy and multiplies what the spin wins.</summary>
public static class Bets
{
    /// <summary>The bet blast offers so many more steps, as far as the energy pays for them.</summary>
    private const int BlastSteps = 2;

    private const int OnlyInBlast = int.MaxValue;

    /// <summary>Each bet, and the energy from which on it is offered. The last ones leave the blast something to add for the richest.</summary>
    private static readonly (int Bet, int FromEnergy)[] Steps =
        [(1, 0), (2, 0), (3, 0), (5, 75), (10, 150), (20, 300), (50, 800), (100, OnlyInBlast), (200, OnlyInBlast)];

    /// <summary>Who starts the game anew doesn't expect a bet that he was offered in yesterday's blast.</summary>
    public static void Register(Rulebook rules) => rules.OnStart += turn =>
    {
        var bets = turn.Player.Bets;
        bets.Last = OnOffer(turn).FindLast(bet => bet <= bets.Last);
    };

    /// <summary>The game keeps a bet that has left the offer, so what was offered once may be played while the energy lasts.</summary>
    public static bool IsAllowed(Turn turn, int bet) =>
        OnOffer(turn).Contains(bet) || (bet <= turn.Player.Bets.HighestOffered && Array.Exists(Steps, step => step.Bet == bet));

    /// <summary>Tells the player his bets, and remembers that.</summary>
    public static BetMultiplierConfig Config(Turn turn)
    {
        var (bets, offered) = (turn.Player.Bets, OnOffer(turn));
        bets.HighestOffered = Math.Max(bets.HighestOffered, offered[^1]);
        return new() { LastBetMultiplier = bets.Last, AvailableBetMultipliers = offered, IsBoostActive = IsBlastOn(turn) };
    }

    private static bool IsBlastOn(Turn turn) => Boosters.IsShown(turn, BoosterKind.BetBlast);

    private static List<int> OnOffer(Turn turn)
    {
        if (turn.Level < OpensAt.Bets) return [1];
        int energy = turn.Player.Wallet.Energy, usual = Steps.Count(step => energy >= step.FromEnergy);
        var extra = Steps.Skip(usual).Take(IsBlastOn(turn) ? BlastSteps : 0).Where(step => step.Bet <= energy);
        return [.. Steps.Take(usual).Concat(extra).Select(step => step.Bet)];
    }
}
