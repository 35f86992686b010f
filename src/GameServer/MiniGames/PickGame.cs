using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Platform;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.MiniGames;

public sealed class PickGameRecord
{
    public PickRun? Current { get; set; }

    /// <summary>The mini-games of this kind that the player has won but not begun yet. The newest is played next.</summary>
    public List<PickRun> Ready { get; set; } = [];

    /// <summary>Mini-games that the player began before the last start. Each continues when he collects its reward again.</summary>
    public List<PickRun> Interrupted { get; set; } = [];
}

public sealed class PickRun
{
    public int Tier { get; set; }
    public Trigger GivenBy { get; set; }

    /// <summary>How many steps of the mini-game the player has finished.</summary>
    public int Step { get; set; }

    /// <summary>The prizes and traps that are still hidden in the present step, with the best prize first.</summary>
    public List<RewardDataObject> Hidden { get; set; } = [];
    public List<RewardDataObject> Winnings { get; set; } = [];
    public int TrapsMet { get; set; }

    /// <summary>The price in coins for going on after a trap, such as a bomb or a snake. Null if the player isn't at a trap.</summary>
    public long? Price { get; set; }
}

/// <summary>
/// The common rules of the shell game and the eagle game. Each pick wins more. The player can leave with everything that he has won, but at
/// a trap he must pay or lose it all. As many levels give such a game, it must pay much less than a level costs.
/// </summary>
public abstract class PickGame(string rewardName, string trapName, Trigger winningsTrigger, PlayerAction reach, PlayerAction complete)
{
    public RewardDataObject Trap => new(trapName, 1);

    public void Register(Rulebook rules, string adPlacement)
    {
        rules.Reward(rewardName, Give);
        rules.OnStart += Recover;
        rules.OnDailyGift += turn => GiveBack(turn, with: Trigger.Calendar);
        rules.Ad(adPlacement, new AdOffer { Pay = (turn, _) => PassWithAd(turn) ? new AdWatchResponse() : null });
    }

    public abstract int StepCount(PickRun run);

    public abstract int ChoiceCount(int step);

    public abstract bool IsSafe(int step);

    /// <summary>Whether the player can watch an ad to go on after a trap: only after his first trap, before the second safe step.</summary>
    public bool IsAdOffered(PickRun run) => run is { Price: not null, TrapsMet: 1 } && Enumerable.Range(0, run.Step).Count(IsSafe) < 2;

    public bool IsFinished(PickRun run) => run.Step == StepCount(run);

    public abstract RewardDataObject Jackpot(PickRun run);

    /// <summary>The best prize that is still hidden. Prizes are sorted, with the best first.</summary>
    public RewardDataObject? BestPrize(PickRun run) => run.Hidden.Find(item => item.Name != trapName);

    /// <summary>Lets the player enter a mini-game: the open one, or else the one that he won last. Null if there is none.</summary>
    public PickRun? Enter(Turn turn)
    {
        var record = RecordOf(turn);
        if (record.Current != null || record.Ready is not [.., var run]) return record.Current;
        record.Ready.Remove(run);
        if (run.Hidden.Count == 0) Deal(turn, run);
        return record.Current = run;
    }

    /// <summary>
    /// Picks a card or a cup for the player. Null without a game or after its last step. While he hasn't paid for a trap, it is picked
    /// again.
    /// </summary>
    public PickOutcome? Pick(Turn turn)
    {
        if (RecordOf(turn).Current is not { } run || IsFinished(run)) return null;
        if (run.Price != null) return new(run, run.Step, Trap, [.. run.Hidden], IsTrap: true);
        var chosen = run.Hidden[turn.Chance.Next(run.Hidden.Count)];
        run.Hidden.Remove(chosen);
        var outcome = new PickOutcome(run, run.Step, chosen, [.. run.Hidden], chosen.Name == trapName);
        if (outcome.IsTrap) run.Price = PriceOfTrap(turn, run, ++run.TrapsMet);
        else Advance(turn, run, chosen);
        return outcome;
    }

    /// <summary>Lets the player pay to go on after a trap. Also true if he has paid already, as the last reply may be lost.</summary>
    public bool Pay(Turn turn)
    {
        if (RecordOf(turn).Current is not { } run) return false;
        if (run.Price is not { } price) return run.TrapsMet > 0;
        if (turn.Player.Wallet.Coin < price) return false;
        turn.Player.Wallet.Coin -= price;
        run.Price = null;
        return true;
    }

    public bool IsTrapped(Turn turn) => RecordOf(turn).Current?.Price != null;

    /// <summary>Ends the mini-game. The player gets what he has won, unless he gives up or hasn't paid for a bomb or a snake.</summary>
    public bool Leave(Turn turn, bool givesUp = false)
    {
        if (RecordOf(turn).Current is not { } run) return false;
        RecordOf(turn).Current = null;
        turn.Count(reach, Math.Min(run.Step + 1, StepCount(run)));
        if (givesUp || run.Price != null) return true;
        if (IsFinished(run))
        {
            turn.Count(complete);
            Prizes.Add(run.Winnings, Jackpot(run));
        }
        if (run.Winnings.Count > 0) PendingRewards.Grant(turn, winningsTrigger, run.Winnings);
        return true;
    }

    /// <summary>Whether the player has a mini-game of this kind among his pending rewards.</summary>
    public bool IsWaiting(Turn turn) => turn.Player.Rewards.Pending.Exists(bundle => bundle.ContainsReward(rewardName));

    protected abstract PickGameRecord RecordOf(Turn turn);

    /// <summary>
    /// The price for going on after a trap: half of the coins that the player would lose, and a larger part for each further trap, but
    /// never all. Other prizes don't count, because the player compares coins with coins.
    /// </summary>
    private static long PriceOfTrap(Turn turn, PickRun run, int count)
    {
        long coins = run.Winnings.Where(prize => prize.Name == "coin").Sum(prize => prize.Value);
        double saved = (double)coins / Restaurants.CoinsPerSpin(turn.Level);
        return Prizes.Coins(turn, Math.Max(saved, 0.5) * count / (count + 1)).Value;
    }

    private void Give(Turn turn, long value, Trigger trigger)
    {
        var record = RecordOf(turn);
        int tier = (int)Math.Clamp(value, 1, 4);
        var run = record.Interrupted.Find(begun => begun.Tier == tier) ?? new PickRun { Tier = tier, GivenBy = trigger };
        record.Interrupted.Remove(run);
        record.Ready.Add(run);
    }

    private static bool IsBegun(PickRun run) => run.Step > 0 || run.TrapsMet > 0;

    /// <summary>Gives back games that the player hadn't finished when he last closed the program, at once or with the day's gift.</summary>
    private void Recover(Turn turn)
    {
        var record = RecordOf(turn);
        if (record.Current is { } open)
        {
            if (IsFinished(open)) Leave(turn);
            else record.Ready.Add(open);
        }
        record.Current = null;
        if (!RewardCalendar.GreetsAtLogin(turn) || WelcomeBack.IsDue(turn)) GiveBack(turn);
    }

    /// <summary>
    /// Turns games that were collected but not played into rewards again, because the client can only open them by collecting a reward.
    /// </summary>
    private void GiveBack(Turn turn, Trigger? with = null)
    {
        var record = RecordOf(turn);
        foreach (var run in record.Ready) PendingRewards.Grant(turn, with ?? run.GivenBy, new RewardDataObject(rewardName, run.Tier));
        record.Interrupted.AddRange(record.Ready.Where(IsBegun));
        record.Ready = [];
    }

    private bool PassWithAd(Turn turn)
    {
        if (RecordOf(turn).Current is not { } run || !IsAdOffered(run)) return false;
        run.Price = null;
        return true;
    }

    private void Advance(Turn turn, PickRun run, RewardDataObject prize)
    {
        Prizes.Add(run.Winnings, prize);
        run.Step++;
        run.Hidden = [];
        if (!IsFinished(run)) Deal(turn, run);
    }

    /// <summary>
    /// Hides the prizes of the next step. Early prizes are small, because the player has paid nothing for them. A safe step pays double and
    /// contains a chest. The first step has no trap, so that nobody loses at once.
    /// </summary>
    private void Deal(Turn turn, PickRun run)
    {
        bool isSafe = IsSafe(run.Step);
        double worth = (2 + 0.06 * run.Step) * (isSafe ? 2 : 1);
        RewardDataObject[] prizes =
        [
            Energy(1.5), Coins(1.2),
            isSafe ? new("chest", ChestTypes.Common) : Coins(0.7),
            Energy(0.7), Coins(0.4),
        ];
        run.Hidden = [.. prizes.Take(ChoiceCount(run.Step))];
        if (!isSafe && run.Step > 0) run.Hidden[^1] = Trap;

        RewardDataObject Energy(double share) => Prizes.GrownEnergy(turn.Level, Math.Ceiling(share * worth));
        RewardDataObject Coins(double share) => Prizes.GrownCoins(turn.Level, share * worth);
    }
}

public sealed record PickOutcome(PickRun Run, int Step, RewardDataObject Chosen, List<RewardDataObject> Others, bool IsTrap);
