using System.Globalization;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.LiveOps;

public sealed class LiveEventRecord
{
    /// <summary>The missions of the event. They are saved at its start, so that the player gets what he was shown.</summary>
    public List<PlayerMission> Missions { get; set; } = [];
    public int Mission { get; set; }
    public int Milestone { get; set; }
    public int Points { get; set; }
    public bool IsCompleted { get; set; }
}

/// <summary>The rules of the live events. Eight themes take turns. Their item appears on the reels and fills twelve missions.</summary>
public static class LiveEvents
{
    /// <summary>
    /// A theme of the live event, with its own item on the reels. Lookalike is another symbol that looks like that item. If During is set,
    /// the two look alike only while that booster runs.
    /// </summary>
    private sealed record Theme(string Code, int? Lookalike = null, BoosterKind? During = null)
    {
        public int? LooksLike(Turn turn) => During is { } booster && !Boosters.IsOn(turn, booster) ? null : Lookalike;
    }

    private static readonly Theme[] Themes =
    [
        new("star"), new("pizza"), new("burger"), new("sushi"), new("donut"),
        new("taco", Symbol.Sabotage, During: BoosterKind.UltraAttack), new("cupcake"), new("food", Symbol.Food),
    ];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.LiveEvent, started: (turn, run) => turn.Player.LiveEvent = new() { Missions = Missions(turn, run.Level) });
        rules.Get("events", 1, Refresh);
        rules.OnInit += Init;
        rules.OnSpin += Spin;
    }

    /// <summary>Adds points for the live event. Points that are left after a mission count for the next one.</summary>
    public static void AddPoints(Turn turn, int points)
    {
        List<RewardDataObject> prize = [];
        Advance(turn, points, prize);
        if (prize.Count > 0) PendingRewards.Grant(turn, Trigger.EventReward, prize);
    }

    private static void Advance(Turn turn, int points, List<RewardDataObject> prize)
    {
        var record = turn.Player.LiveEvent;
        record.Points += points;
        while (!record.IsCompleted)
        {
            var mission = record.Missions[record.Mission];
            var milestone = mission.Milestones![record.Milestone];
            if (record.Points < milestone.PointGoal) return;
            var blast = Boosters.IsOn(turn, BoosterKind.EventBlast) ? milestone.BlastReward! : [];
            foreach (var reward in milestone.Reward!.Concat(blast)) Prizes.Add(prize, reward);

            if (record.Milestone + 1 < mission.Milestones.Count) record.Milestone++;
            else if (record.Mission + 1 == record.Missions.Count) (record.IsCompleted, record.Points) = (true, mission.PointGoal);
            else (record.Mission, record.Milestone, record.Points) = (record.Mission + 1, 0, record.Points - mission.PointGoal);
        }
    }

    /// <summary>Returns the twelve missions. One energy brings about 2/3 of a point, and a day's free energy completes eight.</summary>
    private static List<PlayerMission> Missions(Turn turn, int level)
    {
        return
        [
            Mission(10, Energy(10)),
            Mission(20, [.. GameTokens.Bonus(turn, energy: 10), Prizes.Coins(level, spins: 12)]),
            Mission(25, [.. GameTokens.Bonus(turn, energy: 10, place: 1), Boosters.Prize(BoosterKind.CoinCraze)]),
            Mission(30, [.. GameTokens.Bonus(turn, energy: 10), Energy(30)]),
            Mission(95, Chest(ChestTypes.Common), Boosters.Prize(BoosterKind.BetBlast), Energy(20)),
            Mission(120, [.. GameTokens.Bonus(turn, energy: 15, place: 1), Ultra(level), Energy(30)]),
            Mission(160, GameTokens.OfRunningGame(turn, energy: 20), Energy(60)),
            Mission(230, Boosters.Prize(BoosterKind.CardsBoom)),
            Mission(320, Boosters.Prize(BoosterKind.VillageMania)),
            Mission(730, Prizes.Coins(level, spins: 120), Chest(ChestTypes.Magical)),
            Mission(1000, Energy(100)),
            Mission(1600, Energy(250)),
        ];

        static RewardDataObject Energy(int amount) => new("energy", amount);
        static RewardDataObject Ultra(int level) => Boosters.Prize(BoosterKind.UltraAttack, grade: level / 10);
        static RewardDataObject Chest(int type) => new("chest", type);

        // The rewards are spread evenly along the mission.
        PlayerMission Mission(int goal, params RewardDataObject[] prizes) => new(0, goal,
            [.. prizes.Select((prize, i) => new PlayerMilestone(goal * (i + 1) / prizes.Length, [prize], [Blast(prize, goal)]))]);

        RewardDataObject Blast(RewardDataObject prize, int goal) =>
            prize.Name == "energy" ? Prizes.Coins(level, spins: goal / 2.0) : Energy(Math.Max(5, goal / 100 * 5));
    }

    private static void Spin(Turn turn, int bet, SpinPlayResponseV6 reply)
    {
        var record = turn.Player.LiveEvent;
        if (turn.Running(EventKind.LiveEvent) is not { } run || record.IsCompleted) return;
        int points = EventItems.Add(reply, run.InTurn(Themes).LooksLike(turn), turn.Chance) * bet;
        if (points == 0) return;
        AddPoints(turn, points);
        reply.Rewards.Add(new("event", points));
        reply.Event = new()
        {
            Name = run.InTurn(Themes).Code, CurrentMissionIndex = record.Mission, CurrentMilestoneIndex = record.Milestone,
            CurrentPoint = record.Points, IsCompleted = record.IsCompleted,
        };
    }

    private static void Init(Turn turn, InitV5Dto init)
    {
        if (turn.Running(EventKind.LiveEvent) is not { } run) return;
        var record = turn.Player.LiveEvent;
        init.Config.LiveEvent =
            Describe(turn, run, new LiveEventConfigDto { Type = IndexOf(run), FloatingIconOrder = IconOrders.LiveEvent });
        init.Player.LiveEvent = new(record.Mission, record.Milestone, record.Points, record.IsCompleted);
    }

    private static PlayerEventDto Refresh(Turn turn)
    {
        if (turn.Running(EventKind.LiveEvent) is not { } run) return new() { EndTime = turn.EndOfDay };
        var record = turn.Player.LiveEvent;
        return Describe(turn, run, new PlayerEventDto
        {
            Index = IndexOf(run), ServerTime = turn.Now.ToString(CultureInfo.InvariantCulture), CurrentMissionIndex = record.Mission,
            CurrentMilestoneIndex = record.Milestone, CurrentPoint = record.Points, IsCompleted = record.IsCompleted,
        });
    }

    private static int IndexOf(ScheduledEvent run) => run.Round % Themes.Length;

    private static T Describe<T>(Turn turn, ScheduledEvent run, T reply) where T : LiveEventDescription
    {
        (reply.IsAvailable, reply.Id, reply.EndTime, reply.Item) = (true, run.Id, run.EndsAt, new(run.InTurn(Themes).Code));
        (reply.Missions, reply.SpinRewards) = (turn.Player.LiveEvent.Missions.ConvertAll(AsOfNow), [.. EventItems.Points]);
        return reply;

        PlayerMission AsOfNow(PlayerMission mission) => mission with
        {
            Milestones = mission.Milestones?.ConvertAll(milestone => milestone with
            {
                Reward = milestone.Reward?.ConvertAll(prize => GameTokens.AsOfNow(turn, prize)),
            }),
        };
    }
}
