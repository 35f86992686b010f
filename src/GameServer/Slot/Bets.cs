using Bistro.GameServer.LiveOps;
using Bistro.Wire;

namespace Bistro.GameServer.Slot;

public sealed class BetRecord
{
    public int Last { get; set; } = 1;
    public int HighestOffered { get; set; } = 1;
}

/// <summary>The bets of the slot machine. A higher bet costs more energy and multiplies what the spin wins.</summary>
public static class Bets
{
    /// <summary>How many additional, higher bets the bet blast booster allows, if the player has enough energy for them.</summary>
    private const int BlastSteps = 2;

    private const int OnlyInBlast = int.MaxValue;

    /// <summary>All bets, and how much energy the player must have to be offered each. The last two need the bet blast booster.</summary>
    private static readonly (int Bet, int FromEnergy)[] Steps =
        [(1, 0), (2, 0), (3, 0), (5, 75), (10, 150), (20, 300), (50, 800), (100, OnlyInBlast), (200, OnlyInBlast)];

    public static IEnumerable<int> All => Steps.Select(step => step.Bet);

    /// <summary>Registers that the player's last bet is lowered at the start of the game if it isn't offered any more.</summary>
    public static void Register(Rulebook rules) => rules.OnStart += turn =>
    {
        var bets = turn.Player.Bets;
        bets.Last = OnOffer(turn).FindLast(bet => bet <= bets.Last);
    };

    /// <summary>Whether the player may spin with this bet. A bet that he was offered earlier stays allowed.</summary>
    public static bool IsAllowed(Turn turn, int bet) =>
        OnOffer(turn).Contains(bet) || (bet <= turn.Player.Bets.HighestOffered && Array.Exists(Steps, step => step.Bet == bet));

    /// <summary>Returns the bets that the player is offered now, and remembers the highest.</summary>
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
