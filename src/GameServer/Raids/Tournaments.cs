/*
 * Turns counted raid actions into points for the running tournament, grants gifts as goals are
 * passed, and pays a prize by rank at the end. Register ties this to the rulebook: OnCount leads
 * to AddPoints, which raises Points and sets HasNews, and TellNews puts the new standing into a
 * raid reply. End moves the points into Ended, which DescribeEnded and CountRank read later. Ranks
 * aren't stored but worked out from a Room, for the present while the tournament runs and for its
 * end time afterwards.
 */
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.Raids;

public sealed class TournamentRecord
{
    /// <summary>
    /// Also decides which gifts count as given, since AddPoints derives them from this number.
    /// Lowering it during a tournament would let gifts be granted again.
    /// </summary>
    public int Points { get; set; }

    /// <summary>Whether the player's current raid has brought points for the tournament.</summary>
    public bool HasNews { get; set; }

    /// <summary>The last ended tournament in which the player took part. Null if there is none.</summary>
    public EndedTournament? Ended { get; set; }
}

/// <summary>
/// Holds the points rather than the rank, so the rank is worked out again from the run whenever it
/// is needed.
/// </summary>
public sealed record EndedTournament(ScheduledEvent Run, int Points);

/// <summary>
/// A race against 49 rivals that lasts a day. Raids bring points, times the bet. There are gifts on the way, and a prize for the rank.
/// </summary>
public static class Tournaments
{
    public const int OnSabotageMiss = 3, OnSabotageHit = 5, OnHeist = 6, OnPerfectHeist = 10;
    private const int RivalCount = 49, PointsToEnter = 1;

    /// <summary>How many tournament points a player usually wins with a day's free energy.</summary>
    private const int UsualPoints = 600;

    private static readonly int[] Types = [1, 2, 3];
    /// <summary>
    /// Must rise, and must match Gifts in length and order: AddPoints uses the number of reached
    /// goals as an index into Gifts, and the last goal marks completion.
    /// </summary>
    private static readonly int[] GiftGoals = [15, 50, 120, 220, 400, 650, 1100, 1800];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.Tournament, ended: End);
        rules.Get("tournament/get", 2, Describe);
        rules.Get("tournament/old", 2, DescribeEnded);
        rules.OnInit += (turn, init) => init.Player.Tournament = Describe(turn);
        rules.OnState += (turn, state) => state.TournamentRank = RankNow(turn);
        // PointsFor yields 0 for other actions, which also cancels numbers that aren't bets, such
        // as the coins of WinCoinsInSabotage. A hit with a bet of 3 gives 5 * 3 = 15 points, just
        // enough for the first gift.
        rules.OnCount += (turn, action, bet) => AddPoints(turn, PointsFor(action) * (int)bet);
        rules.OnRaidReply += TellNews;
        rules.OnCollected += (turn, bundle, _) => CountRank(turn, bundle);
    }

    /// <summary>Whether the tournament's popup may open at the login. If yesterday's result still waits, that comes first.</summary>
    public static bool GreetsAtLogin(Turn turn) => turn.World.Scenario.HasWholeCalendar && turn.Running(EventKind.Tournament) != null
        && !turn.Player.Rewards.Pending.Exists(bundle => bundle.RewardTrigger == (int)Trigger.TournamentEndReward);

    public static int PointsFor(PlayerAction action) => action switch
    {
        PlayerAction.SabotageBlocked => OnSabotageMiss,
        PlayerAction.SabotageHit => OnSabotageHit,
        PlayerAction.RegularHeist => OnHeist,
        PlayerAction.PerfectHeist => OnPerfectHeist,
        _ => 0,
    };

    public static void AddPoints(Turn turn, int points)
    {
        if (points == 0 || turn.Running(EventKind.Tournament) is not { } run) return;
        var record = turn.Player.Tournament;
        // Must be read before the points are added, as the difference decides the gifts. Going
        // from 40 to 130 points raises the count from 1 to 3, so the gifts at index 1 and 2 are
        // granted.
        int giftsBefore = GiftsWon(record.Points);
        (record.Points, record.HasNews) = (record.Points + points, true);
        // The result of this tournament would replace an older one that still waits.
        WelcomeBack.HurryResult(turn);
        foreach (var gift in Gifts(run.Level)[giftsBefore..GiftsWon(record.Points)])
            PendingRewards.Grant(turn, Trigger.TournamentMilestone, gift);
    }

    private static int GiftsWon(int points) => GiftGoals.Count(goal => points >= goal);

    /// <summary>
    /// Index of the next goal: 130 points give 3, the goal of 220. From 1800 points on, the count
    /// is 8, so the index is held at the last one, 7.
    /// </summary>
    private static int MissionOf(int points) => Math.Min(GiftsWon(points), GiftGoals.Length - 1);

    /// <summary>
    /// Null without a running tournament or below PointsToEnter, so a player without points has no
    /// rank.
    /// </summary>
    private static int? RankNow(Turn turn) => turn.Player.Tournament.Points is >= PointsToEnter and var points
        && turn.Running(EventKind.Tournament) is { } run ? RoomOf(turn, run).RankOf(points, turn.Now) : null;

    private static Room RoomOf(Turn turn, ScheduledEvent run) => new(turn, run, RivalCount, UsualPoints);

    private static List<RewardDataObject>[] Gifts(int level) =>
    [
        [new("energy", 15)], [Prizes.Coins(level, spins: 30)], [new("energy", 30)], [new("chest", ChestTypes.Common), new("energy", 30)],
        [Prizes.Coins(level, spins: 100)], [new("energy", 80)], [new("chest", ChestTypes.Deluxe), Prizes.Coins(level, spins: 140)],
        [new("energy", 200), new("chest", ChestTypes.Magical)],
    ];

    /// <summary>
    /// The last entry of Top must keep the largest MaxRank, because DescribeEnded takes it as the
    /// limit for sending the full ranking.
    /// </summary>
    private static EndRewards PrizesOf(int level) => new()
    {
        Top =
        [
            new(1, [new("energy", 250), new("chest", ChestTypes.Magical)], []),
            new(2, [new("energy", 170), new("chest", ChestTypes.Deluxe)], []),
            new(3, [new("energy", 120), new("chest", ChestTypes.Common)], []),
            new(10, [new("energy", 80), Prizes.Coins(level, spins: 20)], []),
            new(25, [new("energy", 50)], []),
        ],
        Rest = [Prizes.Coins(level, spins: 5)],
    };

    private static void TellNews(Turn turn, RaidResultDto reply)
    {
        var record = turn.Player.Tournament;
        if (!record.HasNews || turn.Running(EventKind.Tournament) is not { } run) return;
        // Cleared so that a later raid without new points leaves the tournament out of its reply.
        record.HasNews = false;
        reply.Tournament = new()
        {
            IsInLeaderboard = record.Points >= PointsToEnter,
            Rank = RoomOf(turn, run).RankOf(record.Points, turn.Now),
            Points = record.Points,
            IsCompleted = record.Points >= GiftGoals[^1],
            CurrentMissionIndex = MissionOf(record.Points),
            RoomId = run.Id,
        };
    }

    /// <summary>
    /// Gives the player the tournament's prize for his rank. The game shows one result at a time: if an older one waits, the better of
    /// them, with both prizes.
    /// </summary>
    private static void End(Turn turn, ScheduledEvent run)
    {
        var record = turn.Player.Tournament;
        // Copied before the reset below, which lets the next tournament start from 0 points.
        var ended = new EndedTournament(run, record.Points);
        (record.Points, record.HasNews) = (0, false);
        // A player without points gets no prize, and an older result that still waits is left as
        // it is.
        if (ended.Points < PointsToEnter) return;
        int rank = FinalRank(turn, ended);
        var waiting = PendingRewards.TakeBack(turn, Trigger.TournamentEndReward);
        // A smaller rank is better. If a result of rank 12 waits and this one is 4, this one is
        // shown; with 4 and then 12, the earlier stays. Equal ranks favour the newer.
        if (waiting.Count == 0 || record.Ended is not { } earlier || FinalRank(turn, earlier) >= rank) record.Ended = ended;
        // The added prize is for this tournament's rank even if the earlier result is the one
        // shown.
        PendingRewards.Grant(turn, Trigger.TournamentEndReward, Prizes.Together([.. waiting, .. PrizesOf(run.Level).Of(rank)]));
    }

    private static int FinalRank(Turn turn, EndedTournament ended) =>
        RoomOf(turn, ended.Run).RankOf(ended.Points, ended.Run.EndsAt);

    /// <summary>Tells the missions the player's rank when he collects the tournament's prize.</summary>
    private static void CountRank(Turn turn, RewardData collected)
    {
        // After two results were merged, Ended is the better one, so the collection counts once,
        // with that rank.
        if (collected.RewardTrigger == (int)Trigger.TournamentEndReward && turn.Player.Tournament.Ended is { } ended)
            turn.Count(PlayerAction.FinishTournament, FinalRank(turn, ended));
    }

    private static PlayerTournamentConfigExternal Describe(Turn turn)
    {
        if (turn.Running(EventKind.Tournament) is not { } run) return new() { ServerTime = turn.Now };
        var (points, room) = (turn.Player.Tournament.Points, RoomOf(turn, run));
        return new()
        {
            IsAvailable = true,
            ServerTime = turn.Now,
            FloatingIconOrder = IconOrders.Contest,
            Config = DescribeRules(run),
            Player = new()
            {
                IsInLeaderboard = points >= PointsToEnter,
                Leaderboard = Rankings.OfRoom(turn, room, points, static (row, score) => row.Points = score),
                Rank = room.RankOf(points, turn.Now),
                Points = points,
                IsCompleted = points >= GiftGoals[^1],
                CurrentMissionIndex = MissionOf(points),
                RoomId = run.Id,
            },
        };
    }

    /// <summary>
    /// The client is told an end that is later by Millis.ClientBuffer, while final ranks use the
    /// run's own EndsAt.
    /// </summary>
    private static TournamentConfigExternal DescribeRules(ScheduledEvent run) => new()
    {
        Id = run.Id,
        Type = run.InTurn(Types),
        Missions = [.. GiftGoals.Zip(Gifts(run.Level), (goal, gift) => new PlayerMission(0, goal, [new(goal, gift, null)]))],
        MinPointsToEnterLeaderboard = PointsToEnter,
        EndsAt = run.EndsAt + Millis.ClientBuffer,
        EndRewards = PrizesOf(run.Level),
        PointsOnSabotageMiss = OnSabotageMiss,
        PointsOnSabotageHit = OnSabotageHit,
        PointsOnHeistRegular = OnHeist,
        PointsOnHeistPerfect = OnPerfectHeist,
    };

    /// <summary>Returns the final ranking. A player whose rank was too low for a prize only learns his rank.</summary>
    private static OldTournamentResultResponse DescribeEnded(Turn turn)
    {
        if (turn.Player.Tournament.Ended is not var (run, points)) return new();
        var (room, prizes) = (RoomOf(turn, run), PrizesOf(run.Level));
        int rank = room.RankOf(points, run.EndsAt);
        // Rank 25 still gets the ranking and the prize table; from 26 on, Tournament is null and
        // FinalRanking isn't called.
        return new()
        {
            IsSuccess = true,
            Tournament = rank <= prizes.Top[^1].MaxRank ? new(run.InTurn(Types), FinalRanking(), prizes) : null,
            Player = new(points, rank, run.Id),
            State = States.Of(turn),
        };

        List<LeaderboardElementV2> FinalRanking() => Rankings.OfRoom(turn, room, points, static (row, score) => row.Points = score);
    }
}
