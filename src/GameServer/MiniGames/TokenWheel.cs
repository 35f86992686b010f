using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.MiniGames;

public sealed class TokenWheelRecord
{
    /// <summary>The slices of all wheels. They are saved when the event begins, so that the player gets what he was shown.</summary>
    public TokenWheelData Wheel { get; set; } = new();
    public int Level { get; set; } = 1;
    public List<int> WonSlices { get; set; } = [];
    public int Mission { get; set; }
    public int Jackpot { get; set; }
    public int JackpotLevel { get; set; }

    /// <summary>How many spins of the token wheel the player has made for the present mission or jackpot.</summary>
    public int Points { get; set; }
}

/// <summary>
/// The rules of the token wheel. It has five wheels with twelve slices, all equally likely. Each slice is won once. The main prize leads to
/// the next wheel; the last wheel is then filled anew. Events with missions and events with jackpots take turns.
/// </summary>
public static class TokenWheel
{
    public const int GrandPrizeSlice = 0, JackpotSlice = 6;

    private const string Token = "wheel_token";

    private static readonly double[] LevelFactors = [1, 1.15, 1.3, 1.45, 1.6];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.TokenWheel,
            started: (turn, run) => turn.Player.TokenWheel = new() { Wheel = Deal(turn, run) },
            ended: (turn, _) => turn.Player.TokenWheel = new());
        rules.Get("token-wheel/get", 1, turn => new TokenWheelConfigDto
        {
            IsFeatureAvailable = Runs(turn), Player = Describe(turn), Config = turn.Player.TokenWheel.Wheel,
        });
        rules.Post("token-wheel/spin", 1, Spin);
        rules.OnInit += (turn, init) => (init.Player.TokenWheel, init.Config.TokenWheel) = (Describe(turn), turn.Player.TokenWheel.Wheel);
    }

    private static bool Runs(Turn turn) => turn.Running(EventKind.TokenWheel) != null;

    private static List<TokenWheelReward> SlicesOf(TokenWheelRecord record) => record.Wheel.Levels?[record.Level - 1].Rewards ?? [];

    private static TokenWheelPlayer Describe(Turn turn)
    {
        var record = turn.Player.TokenWheel;
        bool hasJackpots = record.Wheel.Jackpots != null;
        return new()
        {
            IsFeatureAvailable = Runs(turn), WheelLevel = record.Level,
            ClaimedRewards = [.. SlicesOf(record).Select((_, index) => record.WonSlices.Contains(index))],
            MissionIndex = record.Mission, MissionPoints = hasJackpots ? 0 : record.Points,
            JackpotIndex = record.Jackpot, JackpotLevelIndex = record.JackpotLevel, JackpotPoints = hasJackpots ? record.Points : 0,
        };
    }

    private static TokenWheelSpinResponse Spin(Turn turn)
    {
        var reply = new TokenWheelSpinResponse { IsFeatureAvailable = Runs(turn), IsEventActive = Runs(turn), Rewards = [] };
        if (GameTokens.TrySpend(turn, EventKind.TokenWheel))
        {
            int index = Draw(turn);
            (reply.IsSuccess, reply.RewardIndex, reply.Rewards) = (true, index, SlicesOf(turn.Player.TokenWheel)[index].Rewards);
            Win(turn, index);
        }
        (reply.Player, reply.State) = (Describe(turn), States.Of(turn));
        return reply;
    }

    private static int Draw(Turn turn)
    {
        var record = turn.Player.TokenWheel;
        int[] open = [.. Enumerable.Range(0, SlicesOf(record).Count).Except(record.WonSlices)];
        return open[turn.Chance.Next(open.Length)];
    }

    private static void Win(Turn turn, int index)
    {
        var record = turn.Player.TokenWheel;
        var slice = SlicesOf(record)[index];
        record.WonSlices.Add(index);
        if (slice.IsJackpot)
        {
            Pay(turn, Trigger.TokenWheelJackpot, JackpotOf(record).Reward);
            (record.Jackpot, record.JackpotLevel, record.Points) = ((record.Jackpot + 1) % record.Wheel.Jackpots!.Count, 0, 0);
            return;
        }
        Pay(turn, Trigger.TokenWheelSpin, slice.Rewards![0]);
        if (slice.IsGrandPrize) (record.Level, record.WonSlices) = (Math.Min(record.Level + 1, record.Wheel.Levels!.Count), []);
        if (record.Wheel.Jackpots != null) FeedJackpot(record);
        else FeedMission(turn, record);
    }

    private static TokenWheelJackpotLevel JackpotOf(TokenWheelRecord record) =>
        record.Wheel.Jackpots![record.Jackpot].Levels![record.JackpotLevel];

    private static void FeedJackpot(TokenWheelRecord record)
    {
        int goal = JackpotOf(record).PointGoal;
        if (goal > 0 && ++record.Points >= goal) (record.JackpotLevel, record.Points) = (record.JackpotLevel + 1, 0);
    }

    private static void FeedMission(Turn turn, TokenWheelRecord record)
    {
        if (record.Wheel.Missions!.ElementAtOrDefault(record.Mission) is not { } mission || ++record.Points < mission.PointGoal) return;
        Pay(turn, Trigger.TokenWheelMission, mission.Rewards![0]);
        (record.Mission, record.Points) = (record.Mission + 1, 0);
    }

    /// <summary>Gives the player his prize: tokens at once, as he can use them here, and others when he leaves the wheel.</summary>
    private static void Pay(Turn turn, Trigger trigger, RewardDataObject prize)
    {
        if (prize.Name == Token) Prizes.Credit(turn, trigger, prize);
        else PendingRewards.Grant(turn, trigger, new RewardDataObject(prize.Name!, prize.Value));
    }

    private static TokenWheelData Deal(Turn turn, ScheduledEvent run)
    {
        bool hasJackpots = run.InTurn([false, true]);
        return new()
        {
            IsEventActive = true, EventId = run.Id, EndTime = run.EndsAt, FloatingIconOrder = IconOrders.TokenGame,
            Levels = [.. LevelFactors.Select((factor, i) => new TokenWheelLevel(i + 1, Slices(turn, factor, hasJackpots)))],
            Jackpots = hasJackpots ? Jackpots(turn) : null,
            Missions = hasJackpots ? null : Missions(turn),
        };
    }

    /// <summary>Returns the slices for one level of the token wheel. On the first level, a spin is worth more than its token.</summary>
    private static List<TokenWheelReward> Slices(Turn turn, double factor, bool hasJackpots)
    {
        int chest = factor < 1.2 ? ChestTypes.Common : factor < 1.5 ? ChestTypes.Deluxe : ChestTypes.Magical;
        RewardDataObject[] prizes =
        [
            Energy(18), Coins(3), Energy(3), new(Token, 1), Coins(6), Energy(5),
            Coins(12), Energy(4), new("chest", chest), Coins(4), new(Token, 2), Coins(8),
        ];
        return
        [
            .. prizes.Select((prize, index) => hasJackpots && index == JackpotSlice
                ? new TokenWheelReward([], IsJackpot: true)
                : new TokenWheelReward([prize], IsGrandPrize: index == GrandPrizeSlice)),
        ];

        RewardDataObject Energy(int amount) => new("energy", (long)Math.Round(amount * factor));
        RewardDataObject Coins(double spins) => Prizes.Coins(turn, spins * factor);
    }

    private static List<TokenWheelMission> Missions(Turn turn) =>
    [
        new(3, [new("energy", 10)], []),
        new(4, [new(Token, 3)], []),
        new(6, [Prizes.Coins(turn, spins: 25)], []),
        new(8, [ShellGame.Prize(turn)], []),
        new(12, [new("chest", ChestTypes.Magical)], []),
        new(17, [new("energy", 80)], []),
    ];

    private static List<TokenWheelJackpot> Jackpots(Turn turn)
    {
        return [Ladder(worth => new("energy", worth)), Ladder(worth => Prizes.Coins(turn, spins: 1.2 * worth))];

        static TokenWheelJackpot Ladder(Func<int, RewardDataObject> prize) =>
            new([new(3, prize(15)), new(4, prize(25)), new(5, prize(40)), new(0, prize(65))]);
    }
}
