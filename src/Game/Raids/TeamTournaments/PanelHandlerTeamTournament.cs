using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Social;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>
/// The popup of the team tournament. It invites the player until he has enough points, then ranks the teams and the members of his own.
/// After the end, it shows the final rankings.
/// </summary>
public sealed partial class PanelHandlerTeamTournament : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public DesignConfigTeam DesignConfigTeam = null!;
    public TeamAnalytics TeamAnalytics = null!;
    public LeaderboardTeamDatabase LeaderboardTeamDatabase = null!;
    public LeaderboardTeamPlayerDatabase LeaderboardTeamPlayerDatabase = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public TeamConfig TeamConfig = null!;
    public StringVariable PlayerId = null!, FullName = null!, Image = null!;
    public GameEvent RequestTeamTournamentConfig = null!, ResponseTeamTournament = null!;
    public GameEvent RequestTeamTournamentOld = null!, ResponseTeamTournamentOld = null!;
    public GameEvent CheckTeamTournamentEndPendingRewardsQueue = null!;

    /// <summary>The id of the team tournament that is shown. It is null for one that has ended.</summary>
    private string? shownEventId;
    private int shownTab;

    public override void ShowPanel() => ShowWhenReady(wait =>
    {
        wait.For(TeamTournamentPopupBackground, DesignConfigTeam.TeamTournamentPopupBackground);
        wait.For(ResponseTeamTournament, () =>
        {
            if (!TeamTournamentConfig.IsAvailable) wait.GiveUp();
        });
        RequestTeamTournamentConfig.Raise();
    }, () => SetPanelData(isEnded: false));

    public void ObserveOnButtonClickedTeamTournament() => ShowPanel();

    /// <summary>Shows the final rankings of a team tournament. When the popup closes, or can't open, the prizes are shown next.</summary>
    public void ObserveOpenOldTeamTournament()
    {
        PanelPostCloseQueueAction = CheckTeamTournamentEndPendingRewardsQueue.Raise;
        ShowWhenReady(wait =>
        {
            wait.For(TeamTournamentPopupBackground, DesignConfigTeam.TeamTournamentPopupBackground);
            wait.For(ResponseTeamTournamentOld, TeamAnalytics.TeamTournamentEnd);
            RequestTeamTournamentOld.Raise();
        }, () => SetPanelData(isEnded: true));
    }

    /// <summary>Shows the team tournament's rankings again when they may have changed, or closes the popup if it is over.</summary>
    [Hears("ResponseTeamTournament"), Hears("ResponseTeamConfig")]
    public void ObserveResponseTeamTournamentConfig()
    {
        if (!IsVisible) return;
        if (!TeamTournamentConfig.IsAvailable || shownEventId != TeamTournamentConfig.EventId) HidePanel();
        if (PanelBaseInGameTournament.IsActive) SetTabButtons(shownTab);
    }

    public void OnButtonClickedTab00() => SetTabButtons(0);

    public void OnButtonClickedTab01() => SetTabButtons(1);

    private void SetPanelData(bool isEnded)
    {
        var config = TeamTournamentConfig;
        bool isRanked = isEnded || config.PlayerPoints >= config.TournamentData.PointsToParticipate;
        shownEventId = isEnded ? null : config.EventId;
        (PanelBaseInGameTournament.IsActive, PanelBasePreTournament.IsActive) = (isRanked, !isRanked);
        (runningView.IsActive, endedView.IsActive) = (!isEnded, isEnded);
        if (isRanked)
        {
            OnButtonClickedTab00();
            return;
        }
        int goal = config.TournamentData.PointsToParticipate;
        (TextPreTournamentPlayerTokenCount.Value, pointsToParticipate.Value) = ($"{config.PlayerPoints}", $"{goal}");
        barToParticipate.Value = (float)config.PlayerPoints / goal;
        PreTournamentRowObjectPlayer.UpdateContent(
            new TeamPlayer { Id = PlayerId.Value, Name = FullName.Value, Image = Image.Value, Star = config.PlayerPoints });
    }

    private void SetTabButtons(int chosen)
    {
        shownTab = chosen;
        foreach (var (i, tab) in imageButtonTabs.Index()) tab.Color = i == chosen ? ButtonColor.Gold : ButtonColor.Grey;
        list.Initialize(chosen == 0 ? LeaderboardTeamDatabase : LeaderboardTeamPlayerDatabase);
        int own = chosen == 0 ? LeaderboardTeamDatabase.LeaderboardTeamList.FindIndex(team => team.Id == TeamConfig.Team.Id)
            : LeaderboardTeamPlayerDatabase.LeaderboardTeamPlayers.FindIndex(member => member.Id == PlayerId.Value);
        if (own > 0) list.ShowItem(own);
    }
}
