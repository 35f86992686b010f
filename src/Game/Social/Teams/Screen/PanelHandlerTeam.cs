using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>
/// The team screen, with two tabs: for a member the chat and the other teams, for anybody else the teams and a form to found one.
/// </summary>
public sealed partial class PanelHandlerTeam : PanelHandlerSteppingAside
{
    private const string LastTournamentKey = "LastTeamTournamentConfigId";

    public LocalizationManager LocalizationManager = null!;
    public TeamConfig TeamConfig = null!;
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public DesignConfigTeam DesignConfigTeam = null!;
    public ContentStore ContentStore = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public IdleScreen IdleScreen = null!;
    public StringVariable SelectedTeamId = null!, PlayerId = null!, OtherTeamMemberId = null!;
    public LongVariable ServerTime = null!;
    public GameEvent RequestTeamConfig = null!, ResponseTeamConfig = null!, RequestTeamGetById = null!, ReconnectSocket = null!;
    public GameEvent RequestCardCollectionConfig = null!, ResponseCardCollectionConfig = null!;
    public GameEvent OnButtonClickedNewsfeedTeam = null!, OnButtonClickedTeamTournament = null!;
    public GameEvent RequestCollectPendingRewardsTeamJoin = null!, RequestCollectPendingRewardsTeamCardHelp = null!;

    /// <summary>The id of the team for which the team screen's tabs were created, or null for a player without a team.</summary>
    private string? shownTeamId;
    private bool isOpenTeamInfoPopupReceived, hasJustJoined, isMakingWay;

    private bool IsShown => CurrentPanelStatus == PanelStatus.Visible;
    private string? OwnTeamId => TeamConfig.IsInTeam ? TeamConfig.Team.Id : null;

    /// <summary>Shows the screen after fetching the team and the player's cards: the chat shows which ones he can give.</summary>
    public override void ShowPanel() => ShowWhenReady(
        wait =>
        {
            HideAllPanels();
            wait.For(ResponseTeamConfig);
            wait.For(ResponseCardCollectionConfig);
            RequestTeamConfig.Raise();
            RequestCardCollectionConfig.Raise();
            LoadBackgrounds(wait);
        },
        () =>
        {
            isOpenTeamInfoPopupReceived = hasJustJoined = isMakingWay = false;
            BuildTabs();
            MarkChatAsSeen();
        });

    public void OnButtonClickedTab00() => SelectTab(0, TeamConfig.IsInTeam ? SwitchToTimelinePanel : SwitchToBrowsePanel);

    public void OnButtonClickedTab01() => SelectTab(1, TeamConfig.IsInTeam ? SwitchToBrowsePanel : SwitchToCreatePanel);

    public void SwitchToTimelinePanel()
    {
        ShowPage(PanelTeamTimeline, background: 1);
        PanelTeamTimeline.FillPanels(TeamConfig.Team.Id);
        // The player can write at once.
        PanelTeamTimeline.OnButtonClickedChat();
    }

    public void SwitchToBrowsePanel()
    {
        ShowPage(PopupBaseTeamBrowse, background: 0);
        PopupBaseTeamBrowse.RequestDefaultList();
    }

    public void SwitchToCreatePanel()
    {
        ShowPage(PanelTeamCreateEdit, background: 0);
        PanelTeamCreateEdit.FillPanels(TeamConfig.Team.Id);
    }

    public void SelectBadge(int index)
    {
        (editPopup.IsActive ? PopupTeamCreateEdit : PanelTeamCreateEdit).SelectBadge(index);
        HideBadgePopup();
    }

    /// <summary>Asks the server for the team whose row was tapped, unless the row is in a popup in front of this screen.</summary>
    [Hears("OpenTeamInfoPopup")]
    public void ObserveOpenTeamInfoPopup()
    {
        if (VisiblePanels.Top != this) return;
        isOpenTeamInfoPopupReceived = true;
        RequestTeamGetById.Raise();
    }

    [Hears("ResponseTeamGetById")]
    public void ObserveResponseTeamGetById()
    {
        if (isOpenTeamInfoPopupReceived && IsShown && TeamConfig.GetTeamWithId(SelectedTeamId.Value) != null) ShowTeamInfoPopup();
        else PanelTeamInfo.Refill();
        isOpenTeamInfoPopupReceived = false;
    }

    [Hears("ResponseTeamConfig")]
    public void ObserveResponseTeamConfig()
    {
        if (shownTeamId != OwnTeamId) ObserveCurrentTeamStatusChange();
        else ObserveResponseTeamChat();
        if (TeamConfig.IsInTeam) PanelTeamInfo.Refill();
    }

    [Hears("ResponseTeamChat")]
    public void ObserveResponseTeamChat()
    {
        if (IsShown && PanelTeamTimeline.Object.IsActive) PanelTeamTimeline.ObserveResponseTeamChat();
    }

    /// <summary>
    /// Updates the screen after the player has asked to join a team. If he isn't a member now, the team's popup shows why.
    /// </summary>
    [Hears("ResponseTeamJoinRequest")]
    public void ObserveResponseTeamJoinRequest()
    {
        if (!TeamConfig.IsInTeam)
        {
            isOpenTeamInfoPopupReceived = !PopupBaseTeamInfo.IsActive;
            RequestTeamGetById.Raise();
        }
        ObserveCurrentTeamStatusChange();
    }

    [Hears("ResponseTeamCreate"), Hears("ResponseTeamLeaveRequest")]
    public void ObserveCurrentTeamStatusChange()
    {
        if (!IsShown || shownTeamId == OwnTeamId) return;
        shownTeamId = OwnTeamId;
        hasJustJoined = TeamConfig.IsInTeam;
        isOpenTeamInfoPopupReceived = false;
        MarkChatAsSeen();
        if (PopupBaseTeamInfo.IsActive) HideTeamInfoPopup(BuildTabs);
        else BuildTabs();
    }

    [Hears("ResponseTeamMemberKick"), Hears("ResponseTeamMemberPromote"), Hears("ResponseTeamMemberDemote"), Hears("ResponseTeamEdit")]
    [Hears("ResponseTeamAcceptJoinRequest")]
    public void ObserveTeamChanged()
    {
        PanelTeamInfo.Refill();
        PanelTeamTimeline.FillTeamLeaderboardPanel();
    }

    [Hears("ResponseTeamTournament"), Hears("RewardBatchEnded")]
    public void ObserveResponseTeamTournamentConfig() => PanelTeamTimeline.DetermineTeamCurtainStatus();

    [Hears("SocketMessageReceivedNew")]
    public void ObserveSocketMessageReceivedNew()
    {
        var type = TeamConfig.LastReceivedMessage?.MessageType;
        if (type is TeamChatMessageType.Join or TeamChatMessageType.Leave) ObserveTeamChanged();
        else if (type is TeamChatMessageType.TeamMissionEnd) PanelTeamTimeline.ObserveSocketMessageTeamMissionEnd();
    }

    /// <summary>Shows a team member's new role. If it is the player himself, he connects to the chat again to get his new rights.</summary>
    [Hears("SocketMessageReceivedUpdateMember")]
    public void ObserveSocketMessageReceivedUpdateMember()
    {
        if (!PanelTeamTimeline.IsLive) return;
        ObserveTeamChanged();
        if (OtherTeamMemberId.Value == PlayerId.Value) ReconnectSocket.Raise();
    }

    /// <summary>Offers a new member to connect with the social network, when the screen is closed and his rewards are shown.</summary>
    [Hears("RewardBatchEnded", Always = true)]
    public void OfferConnectionToNewMember()
    {
        if (!hasJustJoined || isMakingWay || CurrentPanelStatus != PanelStatus.Hidden) return;
        hasJustJoined = false;
        IDToInstantiatorDictionary.Get<PanelHandlerConnectWithFacebook>().SetPanelForTeam();
    }

    /// <summary>Closes the team screen while the player collects the prizes of the team tournament.</summary>
    [Hears("CheckTeamTournamentEndPendingRewardsQueue")]
    public void ObserveCheckTeamTournamentEndPendingRewardsQueue()
    {
        isMakingWay = true;
        HidePanel();
        StartRoutine(ComeBackAfterPrizes());
    }

    protected internal override void OnBackKey()
    {
        if (PanelContent.Children.LastOrDefault(part => part is Backdrop { IsActive: true }) is not Backdrop inner) HidePanel();
        else if (!IsLeaving(inner)) HidePopup(inner);
    }

    protected override void Awake() => PanelPostOpenEvent = ShowWhatHasWaited;

    /// <summary>Closes the screen when the player comes back to the minimised game, unless he is writing in "Edit team".</summary>
    protected override void OnApplicationPause(bool isPaused)
    {
        if (!isPaused && TeamConfig.IsInTeam && IsShown && !editPopup.IsActive) HidePanel();
    }

    protected override void OnPanelPostClose()
    {
        HideAllPanels();
        if (!isMakingWay) RequestCollectPendingRewardsTeamCardHelp.Raise();
    }

    /// <summary>Opens the screen again after the tournament's prizes, and after the rewards that follow from them.</summary>
    private IEnumerator<Wait> ComeBackAfterPrizes()
    {
        while (!IdleScreen.IsFree || PendingRewardsStateMachine.PendingRewardsHasTeamTournamentEndRewards()) yield return Wait.Frame;
        ShowPanel();
    }

    private void MarkChatAsSeen()
    {
        TeamConfig.UnseenNotificationCount.Value = 0;
        Game.Preferences.Set(TeamConfig.LastSeenMessageKey, ServerTime.Value);
        Game.Preferences.Save();
    }

    private void BuildTabs()
    {
        shownTeamId = OwnTeamId;
        (tabs[0].Text, tabs[1].Text) = TeamConfig.IsInTeam
            ? (LocalizationManager.TeamMyTeam(), LocalizationManager.TeamBrowse())
            : (LocalizationManager.TeamTeams(), LocalizationManager.TeamCreate());
        OnButtonClickedTab00();
    }

    private void ShowWhatHasWaited()
    {
        if (!IsShown) return;
        if (TeamConfig.TeamNews.GetItemCount() > 0) OnButtonClickedNewsfeedTeam.Raise();
        TeamConfig.HasUnseenNews = false;
        if (!TeamConfig.IsInTeam) return;
        RequestCollectPendingRewardsTeamJoin.Raise();
        StartRoutine(OpenTournamentAfterPrize());
    }

    /// <summary>Opens the team tournament's popup after the last reward, but only once for each tournament.</summary>
    private IEnumerator<Wait> OpenTournamentAfterPrize()
    {
        while (!PendingRewardsStateMachine.IsIdle) yield return Wait.Frame;
        if (!IsShown || !TeamTournamentConfig.IsAvailable
            || Game.Preferences.GetProtected(LastTournamentKey, "") == TeamTournamentConfig.EventId)
            yield break;
        Game.Preferences.SetProtected(LastTournamentKey, TeamTournamentConfig.EventId);
        Game.Preferences.Save();
        OnButtonClickedTeamTournament.Raise();
    }
}
