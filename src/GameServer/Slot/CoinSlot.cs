using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.Slot;

public sealed class CoinSlotRecord
{
    /// <summary>The index of the current mission. After the last one, it is the number of missions.</summary>
    public int Mission { get; set; }

    public long Points { get; set; }
}

/// <summary>A slot machine that costs coins and has ten missions. The bets and goals depend on the player's level when he joined.</summary>
public static class CoinSlot
{
    private const int Themes = 3;
    private const int Spins = 0, Coins = 1, WheelCoins = 2;

    /// <summary>The bets as multiples of the smallest one, and the index of the mission from which on each is allowed.</summary>
    private static readonly (int Times, int FromMission)[] BetSteps = [(1, 0), (2, 0), (3, 0), (5, 1), (8, 4), (12, 7)];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.CoinSlot, started: (turn, _) => turn.Player.CoinSlot = new());
        rules.OnInit += (turn, init) => init.Player.CoinSlot = Describe(turn);
        rules.Get("coin-slot/get", 1, turn => WithState(turn, Describe(turn)));
        rules.Post<RequestCoinSlotSpin>("coin-slot/spin", 1, (turn, request) => WithState(turn, Spin(turn, request.Bet)));
    }

    public static SpinCoinSlotResponse Spin(Turn turn, long bet)
    {
        var record = turn.Player.CoinSlot;
        if (turn.Running(EventKind.CoinSlot) is not { } run || record.Mission >= CoinSlotRules.Missions) return new();
        if (!Bets(run, record).Contains(bet) || bet > turn.Player.Wallet.Coin) return new();
        return Pay(turn, bet, DrawReels(turn.Chance), turn.Chance.Next(CoinSlotRules.WheelValues.Length));
    }

    /// <summary>Takes the bet and pays what the reels show. If they lead to the bonus wheel, "slice" is where the wheel stops.</summary>
    public static SpinCoinSlotResponse Pay(Turn turn, long bet, int[] reels, int slice)
    {
        var reply = new SpinCoinSlotResponse { IsSuccess = true, Reels = reels, Code = CoinSlotRules.NoReward };
        var row = CoinSlotRules.RowOf(reels);
        if (row?.Symbol == CoinSlotRules.BonusSymbol)
            (reply.Code, reply.BonusOutcomeIndex, reply.Coin) = (CoinSlotRules.BonusWheel, slice, bet * CoinSlotRules.WheelValues[slice]);
        else if (row != null) (reply.Code, reply.Coin) = (CoinSlotRules.Coin, bet * row.Pays);

        // Only the gain counts as won coins. Otherwise a player could win contests by betting the same coins again and again.
        turn.Player.Wallet.Coin -= Math.Max(0, bet - reply.Coin);
        Prizes.AddCoins(turn, Math.Max(0, reply.Coin - bet));
        var run = turn.Running(EventKind.CoinSlot)!;
        Advance(turn, Missions(run)[turn.Player.CoinSlot.Mission], reply);
        return WithProgress(turn, run, reply);
    }

    private static int[] DrawReels(Random chance)
    {
        int ticket = chance.Next(CoinSlotRules.TotalWeight);
        var row = Array.Find(CoinSlotRules.Rows, row => (ticket -= row.Weight) < 0);
        int[] reels = new int[CoinSlotRules.Reels];
        do
        {
            for (int i = 0; i < reels.Length; i++) reels[i] = i < row?.Count ? row.Symbol : chance.Next(CoinSlotRules.Symbols);
        }
        while (CoinSlotRules.RowOf(reels) != row);
        chance.Shuffle(reels);
        return reels;
    }

    /// <summary>Adds what the spin has won to the coin slot's current mission. Points beyond its goal are lost.</summary>
    private static void Advance(Turn turn, CoinSlotMissionDto mission, SpinCoinSlotResponse spin)
    {
        var record = turn.Player.CoinSlot;
        record.Points += mission.Type == Spins ? 1 : mission.Type == Coins || spin.Code == CoinSlotRules.BonusWheel ? spin.Coin : 0;
        if (record.Points < mission.PointGoal) return;
        PendingRewards.Grant(turn, Trigger.CoinSlotMission, mission.Rewards!);
        turn.Count(PlayerAction.ReachCoinSlotMission);
        (record.Mission, record.Points) = (record.Mission + 1, 0);
        if (record.Mission == CoinSlotRules.Missions) turn.Count(PlayerAction.CompleteCoinSlot);
    }

    private static long SmallestBet(ScheduledEvent run) => Prizes.Coins(run.Level, spins: 1).Value;

    private static List<long> Bets(ScheduledEvent run, CoinSlotRecord record) =>
        [.. BetSteps.Where(step => step.FromMission <= record.Mission).Select(step => step.Times * SmallestBet(run))];

    /// <summary>
    /// Returns the missions. They take about 300 spins at the smallest bet, and their prizes are worth more than these lose.
    /// </summary>
    private static List<CoinSlotMissionDto> Missions(ScheduledEvent run)
    {
        long bet = SmallestBet(run);
        RewardDataObject exp = new("chef_exp", 100 + 25 * run.Level), food = new("chef_food", 1);
        return
        [
            new(Spins, 10, [Energy(5)]),
            new(Coins, 10 * bet, [exp]),
            new(Spins, 20, [Energy(8)]),
            new(WheelCoins, 2 * bet, [Chest(ChestTypes.Common)]),
            new(Coins, 20 * bet, [Energy(10), food]),
            new(Spins, 30, [Energy(12)]),
            new(WheelCoins, 5 * bet, [Chest(ChestTypes.Deluxe)]),
            new(Coins, 30 * bet, [exp, food]),
            new(WheelCoins, 8 * bet, [Energy(15)]),
            new(Coins, 40 * bet, [Energy(50), Chest(ChestTypes.Magical), exp]),
        ];

        static RewardDataObject Energy(int amount) => new("energy", amount);
        static RewardDataObject Chest(int type) => new("chest", type);
    }

    private static CoinSlotConfigResponse Describe(Turn turn) => turn.Running(EventKind.CoinSlot) is not { } run
        ? new()
        : WithProgress(turn, run, new CoinSlotConfigResponse
        {
            IsActive = true, GameType = run.Round % Themes + 1, EventEndsAt = run.EndsAt, BonusOutcomes = [.. CoinSlotRules.WheelValues],
            AllMissions = Missions(run), FloatingIconOrder = IconOrders.Contest,
        });

    private static T WithProgress<T>(Turn turn, ScheduledEvent run, T reply) where T : CoinSlotProgress
    {
        var record = turn.Player.CoinSlot;
        (reply.Bets, reply.Mission) = (Bets(run, record), Missions(run).ElementAtOrDefault(record.Mission));
        (reply.CurrentMissionIndex, reply.CurrentMissionPoints) = (record.Mission, record.Points);
        reply.IsMissionsCompleted = record.Mission >= CoinSlotRules.Missions;
        return reply;
    }

    private static T WithState<T>(Turn turn, T reply) where T : CoinSlotProgress
    {
        reply.State = States.Of(turn);
        return reply;
    }
}
