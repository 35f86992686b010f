namespace Bistro.Game.Localization;

/// <summary>Texts about friends, invitations, and the team with its chat.</summary>
public sealed partial class LocalizationManager
{
    public string PopupFriendsFriends() => TablePopupGeneral["Friends_Friends"];
    public string PopupFriendsPendingFriends() => TablePopupGeneral["Friends_PendingFriends"];
    public string PopupInviteComePlayWithMe() => TablePopupGeneral["Invite_ComePlayWithMe"];
    public string PopupInvitePlayWithMe() => TablePopupGeneral["Invite_PlayWithMe"];
    public string PopupInviteButton() => TablePopupGeneral["Button_Invite"];

    private StringTable TableTeam => Tables[nameof(TableTeam)];

    public string PopupNewsfeedTeamCardReceived() => TableTeam["Team_Received_Card"];
    public string TeamChatEnergyRequest() => TableTeam["Team_Chat_EnergyRequest"];
    public string TeamChatCardRequest() => TableTeam["Team_Chat_CardRequest"];
    public string PopupNewsfeedTeamEnergyReceived(string amount) => TableTeam.Fill("Team_Received_Energy", ("AMOUNT", amount));
    public string TeamChatJoinRequest(string playerName) => TableTeam.Fill("Team_Chat_JoinRequest", ("NAME", PlayerText.Plain(playerName)));
    public string TeamChatJoinInfo(string playerName) => TableTeam.Fill("Team_Chat_JoinInfo", ("NAME", PlayerText.Plain(playerName)));
    public string TeamChatLeaveInfo(string playerName) => TableTeam.Fill("Team_Chat_LeaveInfo", ("NAME", PlayerText.Plain(playerName)));
    public string TeamChatTournamentStartInfo() => TableTeam["Team_Chat_TournamentStartInfo"];
    public string TeamChatTournamentEndInfo() => TableTeam["Team_Chat_TournamentEndInfo"];
    public string TeamChatTeamOfferPurchaseInfo() => TableTeam["Team_Chat_TeamOfferPurchase"];
    public string TeamChatTeamOfferYouCollectedInfo() => TableTeam["Team_Chat_TeamOfferYouCollected"];
    public string TeamChatTeamOfferAllCollectedInfo() => TableTeam["Team_Chat_TeamOfferAllCollected"];
    public string TeamChatTeamOfferGiftExpired() => TableTeam["Team_Chat_TeamOfferGiftExpired"];
    public string TeamSend() => TableTeam["Team_Send"];
    public string TeamGet() => TableTeam["Team_Get"];
    public string TeamLeave() => TableTeam["Team_Leave"];
    public string TeamStay() => TableTeam["Team_Stay"];
    public string TeamLeaveQuestion() => TableTeam["Team_LeaveQuestion"];
    public string TeamEdit() => TableTeam["Team_Edit"];
    public string TeamSave() => TableTeam["Team_Save"];
    public string TeamName() => TableTeam["Team_Name"];
    public string TeamDescription() => TableTeam["Team_Description"];
    public string TeamBadge() => TableTeam["Team_Badge"];
    public string TeamType() => TableTeam["Team_Type"];
    public string TeamRequiredStars() => TableTeam["Team_RequiredStars"];
    public string TeamMembers() => TableTeam["Team_Members"];
    public string TeamStars() => TableTeam["Team_Stars"];
    public string TeamSearchHint() => TableTeam["Team_SearchHint"];
    public string TeamChatHint() => TableTeam["Team_ChatHint"];
    public string TeamPromote() => TableTeam["Team_Promote"];
    public string TeamDemote() => TableTeam["Team_Demote"];
    public string TeamKick() => TableTeam["Team_Kick"];
    public string TeamVisit() => TableTeam["Team_Visit"];
    public string TeamAddFriend() => TableTeam["Team_AddFriend"];
    public string TeamCurtainReward() => TableTeam["Team_Curtain_Reward"];
    public string TeamCurtainNotParticipating() => TableTeam["Team_Curtain_NotParticipating"];
    public string TeamOfferTitle() => TableTeam["Team_Offer_Title"];
    public string TeamOfferSelf() => TableTeam["Team_Offer_Self"];
    public string TeamOfferMates() => TableTeam["Team_Offer_Mates"];
    public string TeamOpen() => TableTeam["Team_Open"];
    public string TeamClosed() => TableTeam["Team_Closed"];
    public string TeamTeams() => TableTeam["Team_Teams"];
    public string TeamCreate() => TableTeam["Team_Create"];
    public string TeamBrowse() => TableTeam["Team_Browse"];
    public string TeamMyTeam() => TableTeam["Team_MyTeam"];
    public string TeamButtonJoin() => TableTeam["Table_Team_Button_Join"];
    public string TeamButtonApply() => TableTeam["Table_Team_Button_Apply"];
    public string TeamButtonPending() => TableTeam["Table_Team_Button_Pending"];
    public string TeamButtonRequest() => TableTeam["Table_Team_Button_Request"];
    public string TeamLeader() => TableTeam["Team_Leader"];
    public string TeamCoLeader() => TableTeam["Team_CoLeader"];

    /// <summary>The text of the button on a team mate's gift. With this button, the player takes his share.</summary>
    public string TeamDonate() => TableTeam["Team_Donate"];
    public string TeamAccept() => TableTeam["Team_Accept"];
    public string TeamReject() => TableTeam["Team_Reject"];
    public string TeamTournamentTitle() => TableTeam["Team_TeamTournament_Title"];
    public string TeamTournamentInfo(int index) => TableTeam[$"Team_TeamTournament_Info_{index}"];

    private StringTable TablePopupConnectWithFacebook => Tables[nameof(TablePopupConnectWithFacebook)];

    public string PopupConnectWithFacebookBannerDefault() => TablePopupConnectWithFacebook["Banner_Default"];
    public string PopupConnectWithFacebookBannerTeam() => TablePopupConnectWithFacebook["Banner_Team"];

    private StringTable TablePopupFriends => Tables[nameof(TablePopupFriends)];

    public string PopupFriendsSeparatorFriend() => TablePopupFriends["Separator_Friends"];
    public string PopupFriendsSeparatorSuggested() => TablePopupFriends["Separator_Suggested"];
    public string PopupFriendsSeparatorRequests() => TablePopupFriends["Separator_Requests"];
    public string PopupFriendsSeparatorPending() => TablePopupFriends["Separator_Pending"];
    public string PopupFriendsMutualFriend(string amount) => TablePopupFriends.Fill("MutualFriends", ("AMOUNT", amount));
    public string PopupFriendsYours() => TablePopupFriends["YourFriends"];
    public string PopupFriendsOnLevel(int level) => TablePopupFriends.Fill("OnLevel", ("LEVEL", $"{level}"));
    public string PopupFriendsRemove() => TablePopupFriends["Remove"];
    public string PopupFriendsNobody() => TablePopupFriends["Nobody"];
    public string PopupInviteTitle() => TablePopupFriends["Invite_Title"];
    public string PopupInviteMessage() => TablePopupFriends["Invite_Message"];
    public string PopupInviteThanks() => TablePopupFriends["Invite_Thanks"];
    public string PopupInviteSendMessage() => TablePopupFriends["Invite_SendMessage"];
    public string PopupInviteInfo(int step) => TablePopupFriends[$"Invite_Info_{step}"];

    private StringTable TableTeamTalk => Tables[nameof(TableTeamTalk)];

    /// <summary>
    /// A message of the team chat. Those of simulated players have a key for their text; all others are shown as written.
    /// </summary>
    public string TeamTalk(string? key, string? written) => TableTeamTalk.Contains(key ?? "") ? TableTeamTalk[key] : written ?? "";
}
