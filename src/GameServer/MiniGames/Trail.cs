using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.MiniGames;

public sealed class TrailRecord
{
    public int Step { get; set; }

    /// <summary>The trail on which the player is or was last.</summary>
    public ScheduledEvent? Run { get; set; }
}

/// <summary>The rules of the trail, which has a thousand steps and ten milestones. One item moves the player about ten steps.</summary>
public static class Trail
{
    public const int Length = 1000;

    private static readonly int[] Types = [1, 2], Bets = [1, 2, 3, 5, 10], WheelValues = [1, 7, 3, 9, 5, 12, 2, 8, 4, 11, 6, 10];
    private static readonly int[] Goals = [30, 80, 150, 230, 320, 430, 550, 680, 830, Length];

    /// <summary>The slices with a bonus. They multiply the value of the normal slice at which the wheel stops next.</summary>
    private static readonly BonusHitDto[] Bonuses = [new(3, 4), new(9, 6)];

    private static readonly int[] PlainSlices = [.. Enumerable.Range(0, WheelValues.Length).Except(Bonuses.Select(bonus => bonus.Index))];

    private static readonly TrailPatterns Patterns = new(
        PatternLength: 20,
        Coins: [[2, 6, 11, 17], [1, 8, 13, 18], [3, 7, 12, 16]],
        Energy: [[4, 14], [5, 15], [9, 19]],
        DoubleMoves: [[8], [3, 11], [14]]);

    public static void Register(Rulebook rules)
    {
        rules.Get("trail", 1, Describe);
        rules.Get("trail/reset", 1, Reset);
        rules.Post<TrailSpinRequestBody>("trail/spin", 1, Spin);
        rules.Event(EventKind.Trail, Clear, Clear);
        rules.OnInit += (turn, init) => (init.Config.Trail, init.Player.Trail) = (Describe(turn), DescribePlayer(turn));
    }

    /// <summary>Puts the player back to the start of the trail, when its event begins or ends.</summary>
    private static void Clear(Turn turn, ScheduledEvent run) => turn.Player.Trail = new() { Run = run };

    /// <summary>Starts the trail again from its first step, for tests only, because all rewards could then be won again.</summary>
    private static TrailConfigExternal Reset(Turn turn)
    {
        if (turn.World.Scenario.HasTestAccounts) turn.Player.Trail.Step = 0;
        return Describe(turn);
    }

    /// <summary>Spins the trail game's wheel, whose slices are equally likely, and moves the player.</summary>
    private static TrailSpinResponse Spin(Turn turn, TrailSpinRequestBody body)
    {
        int slice = turn.Chance.Next(WheelValues.Length);
        return Array.Find(Bonuses, bonus => bonus.Index == slice) is { } bonus
            ? Move(turn, body.Bet, PlainSlices[turn.Chance.Next(PlainSlices.Length)], bonus)
            : Move(turn, body.Bet, slice);
    }

    /// <summary>Moves the player along the trail as if the wheel had stopped at this slice.</summary>
    public static TrailSpinResponse Move(Turn turn, int bet, int slice, BonusHitDto? bonus = null)
    {
        var record = turn.Player.Trail;
        var reply = new TrailSpinResponse { StepRewards = [] };
        if (turn.Running(EventKind.Trail) is not { } run || IsCompleted(record) || !Bets.Contains(bet)) return reply;
        if (!GameTokens.TrySpend(turn, EventKind.Trail, bet)) return reply;

        (reply.OutcomeIndex, reply.BonusHit, reply.OutcomeValue) = (slice, bonus, WheelValues[slice] * bet * (bonus?.Value ?? 1));
        int start = record.Step;
        var firstLanding = TypeOf(Math.Min(Length, start + reply.OutcomeValue));
        record.Step = Math.Min(Length, start + reply.OutcomeValue * (firstLanding == TrailStepType.DoubleMove ? 2 : 1));
        for (int mission = GoalsPassed(start); mission < GoalsPassed(record.Step); mission++)
        {
            PendingRewards.Grant(turn, Trigger.TrailGameMilestoneReward, PrizeOf(mission, run.Level));
            reply.MilestoneRewards.Add(new(turn.Player.Rewards.Pending[^1]));
        }
        if (TilePrize(record.Step, run.Level, bet) is { } prize)
        {
            PendingRewards.Grant(turn, Trigger.TrailGameStepReward, prize);
            reply.StepRewards.Add(new());
        }
        if (IsCompleted(record)) GameTokens.Refund(turn, EventKind.Trail);
        (reply.IsSuccess, reply.StepType, reply.Config, reply.State) = (true, (int)firstLanding, Describe(turn), States.Of(turn));
        return reply;
    }

    public static bool IsCompleted(TrailRecord record) => record.Step >= Length;

    private static TrailStepType TypeOf(int step) => Goals.Contains(step) ? TrailStepType.Milestone : Patterns.TypeOf(step);

    private static int GoalsPassed(int step) => Goals.Count(goal => goal <= step);

    /// <summary>The index of the mission on which a player at this step of the trail is working. At the end, it is the last one.</summary>
    private static int MissionAt(int step) => Math.Min(GoalsPassed(step), Goals.Length - 1);

    private static int StartOf(int mission) => mission == 0 ? 0 : Goals[mission - 1];

    private static long CoinsOnATile(int level) => Prizes.GrownCoins(level, spins: 1).Value;

    private static int EnergyOnATile(int level) => (int)Prizes.GrownEnergy(level, 1).Value;

    private static RewardDataObject? TilePrize(int step, int level, int bet) => TypeOf(step) switch
    {
        TrailStepType.Coin => new("coin", CoinsOnATile(level) * bet),
        TrailStepType.Energy => new("energy", EnergyOnATile(level) * bet),
        _ => null,
    };

    private static List<RewardDataObject> PrizeOf(int mission, int level) => mission switch
    {
        0 => [Prizes.GrownCoins(level, 3)],
        1 => [new("trail_item", 5)],
        2 => [Prizes.GrownEnergy(level, 5)],
        3 => [new("chest", ChestTypes.Common), Prizes.GrownCoins(level, 4)],
        4 => [new("trail_item", 10), Prizes.GrownEnergy(level, 5)],
        5 => [Prizes.GrownCoins(level, 10), new("chef_food", 2)],
        6 => [new("chest", ChestTypes.Deluxe), Prizes.GrownEnergy(level, 10)],
        7 => [new("trail_item", 10), Prizes.GrownCoins(level, 12)],
        8 => [Prizes.GrownEnergy(level, 15), new("diamond", 5)],
        _ => [new("chest", ChestTypes.Magical), Prizes.GrownEnergy(level, 50), Prizes.GrownCoins(level, 30)],
    };

    private static PlayerTrailConfig DescribePlayer(Turn turn) => new()
    {
        IsCompleted = IsCompleted(turn.Player.Trail),
        TrailItems = turn.Player.Wallet.TrailItem,
        CurrentTrailStep = turn.Player.Trail.Step,
        Bets = [.. Bets],
        CurrentMissionIndex = MissionAt(turn.Player.Trail.Step),
    };

    /// <summary>Describes the trail for the client. After its end, it is still shown as inactive, with the items that are left.</summary>
    private static TrailConfigExternal Describe(Turn turn)
    {
        var running = turn.Running(EventKind.Trail);
        if ((running ?? turn.Player.Trail.Run) is not { } run) return new();
        int step = turn.Player.Trail.Step;
        return new()
        {
            IsAvailable = true, IsActive = running != null, EventId = run.Id, EventStartsAt = run.StartsAt, EventEndsAt = run.EndsAt,
            FloatingIconOrder = IconOrders.TokenGame, CurrentTrailType = run.InTurn(Types), TrailLength = Length,
            TrailItems = turn.Player.Wallet.TrailItem, CurrentTrailStep = step,
            CurrentMissionIndex = MissionAt(step), CurrentMissionPoints = step - StartOf(MissionAt(step)),
            WheelValues = [.. WheelValues], Bets = [.. Bets],
            Bonuses = [.. Bonuses.Select(bonus => new BonusDto(bonus.Index, bonus.Value))],
            PatternLength = Patterns.PatternLength, CoinValue = CoinsOnATile(run.Level), EnergyValue = EnergyOnATile(run.Level),
            CoinPatterns = [.. Patterns.Coins], EnergyPatterns = [.. Patterns.Energy], DoubleMovePatterns = [.. Patterns.DoubleMoves],
            Missions =
            [
                .. Goals.Select((goal, mission) => new TrailMissionExternal
                {
                    Milestones = [new() { PointGoal = goal - StartOf(mission), Rewards = PrizeOf(mission, run.Level) }],
                }),
            ],
        };
    }
}
