using Bistro.GameServer.Rewards;
using Bistro.Wire;
using static Bistro.Wire.TeamChatMessageType;

namespace Bistro.GameServer.Social;

/// <summary>How players join and leave a team, and which members may decide about it.</summary>
public static class TeamMembers
{
    /// <summary>How many players can apply to a team at the same time. More would fill its chat.</summary>
    private const int MostApplicants = 20;

    public static void Register(Rulebook rules)
    {
        rules.Get("team/{teamId}/join", 1, JoinOrApply);
        rules.Get("team/leave", 1, LeaveTeam);
        rules.Get("team/accept-join-request/{playerId}", 1, (turn, id) => Evaluate(turn, id, isAccepted: true));
        rules.Get("team/reject-join-request/{playerId}", 1, (turn, id) => Evaluate(turn, id, isAccepted: false));
        rules.Get("team/promote/{playerId}", 1, (turn, id) => ChangeRole(turn, id, TeamRole.Member, TeamRole.CoLeader));
        rules.Get("team/demote/{playerId}", 1, (turn, id) => ChangeRole(turn, id, TeamRole.CoLeader, TeamRole.Member));
        rules.Get("team/kick/{playerId}", 1, Kick);
        rules.OnCatchUp += ReplaceAbsentLeader;
        rules.OnDelete += turn =>
        {
            LeaveTeam(turn);
            Withdraw(turn);
        };
    }

    public static bool HasPlaceFor(TeamRecord team, int stars) => !team.IsFull && stars >= team.RequiredStars;

    public static void Admit(Clubhouse house, string playerId, int role = TeamRole.Member)
    {
        house.Team.Members.Add(new() { Id = playerId, Role = role, JoinedAt = house.Now });
        house.Post(Join, playerId);
        if (house.World.TurnOf(playerId) is not { } turn) return;

        var own = turn.Player.Team;
        Withdraw(turn);
        (own.TeamId, own.WasRemoved) = (house.Team.Id, false);
        if (role == TeamRole.Leader) return;
        TeamLife.Welcome(house);
        if (own.HasJoinGift) return;
        own.HasJoinGift = true;
        PendingRewards.Grant(turn, Trigger.TeamJoin, new("energy", 25), Prizes.Coins(turn, spins: 10));
    }

    /// <summary>Answers an application. Fails if there is none, or if the applicant is accepted and the team is full.</summary>
    public static bool Answer(Clubhouse house, string applicantId, bool isAccepted)
    {
        // Loading the applicant makes up for the time since his last visit. Another team may have admitted him in it.
        var applicant = house.World.TurnOf(applicantId);
        if (house.FindRequest(JoinRequest, applicantId) is not { } application || isAccepted && house.Team.IsFull) return false;
        house.Delete(application);
        applicant?.Player.Team.Applications.Remove(house.Team.Id);
        if (isAccepted) Admit(house, applicantId);
        return true;
    }

    private static TeamJoinLeaveResponse JoinOrApply(Turn turn, string teamId)
    {
        if (!Teams.AreOpenTo(turn) || Teams.Of(turn) != null || Teams.Find(turn, teamId) is not { } team) return new(false);
        var house = new Clubhouse(turn.World, team, turn.Now);
        TeamLife.Wake(house);
        if (!HasPlaceFor(team, turn.Player.Wallet.Star)) return new(false);
        if (team.IsOpen) Admit(house, turn.Player.Id);
        else if (!TryApply(turn, house)) return new(false);
        return new(true, Teams.Describe(turn));
    }

    /// <summary>Withdraws all the player's applications to teams.</summary>
    private static void Withdraw(Turn turn)
    {
        foreach (string teamId in turn.Player.Team.Applications)
            if (Teams.Enter(turn.World, teamId) is { } house) house.Delete(house.FindRequest(JoinRequest, turn.Player.Id));
        turn.Player.Team.Applications = [];
    }

    private static bool TryApply(Turn turn, Clubhouse house)
    {
        var applications = turn.Player.Team.Applications;
        if (applications.Contains(house.Team.Id)) return true;
        if (house.Applicants.Count >= MostApplicants) return false;
        applications.Add(house.Team.Id);
        house.Post(JoinRequest, turn.Player.Id);
        TeamLife.Consider(house, turn.Player.Id);
        return true;
    }

    private static TeamJoinLeaveResponse LeaveTeam(Turn turn)
    {
        if (Teams.Of(turn) is not { } house) return new(false);
        // This comes first. Otherwise the player's game would take the message about his leaving for a removal by the leader.
        house.ShowOut(turn.Player.Id);
        Remove(house, house.Team.Find(turn.Player.Id)!);
        return new(true, Teams.Describe(turn));
    }

    private static TeamChangeResponse Evaluate(Turn turn, string applicantId, bool isAccepted)
    {
        if (LedBy(turn, TeamRole.CoLeader) is not { } house || !Answer(house, applicantId, isAccepted)) return new(false);
        if (!isAccepted) TeamLife.KeepStrangersAway(house);
        return new(true, Teams.Describe(turn));
    }

    private static PromoteDemoteKickResponse ChangeRole(Turn turn, string memberId, int from, int to)
    {
        if (LedBy(turn, TeamRole.Leader) is not { } house || house.Team.Find(memberId) is not { } member || member.Role != from)
            return new(false);
        house.SetRole(member, to);
        return new(true, new(memberId, to));
    }

    private static PromoteDemoteKickResponse Kick(Turn turn, string memberId)
    {
        if (LedBy(turn, TeamRole.CoLeader) is not { } house || house.Team.Find(memberId) is not { Role: TeamRole.Member } member)
            return new(false);
        Remove(house, member);
        TeamLife.KeepStrangersAway(house);
        house.World.TurnOf(memberId)?.Player.Team.WasRemoved = true;
        house.ShowOut(memberId);
        return new(true, new(memberId, member.Role));
    }

    /// <summary>Returns the player's team if he has at least the given role in it, or null.</summary>
    private static Clubhouse? LedBy(Turn turn, int role) =>
        Teams.Of(turn) is { } house && house.Team.Find(turn.Player.Id)!.Role >= role ? house : null;

    private static void Remove(Clubhouse house, TeamMember member)
    {
        var team = house.Team;
        if (house.World.TurnOf(member.Id) is { } turn)
        {
            (turn.Player.Team.TeamId, turn.Player.Team.News) = (null, []);
            TeamTournaments.PayUncollected(turn);
        }
        team.Members.Remove(member);
        house.Delete(house.FindRequest(EnergyRequest, member.Id));
        house.Delete(house.FindRequest(CardRequest, member.Id));
        house.Post(Leave, member.Id);
        if (team.Members.Count == 0) Dissolve(house);
        else if (member.Role == TeamRole.Leader) HandOver(house);
    }

    /// <summary>Chooses the next leader: a co-leader before others, then a real player, then the member who joined first.</summary>
    private static void HandOver(Clubhouse house)
    {
        house.SetRole(house.Team.Members.MaxBy(heir => (heir.Role, !heir.IsSimulated, -heir.JoinedAt))!, TeamRole.Leader);
        foreach (string applicantId in house.Applicants) TeamLife.Consider(house, applicantId);
    }

    /// <summary>Replaces a leader who is absent for long by a real member who still plays, a co-leader first.</summary>
    private static void ReplaceAbsentLeader(Turn turn)
    {
        if (Teams.Of(turn) is not { Team.Leader: { IsSimulated: false } leader } house || leader.Id == turn.Player.Id || house.Plays(leader))
            return;
        if (house.Team.Members.Where(house.Plays).MaxBy(heir => (heir.Role, -heir.JoinedAt)) is not { } heir) return;
        house.SetRole(leader, TeamRole.CoLeader);
        house.SetRole(heir, TeamRole.Leader);
    }

    private static void Dissolve(Clubhouse house)
    {
        foreach (string applicantId in house.Applicants) Answer(house, applicantId, isAccepted: false);
        house.World.Records.Remove<TeamRecord>(house.Team.Id);
        house.World.Records.Remove<TeamChatRecord>(house.Team.Id);
    }
}
