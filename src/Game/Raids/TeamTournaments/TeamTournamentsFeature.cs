/*
 * Connects the team tournament to the rest of the game. Declare registers the web manager and the
 * popup, and two heard events are passed on to that popup, one for the running tournament and one
 * for the ended one.
 */
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The team tournament. Its popup is opened by the team screen.</summary>
public sealed class TeamTournamentsFeature : Feature
{
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupTeamTournament = null!;

    /// <summary>
    /// Looked up at each use, so nothing is fetched before one of the events arrives.
    /// </summary>
    private PanelHandlerTeamTournament Standings => IDToInstantiatorDictionary.Get<PanelHandlerTeamTournament>();

    [Hears("OnButtonClickedTeamTournament")]
    public void OpenRunning() => Standings.ObserveOnButtonClickedTeamTournament();

    [Hears("OpenOldTeamTournamentLeaderboard")]
    public void OpenEnded() => Standings.ObserveOpenOldTeamTournament();

    protected override void Declare()
    {
        InMainScene<WebTeamTournamentManager>();
        Popup<PanelHandlerTeamTournament>("ID_Popup_TeamTournament", "team_tournament").Config = TeamTournamentConfig;
        // Uses the same constant as the rows and the invitation, so the token looks alike in all
        // of them.
        DesignConfigGenericInfoPopupTeamTournament.Icons = [TeamTournamentConfig.TournamentToken, "Trophy", "GiftBox"];
    }
}
