/*
 * Decides how the points won in a spin are shown, by comparing the player's present standing with
 * the one noted before. NoteStanding keeps that standing after each tournament answer, and
 * ShowProgress compares and then renews it. UIProgressBarFilled reports the end of the progress
 * step.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>Shows the tournament's progress after a spin: moves the bar of its icon, or opens the ranking.</summary>
public sealed class TournamentPresenter : FloatingIconsUpdateHandler
{
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public StringVariable ID_Popup_Tournament = null!;
    public GameEvent UIProgressBarFilled = null!;
    public TournamentConfig TournamentConfig = null!;

    private bool wasInLeaderboard;

    private PanelHandlerTournament Popup => IDToInstantiatorDictionary.Get<PanelHandlerTournament>();

    [Hears("ResponseTournament")]
    public void NoteStanding() => wasInLeaderboard = TournamentConfig.IsInLeaderboard;

    [Hears("PlayTournamentEventProgressBarAnimation")]
    public void ShowProgress()
    {
        // This must be worked out before NoteStanding overwrites the old value, or an entry into
        // the ranking would never be noticed.
        bool hasEntered = TournamentConfig.IsInLeaderboard && !wasInLeaderboard;
        NoteStanding();
        IconOf(ID_Popup_Tournament)?.SetRank();
        if (hasEntered) Popup.ReceivedOpenTournamentForProgression(UIProgressBarFilled.Raise);
        else if (IconOf(ID_Popup_Tournament) is { } icon) icon.UpdateProgressBar();
        else UIProgressBarFilled.Raise();
    }

    [Hears("OpenOldTournamentLeaderboard")]
    public void ShowFinalRanking() => Popup.ReceivedOpenOldTournament();
}
