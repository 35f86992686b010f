using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>Reports to analytics what the player does in a team, and what the team does for him.</summary>
public sealed class TeamAnalytics : AnalyticsEvents
{
    public TeamConfig TeamConfig = null!;
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public StringVariable PlayerId = null!;
    public IntVariable PlayerStar = null!, PlayerEnergy = null!;
    public LongVariable PlayerCoin = null!;

    private string appliedTo = "";

    private Team Team => TeamConfig.Team;
    private (string, EventValue) Score => ("score", PlayerStar.Value);
    private (string, EventValue) Members => ("members", Team.Members.Count);
    private (string, EventValue) OwnRole => ("member_type", Team.GetPlayerRole(PlayerId.Value));
    private (string, EventValue)[] OwnTeam => [.. Naming(Team), ("team_type", Team.IsOpen ? "open" : "closed")];

    public void CreateTeam() => Send("create_team", () =>
    [
        .. OwnTeam, ("team_description", Team.Description), ("team_logo", Team.Badge), Level, Score, ("star_limit", Team.RequiredStars),
        ("cost", TeamConfig.TeamCreationPrice),
    ]);

    public void ApplyTeam(string teamId)
    {
        appliedTo = teamId;
        ReportApplication();
    }

    /// <summary>
    /// Reports to analytics that the player has applied to a team. If the team's details aren't known yet, this waits until the server has
    /// sent them.
    /// </summary>
    [Hears("ResponseTeamGetById")]
    public void ReportApplication()
    {
        if (!TeamConfig.AllTeams.TryGetValue(appliedTo, out var team)) return;
        appliedTo = "";
        Send("apply_team", () => [.. Naming(team), Level, Score, ("required_score", team.RequiredStars)]);
    }

    public void JoinTeam() => Send("join_team", () => [.. Naming(Team), Members, Level, Score, ("required_score", Team.RequiredStars)]);

    /// <summary>Reports the answer to an applicant. If he was rejected, his stars aren't known and count as 0.</summary>
    public void EvaluateMember(string applicantId, bool isAccepted) => Send("evaluate_member", () =>
    [
        .. Naming(Team), ("isAccepted", $"{isAccepted}"), ("applied_member", applicantId),
        ("applied_member_score", Team.DictionaryMembers.GetValueOrDefault(applicantId)?.Star ?? 0),
    ]);

    public void LeaveTeam(bool isKicked) => Send("leave_team", () => [.. OwnTeam, Level, Score, OwnRole, ("is_kicked", isKicked ? 1 : 0)]);

    public void PromoteMember(string id) => Send("promote_member", () => [.. OwnTeam, Members, .. WithScore("promoted_member", id)]);

    public void DemoteMember(string id) => Send("demote_member", () => [.. OwnTeam, Members, .. WithScore("demoted_member", id)]);

    public void KickMember(string id) => Send("kick_member", () =>
        [.. OwnTeam, OwnRole, .. WithScore("kicked_member", id), ("kicked_member_type", Team.GetPlayerRole(id))]);

    public void RequestTeamHelp(string type, int value) => Send("request_team_help", () => Help(type, value));

    public void RequestTeamHelpCard(string type, string cardName) => Guard(() => RequestTeamHelp(type, ValueOf(cardName)));

    public void DonateTeamHelp(string type, int value, string requesterId) =>
        Send("donate_team_help", () => [.. Help(type, value), .. WithRole("donated_member", requesterId)]);

    public void DonateTeamHelpCard(string type, string cardName, string requesterId) =>
        Guard(() => DonateTeamHelp(type, ValueOf(cardName), requesterId));

    public void ReceiveTeamHelp(string type, int value, ChatMessage request) =>
        Send("receive_team_help", () => [.. Help(type, value), .. WithRole("donating_member", request.CurrentHelpers[^1])]);

    public void ReceiveTeamHelpCard(string type, string cardName, ChatMessage request) =>
        Guard(() => ReceiveTeamHelp(type, ValueOf(cardName), request));

    public void ClaimTeamOffer(string type, int value, string buyerId) =>
        Send("claim_team_offer", () => [.. Help(type, value), .. WithRole("donated_member", buyerId)]);

    public void TeamTournamentEnd() => Send("team_tournament_end", () =>
    {
        var tournament = TeamTournamentConfig;
        var teams = tournament.LeaderboardTeamDatabase;
        var player = tournament.LeaderboardTeamPlayerDatabase.LeaderboardTeamPlayersMap[PlayerId.Value];
        return
        [
            ("energy", PlayerEnergy.Value), ("coin", PlayerCoin.Value), Level, ("room_id", tournament.RoomId),
            ("tournament_name", tournament.TournamentType), ("competitors_numbers", teams.GetItemCount()),
            ("collected_items", player.Points), ("team_id", Team.Id), ("team_name", Team.Name),
            ("team_rank", teams.LeaderboardTeamMap[Team.Id].Rank), ("inside_team_rank", player.Rank),
        ];
    });

    private static (string, EventValue)[] Naming(Team team) => [("team_name", team.Name), ("team_id", team.Id)];

    private static int ValueOf(string cardName) => CardId.Parse(cardName).RewardValue;

    private (string, EventValue)[] Help(string type, int value) => [.. OwnTeam, ("type", type), ("value", value)];

    private (string, EventValue)[] Member(string key, string id) => [(key, id), ($"{key}_rank", Team.DictionaryMembers[id].Rank)];

    private (string, EventValue)[] WithScore(string key, string id) =>
        [.. Member(key, id), ($"{key}_score", Team.DictionaryMembers[id].Star)];

    private (string, EventValue)[] WithRole(string key, string id) => [.. Member(key, id), ($"{key}_type", Team.GetPlayerRole(id))];
}
