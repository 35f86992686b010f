using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>Sends the requests to find, found, join and lead teams. Each takes its values from the variables of this class.</summary>
public sealed partial class WebTeamManager : HttpClientBase
{
    private const int ApiVersion = 1;

    public TeamConfig TeamConfig = null!;
    public TeamConfigReader TeamConfigReader = null!;
    public TeamAnalytics TeamAnalytics = null!;
    public PlayerStateHandler PlayerStateHandler = null!;
    public VisiblePanels VisiblePanels = null!;
    public StringVariable ID_Popup_Team = null!;
    public LeaderboardTeamDatabase LeaderboardTeamDatabaseSearch = null!, LeaderboardTeamDatabaseSearchBase = null!;
    public LeaderboardTeamDatabase LeaderboardTeamDatabaseGlobal = null!, LeaderboardTeamDatabaseCountry = null!;
    public StringVariable TeamSearchString = null!, SelectedTeamId = null!, OtherTeamMemberId = null!, CurrentTeamId = null!;
    public GameEvent ResponseTeamSearch = null!, ResponseTeamLeaderboards = null!, ResponseTeamGetById = null!, ResponseTeamConfig = null!;
    public GameEvent ResponseTeamCreate = null!, ResponseTeamEdit = null!, ResponseTeamJoinRequest = null!;
    public GameEvent ResponseTeamLeaveRequest = null!;
    public GameEvent ResponseTeamAcceptJoinRequest = null!, ResponseTeamRejectJoinRequest = null!, ResponseEmotesConfig = null!;
    public GameEvent ResponseTeamMemberPromote = null!, ResponseTeamMemberDemote = null!, ResponseTeamMemberKick = null!;
    public GameEvent RequestPlayerState = null!, RequestCollectPendingRewardsTeamJoin = null!;

    private bool isJoinGiftAwaited;
    private string lastTeamId = "";

    [Hears("RequestTeamSearch")]
    public void RequestTeamSearch() =>
        Get<List<TeamLeaderboardEntry>>($"team/search?q={Uri.EscapeDataString(TeamSearchString.Value)}", ResponseTeamSearch, rows =>
        {
            TeamConfigReader.ParseTeamRows(rows, LeaderboardTeamDatabaseSearch, hasInfoButtons: true);
            if (LeaderboardTeamDatabaseSearchBase.GetItemCount() == 0)
                TeamConfigReader.ParseTeamRows(rows, LeaderboardTeamDatabaseSearchBase, hasInfoButtons: true);
        });

    [Hears("RequestLeaderboards")]
    public void RequestTeamLeaderboards() => Get<FullTeamsLeaderboardResponse>("team/leaderboard", ResponseTeamLeaderboards, reply =>
    {
        TeamConfigReader.ParseTeamRows(reply.CountryLeaderboard, LeaderboardTeamDatabaseCountry, hasInfoButtons: false);
        TeamConfigReader.ParseTeamRows(reply.GlobalLeaderboard, LeaderboardTeamDatabaseGlobal, hasInfoButtons: false);
    });

    [Hears("RequestTeamGetById")]
    public void RequestTeamGetById() => Get<GetTeamDataResponse>(PathTo("team/{0}", SelectedTeamId.Value), ResponseTeamGetById, reply =>
    {
        if (reply is not { IsSuccess: true, Team: { } data }) return;
        var team = TeamConfigReader.ParseTeam(data);
        if (!TeamConfig.IsInTeam && team.DictionaryMembers.ContainsKey(PlayerId.Value)) RequestTeamConfig();
    });

    [Hears("OnButtonClickedOpenTeamPanel")]
    public void ObserveOnButtonClickedOpenTeamPanel() => RequestTeamConfig(isPlayerWaiting: true);

    [Hears("RequestTeamConfig"), Hears("PlayerKickedFromTeam")]
    public void RequestTeamConfig() => RequestTeamConfig(isPlayerWaiting: false);

    /// <summary>Fetches the team when a reply shows that the player has come into a team, or was removed from his.</summary>
    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void FollowMembership()
    {
        if (CurrentTeamId.Value == lastTeamId) return;
        lastTeamId = CurrentTeamId.Value;
        if (lastTeamId == (TeamConfig.IsInTeam ? TeamConfig.Team.Id : "")) return;
        // Elsewhere the gift for joining would interrupt the player. The team screen gives it when it opens.
        RequestTeamConfig(isPlayerWaiting: false, takesJoinGift: VisiblePanels.Contains(ID_Popup_Team));
    }

    [Hears("RequestTeamConfigIfInTeam")]
    public void RequestTeamConfigIfInTeam()
    {
        if (TeamConfig.IsInTeam) RequestTeamConfig();
    }

    /// <summary>Founds a team. After a refusal, fetches the player's team, as another one may have accepted him meanwhile.</summary>
    [Hears("RequestTeamCreate")]
    public void RequestTeamCreate()
    {
        var team = TeamConfig.Team;
        Post("team/create", new RequestTeamCreate(team.Name, team.Description, team.Badge, team.IsOpen, team.RequiredStars), answer =>
        {
            if (answer.Read<TeamChangeResponse>() is not { IsSuccess: true } reply)
            {
                RequestTeamConfig();
                return;
            }
            Parse(reply.Team);
            PlayerStateHandler.Apply(reply.State);
            TeamAnalytics.CreateTeam();
            ResponseTeamCreate.Raise();
        });
    }

    [Hears("RequestTeamEdit")]
    public void RequestTeamEdit()
    {
        var team = TeamConfig.Team;
        var values = new RequestTeamEdit(team.Description, team.Badge, team.IsOpen, team.RequiredStars);
        Post("team/edit", values, ThenRaise<TeamChangeResponse>(reply =>
        {
            if (reply.IsSuccess) Parse(reply.Team);
        }, ResponseTeamEdit));
    }

    [Hears("RequestTeamJoinRequest")]
    public void RequestTeamJoin()
    {
        // When a reply comes, the variables may name another team or player, here and below.
        string teamId = SelectedTeamId.Value;
        Get<TeamJoinLeaveResponse>(PathTo("team/{0}/join", teamId), ResponseTeamJoinRequest, reply =>
        {
            TeamConfig.TeamIdsWithPendingApplication.Remove(teamId);
            if (!reply.IsSuccess)
            {
                RequestTeamConfig();
                return;
            }
            TeamConfig.TeamIdsWithPendingApplication.Add(teamId);
            Parse(reply.PlayerTeamConfig);
            if (!TeamConfig.IsInTeam) TeamAnalytics.ApplyTeam(teamId);
            else
            {
                TeamAnalytics.JoinTeam();
                ExpectJoinGift();
            }
        });
    }

    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void CollectJoinGift()
    {
        if (!isJoinGiftAwaited) return;
        isJoinGiftAwaited = false;
        RequestCollectPendingRewardsTeamJoin.Raise();
    }

    [Hears("RequestTeamLeave")]
    public void RequestTeamLeave()
    {
        TeamAnalytics.LeaveTeam(isKicked: false);
        Get<TeamJoinLeaveResponse>("team/leave", ResponseTeamLeaveRequest, reply =>
        {
            if (!reply.IsSuccess) return;
            TeamConfig.TeamIdsWithPendingApplication.Clear();
            Parse(reply.PlayerTeamConfig);
        });
    }

    [Hears("RequestTeamAcceptJoinRequest")]
    public void RequestTeamAcceptJoinRequest() => Evaluate("team/accept-join-request/{0}", isAccepted: true, ResponseTeamAcceptJoinRequest);

    [Hears("RequestTeamRejectJoinRequest")]
    public void RequestTeamRejectJoinRequest() =>
        Evaluate("team/reject-join-request/{0}", isAccepted: false, ResponseTeamRejectJoinRequest);

    [Hears("RequestTeamMemberPromote")]
    public void RequestTeamMemberPromote() => ChangeRole("team/promote/{0}", TeamAnalytics.PromoteMember, ResponseTeamMemberPromote);

    [Hears("RequestTeamMemberDemote")]
    public void RequestTeamMemberDemote() => ChangeRole("team/demote/{0}", TeamAnalytics.DemoteMember, ResponseTeamMemberDemote);

    [Hears("RequestTeamMemberKick")]
    public void RequestTeamMemberKick()
    {
        TeamAnalytics.KickMember(OtherTeamMemberId.Value);
        Get<PromoteDemoteKickResponse>(PathTo("team/kick/{0}", OtherTeamMemberId.Value), ResponseTeamMemberKick, reply =>
        {
            if (reply is { IsSuccess: true, Player: { } player }) TeamConfig.Team.RemoveAndSortTeamMembers(player.Id);
        });
    }

    [Hears("RequestEmotesConfig")]
    public void RequestEmotesConfig() => SendPostRequest("emotes", ApiVersion, null, isSequential: true,
        ThenRaise<EmotesConfig>(TeamConfigReader.ParseEmotesConfig, ResponseEmotesConfig));

    private void RequestTeamConfig(bool isPlayerWaiting, bool takesJoinGift = true) =>
        Get<GetPlayerTeamConfigResponse>("team", ResponseTeamConfig, config =>
        {
            bool wasInTeam = TeamConfig.IsInTeam;
            TeamConfigReader.ParseTeamConfig(config);
            if (!wasInTeam && TeamConfig.IsInTeam && takesJoinGift) ExpectJoinGift();
        }, isPlayerWaiting);

    /// <summary>Returns the path of a request with the id in the place of "{0}". Null if the id can't be part of a path.</summary>
    private static string? PathTo(string pattern, string id) => PathSegment(id) is { } segment ? pattern.Replace("{0}", segment) : null;

    /// <summary>Asks for the player's state, which brings the gift for joining a team for the first time.</summary>
    private void ExpectJoinGift()
    {
        isJoinGiftAwaited = true;
        RequestPlayerState.Raise();
    }

    private void Evaluate(string pattern, bool isAccepted, GameEvent response)
    {
        string applicantId = OtherTeamMemberId.Value;
        Get<TeamChangeResponse>(PathTo(pattern, applicantId), response, reply =>
        {
            if (!reply.IsSuccess) return;
            Parse(reply.Team);
            TeamAnalytics.EvaluateMember(applicantId, isAccepted);
        });
    }

    private void ChangeRole(string pattern, Action<string> report, GameEvent response) =>
        Get<PromoteDemoteKickResponse>(PathTo(pattern, OtherTeamMemberId.Value), response, reply =>
        {
            if (reply is not { IsSuccess: true, Player: { } player }) return;
            TeamConfig.Team.SetRole(player.Id, player.Role);
            report(player.Id);
        });

    private void Parse(GetPlayerTeamConfigResponse? config)
    {
        if (config != null) TeamConfigReader.ParseTeamConfig(config);
    }

    /// <summary>Sends a GET request, and raises the response event after it, even if there is no path or the reply is broken.</summary>
    private void Get<T>(string? path, GameEvent response, Action<T> take, bool isPlayerWaiting = false)
    {
        if (path == null) Game.Post(response.Raise);
        else SendGetRequest(path, ApiVersion, isSequential: true,
            isPlayerWaiting ? LockUntilReply(LockTypes.WebRequest, take, response, showsCircle: true) : ThenRaise(take, response));
    }

    private void Post<T>(string path, T body, Action<ServerReply> callback) =>
        SendPostRequest(path, ApiVersion, WireJson.Write(body), isSequential: true, callback);
}
