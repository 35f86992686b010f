using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

public sealed class PiggyRecord
{
    /// <summary>How much energy losing spins have put into the piggy bank.</summary>
    public int Fill { get; set; }

    /// <summary>The number of the week in which the piggy bank was filled.</summary>
    public int Week { get; set; }

    public int TimesBroken { get; set; }
}

/// <summary>
/// The piggy bank saves the bets of losing spins until the player pays to break it. It lasts a week, and after each one that he has broken,
/// he gets a larger one. With the first bet, a gift of energy is added. So the piggy bank always contains more than the shop gives for the
/// same money, with any bonus.
/// </summary>
public static class PiggyBanks
{
    private const string Placement = "PiggyBank";

    /// <summary>How much energy the gift and a full piggy bank contain, as multiples of what the shop gives for the same price.</summary>
    private const int Gift = 2, Size = 3;

    private static readonly double[] Prices = [1.99, 3.99, 6.99, 9.99, 14.99];

    public static readonly QueuedPopup QueueRow = new("piggy_bank", Moments.OutOfEnergy)
    {
        FromLevel = OpensAt.PiggyBank, IsOffer = true, DaysBetween = 7, IsOffered = turn => Saved(turn) >= Room(turn),
    };

    public static void Register(Rulebook rules)
    {
        rules.Get("piggy-bank/get", 1, Describe);
        rules.OnInit += (turn, init) => init.Player.PiggyBank = Describe(turn);
        rules.OnPurchaseReply += (turn, reply) => reply.PiggyBank = Describe(turn);
        rules.OnSpin += Feed;
        rules.Sell("piggy_bank", turn => IsOffered(turn) ? [ProductOf(turn)] : [], Break);
    }

    private static bool IsOffered(Turn turn) => turn.World.Scenario.HasOffers && turn.HasOpened(OpensAt.PiggyBank);

    private static int Week(Turn turn) => turn.Today / 7;

    private static double Price(Turn turn) => Prices[Math.Min(turn.Player.Offers.PiggyBank.TimesBroken, Prices.Length - 1)];

    private static int ShopEnergy(Turn turn) => (int)Catalogue.EnergyFor(turn, Price(turn)).Value;

    /// <summary>Returns how much energy losing spins can put into the piggy bank before it is full.</summary>
    private static int Room(Turn turn) => (Size - Gift) * ShopEnergy(turn);

    private static int Saved(Turn turn) =>
        turn.Player.Offers.PiggyBank is var piggy && piggy.Week == Week(turn) ? Math.Min(piggy.Fill, Room(turn)) : 0;

    private static int Fill(Turn turn) => Saved(turn) is > 0 and int saved ? Gift * ShopEnergy(turn) + saved : 0;

    private static Product ProductOf(Turn turn) =>
        new(Placement + turn.Player.Offers.PiggyBank.TimesBroken, Placement, Price(turn))
        {
            Content = [new("energy", Fill(turn)), .. Boosters.PiggyBankBundle(turn)],
        };

    private static PiggyBankDto Describe(Turn turn) => !IsOffered(turn) ? new() : new()
    {
        IsAvailable = true, PiggySize = Size * ShopEnergy(turn), FillAmount = Fill(turn),
        EndTime = turn.World.StartOf((Week(turn) + 1) * 7),
        ProductId = ProductOf(turn).Id, ProductIdGeneric = ProductOf(turn).Id,
    };

    private static void Feed(Turn turn, int bet, SpinPlayResponseV6 reply)
    {
        if (!IsOffered(turn) || SpinTable.Rows[reply.ResultIndex].Outcome != SpinOutcome.NoReward) return;
        var piggy = turn.Player.Offers.PiggyBank;
        int before = Fill(turn), added = Math.Min(bet, Room(turn) - Saved(turn));
        (piggy.Fill, piggy.Week) = (Saved(turn) + added, Week(turn));
        reply.PiggyBank = new() { NewFill = Fill(turn) - before, TotalFill = Fill(turn), Wasted = bet - added };
    }

    /// <summary>Breaks the piggy bank. The player gets at least what was in it when he ordered, even if its week is over.</summary>
    private static bool Break(Turn turn, Sale sale)
    {
        long energy = Math.Max(sale.Rewards[0].Value, Fill(turn));
        if (energy == 0 || sale.Product.Id != ProductOf(turn).Id) return false;
        sale.Rewards[0] = new("energy", energy);
        turn.Player.Offers.PiggyBank = new() { TimesBroken = turn.Player.Offers.PiggyBank.TimesBroken + 1 };
        PendingRewards.Grant(turn, Trigger.PiggyBank, [.. sale.Rewards]);
        return true;
    }
}
