using Bistro.GameServer.Calendar;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

public sealed class TeamTournamentRecord
{
    /// <summary>
    /// How many points for the team tournament the player's current raid has brought. 0 once the game has been told of them.
    /// </summary>
    public int NewPoints { get; set; }

    /// <summary>The final rankings of the last team tournament. They are kept until the player collects his prizes.</summary>
    public OldTeamTournamentResponse? Ended { get; set; }

    /// <summary>The ids of the gifts that the player has taken from messages about the running tournament.</summary>
    public List<string> ClaimedPromotions { get; set; } = [];
}

/// <summary>
/// In a team tournament, ten teams compete for three days with the points of their members' raids. There are prizes for the team's rank and
/// for the player's rank in it. The bet doesn't count, so that one large raid can't win.
/// </summary>
public static class TeamTournaments
{
    public const int PointsToParticipate = 10;

    private const int RivalCount = 9;

    /// <summary>How many points a simulated member usually wins, and how many a real player wins with his free energy.</summary>
    private const int UsualMatePoints = 90, UsualPlayerPoints = 800;

    /// <summary>
    /// The other teams also get what the player's friends won last time, except for this many points. So each friend helps, however little
    /// he plays.
    /// </summary>
    private const int LeadByFriends = 200;

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.TeamTournament, ended: End);
        rules.Get("team-tournament", 1, turn => Describe(turn) with { State = States.Of(turn) });
        rules.Get("team-tournament/old", 1, DescribeEnded);
        rules.Post("promotion/{promotionId}/claim", 1, Claim);
        rules.OnCount += (turn, action, _) => AddPoints(turn, Tournaments.PointsFor(action));
        rules.OnRaidReply += TellNews;
        rules.OnCatchUp += CatchUp;
    }

    /// <summary>Adds points to the player's points in the team tournament. After a change of team, they start at 0 again.</summary>
    public static void AddPoints(Turn turn, int points)
    {
        if (points == 0 || turn.Running(EventKind.TeamTournament) is not { } run || Teams.Of(turn) is not { } house) return;
        var scores = house.Team.Find(turn.Player.Id)!.Points ??= [];
        // Three are kept: a team mate who comes back only now still sees how the last one ended, and that depends on the one before.
        if (!scores.ContainsKey(run.Id) && scores.Count > 2) scores.Remove(scores.Keys.Min(StringComparer.Ordinal)!);
        scores[run.Id] = scores.GetValueOrDefault(run.Id) + points;
        turn.Player.TeamTournament.NewPoints += points;
    }

    public static TeamTournament Describe(Turn turn)
    {
        if (turn.Running(EventKind.TeamTournament) is not { } run || Teams.Of(turn) is not { } house) return new(false);
        Announce(house, run);
        return new(true, Standings(turn, house.Team, run, turn.Now));
    }

    private static OldTeamTournamentResponse DescribeEnded(Turn turn)
    {
        if (turn.Player.TeamTournament.Ended is not { } ended) return new() { Data = RulesOf(turn, turn.Level) };
        ended.PlayerLeaderboard = ended.PlayerLeaderboard?.ConvertAll(row =>
        {
            var (name, image) = Rivals.Identify(turn.World, row.Id, new(row.Name, row.Image));
            return row with { Name = name, Image = image };
        });
        return ended;
    }

    /// <summary>
    /// Pays out prizes that weren't collected, without showing them. The team screen can show only those of one tournament.
    /// </summary>
    public static void PayUncollected(Turn turn)
    {
        PendingRewards.PayUncollected(turn, Trigger.TeamTournamentTeamRankReward);
        PendingRewards.PayUncollected(turn, Trigger.TeamTournamentPlayerRankReward);
    }

    private static TournamentData RulesOf(Turn turn, int level) => new()
    {
        RoomMaxPopulation = RivalCount + 1, PointsToParticipate = PointsToParticipate,
        PointsOnHeist = Tournaments.OnHeist, PointsOnHeistPerfect = Tournaments.OnPerfectHeist,
        PointsOnSabotageHit = Tournaments.OnSabotageHit, PointsOnSabotageBlocked = Tournaments.OnSabotageMiss,
        TeamRanks =
        [
            Band(1, 1, new("energy", 200),
                TeamChat.OwnsEmote(turn, TeamChat.RareEmote) ? new("chest", ChestTypes.Deluxe) : new("emote", TeamChat.RareEmote)),
            Band(2, 2, new("energy", 120), new("chest", ChestTypes.Common)),
            Band(3, 3, new("energy", 80), Prizes.Coins(level, spins: 20)),
            Band(4, 6, new RewardDataObject("energy", 40)),
            Band(7, RivalCount + 1, Prizes.Coins(level, spins: 10)),
        ],
        PlayerRanks =
        [
            Band(1, 1, new("energy", 50), new("chest", ChestTypes.Common)),
            Band(2, 3, new RewardDataObject("energy", 30)),
            Band(4, 10, Prizes.Coins(level, spins: 15)),
        ],
    };

    private static RankData Band(int from, int to, params List<RewardDataObject> rewards) =>
        new() { MinRank = from, MaxRank = to, Rewards = rewards };

    private static Tournament Standings(Turn turn, TeamRecord team, ScheduledEvent run, long time)
    {
        // If points are equal, the player and his team come first.
        var members = team.Members.Select(member => (member.Id, Points: PointsOf(turn.World, member, run, time)))
            .OrderByDescending(row => (row.Points, row.Id == turn.Player.Id)).ToList();
        int own = members.Find(row => row.Id == turn.Player.Id).Points, total = members.Sum(row => row.Points);
        var teams = RivalsOf(turn, team, run, time).Prepend((Team: team, Points: total)).OrderByDescending(row => row.Points);
        return new()
        {
            EventId = run.Id, EventEndsAt = run.EndsAt, RoomId = $"{run.Id}-{team.Id}", Data = RulesOf(turn, run.Level),
            IsPlayerParticipating = own >= PointsToParticipate, PlayerPoints = own, TeamPoints = total,
            TeamLeaderboard =
            [
                .. teams.Select((row, index) =>
                    new OldTeamLeaderboardEntry(row.Team.Id, index + 1, row.Points, row.Team.Name, row.Team.Badge, row.Team.Members.Count)),
            ],
            PlayerLeaderboard =
            [
                .. members.Select((row, index) =>
                {
                    var (name, image) = Rivals.Identify(turn.World, row.Id);
                    return new PlayerLeaderboardEntry(index + 1, row.Points, row.Id, name, image);
                }),
            ],
        };
    }

    private static int PointsOf(GameWorld world, TeamMember member, ScheduledEvent run, long time)
    {
        if (SimulatedPlayers.IndexOf(member.Id) is not { } index) return member.Points?.GetValueOrDefault(run.Id) ?? 0;
        var dice = world.DiceFor("team tournament mate", index, run.StartsAt);
        double zeal = dice.NextDouble();
        var runner = Runner(run, (long)(3 * UsualMatePoints * zeal * zeal), dice);
        return (int)Math.Max(0, runner.ScoreAt(time) - runner.ScoreAt(member.JoinedAt));
    }

    /// <summary>
    /// Chooses the other teams of a tournament and their points. These are so close to the points of the simulated members that the
    /// player's raids decide the rank. Simulated members who joined late count here as if they had been in the team from the start.
    /// Otherwise, every new team would win.
    /// </summary>
    private static IEnumerable<(TeamRecord Team, int Points)> RivalsOf(Turn turn, TeamRecord team, ScheduledEvent run, long time)
    {
        SimulatedTeams.FoundOnce(turn.World);
        var dice = turn.World.DiceFor($"team tournament {team.Id}", run.StartsAt);
        int mates = team.Members.Where(member => member.IsSimulated).Sum(member => PointsOf(turn.World, member, run, run.EndsAt));
        string[] ids = [.. Enumerable.Range(0, SimulatedTeams.Count).Select(SimulatedTeams.IdOf).Where(id => id != team.Id)];
        dice.Shuffle(ids);
        // Some tournaments are half as hard as usual and some twice, so that the same player isn't always first or always second.
        double effort = UsualPlayerPoints * Math.Pow(2, 2 * dice.NextDouble() - 1);
        int friends = Math.Max(0, LastPointsOfFriends(team, run) - LeadByFriends);
        foreach (var (place, id) in ids.Take(RivalCount).Index())
        {
            double lead = (place + dice.NextDouble()) / RivalCount;
            long final = (long)(mates * (0.85 + 0.2 * lead) + effort * (0.1 + 1.2 * lead * lead) + friends * lead);
            yield return (turn.Shared.Find<TeamRecord>(id)!, (int)Runner(run, final, dice).ScoreAt(time));
        }
    }

    /// <summary>
    /// Returns how many points the real members won in the last tournament, apart from the best of them. Those of the present one don't
    /// count, because the points of the other teams would jump with each raid.
    /// </summary>
    private static int LastPointsOfFriends(TeamRecord team, ScheduledEvent run)
    {
        // There is no pause between two tournaments.
        string last = (run with { StartsAt = run.StartsAt - (run.EndsAt - run.StartsAt) }).Id;
        return team.Members.Select(member => member.Points?.GetValueOrDefault(last) ?? 0).OrderDescending().Skip(1).Sum();
    }

    private static RoomMember Runner(ScheduledEvent run, long finalScore, Random dice) =>
        new(0, finalScore, run, WakesAt: dice.NextInt64(Millis.Day), Pace: 0.85 + 0.3 * dice.NextDouble());

    private static void TellNews(Turn turn, RaidResultDto reply)
    {
        var record = turn.Player.TeamTournament;
        if (record.NewPoints > 0) (reply.TeamTournament, record.NewPoints) = (new() { PointsEarned = record.NewPoints }, 0);
    }

    private static void CatchUp(Turn turn)
    {
        if (!turn.Player.Rewards.Pending.Exists(bundle => bundle.RewardTrigger == (int)Trigger.TeamTournamentTeamRankReward))
            turn.Player.TeamTournament.Ended = null;
        if (turn.Running(EventKind.TeamTournament) is { } run && Teams.Of(turn) is { } house) Announce(house, run);
    }

    /// <summary>
    /// Posts a message with a gift into the team's chat when a member first looks during the tournament, and another on the last day.
    /// Before the first, it deletes the messages of the last tournament and announces its end.
    /// </summary>
    private static void Announce(Clubhouse house, ScheduledEvent run)
    {
        bool isLastDay = house.Now >= run.EndsAt - Millis.Day;
        var (start, team) = ($"{run.Id}-start", house.Team);
        string notice = isLastDay ? $"{run.Id}-finish" : start;
        if (team.LastNotice == notice || team.IsCatchingUp) return;
        TeamLife.CatchUp(house);
        if (team.LastNotice != null && team.LastNotice != start)
        {
            foreach (var old in house.Messages.FindAll(message => message.Promotion != null)) house.Delete(old);
            new Clubhouse(house.World, team, run.StartsAt).Post(TeamChatMessageType.TeamMissionEnd, null);
        }
        var type = team.LastNotice == start ? TeamChatMessageType.TeamMissionChange : TeamChatMessageType.TeamMissionStart;
        house.Post(type, null, new() { Promotion = new() { Id = notice, Rewards = [new("energy", 10)] } });
        team.LastNotice = notice;
    }

    private static ClaimPromotionResponse Claim(Turn turn, string promotionId)
    {
        var claimed = turn.Player.TeamTournament.ClaimedPromotions;
        if (turn.Running(EventKind.TeamTournament) is not { } run || Teams.Of(turn) is not { } house || claimed.Contains(promotionId)
            || PointsOf(turn.World, house.Team.Find(turn.Player.Id)!, run, turn.Now) < PointsToParticipate
            || house.Messages.Find(message => message.Promotion?.Id == promotionId) is not { } notice)
            return new(false);
        claimed.Add(promotionId);
        PendingRewards.Grant(turn, Trigger.TeamChatReward, [.. notice.Promotion!.Rewards]);
        return new(true, States.Of(turn));
    }

    private static void End(Turn turn, ScheduledEvent run)
    {
        var record = turn.Player.TeamTournament;
        (record.NewPoints, record.ClaimedPromotions) = (0, []);
        if (Teams.Of(turn)?.Team is not { } team || Standings(turn, team, run, run.EndsAt) is not { IsPlayerParticipating: true } result)
            return;
        PayUncollected(turn);
        record.Ended = result;
        Pay(Trigger.TeamTournamentTeamRankReward, result.Data.TeamRanks, result.TeamLeaderboard!.Find(row => row.Id == team.Id)!.Rank);
        Pay(Trigger.TeamTournamentPlayerRankReward, result.Data.PlayerRanks,
            result.PlayerLeaderboard!.Find(row => row.Id == turn.Player.Id)!.Rank);

        void Pay(Trigger trigger, List<RankData> bands, int rank)
        {
            if (bands.Find(band => band.MaxRank >= rank) is { } band) PendingRewards.Grant(turn, trigger, [.. band.Rewards]);
        }
    }
}
