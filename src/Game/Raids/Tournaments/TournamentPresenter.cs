using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// Answers the chain after a spin: moves the icon's bar, and opens the final ranking.
public sealed class TournamentPresenter : FloatingIconsUpdateHandler
{
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public StringVariable ID_Popup_Tournament = null!;
    public GameEvent UIProgressBarFilled = null!;

    [Hears("PlayTournamentEventProgressBarAnimation")]
    public void ShowProgress()
    {
        if (IconOf(ID_Popup_Tournament) is { } icon) icon.UpdateProgressBar();
        else UIProgressBarFilled.Raise();
    }

    [Hears("OpenOldTournamentLeaderboard")]
    public void ShowFinalRanking() => IDToInstantiatorDictionary.Get<PanelHandlerTournament>().ReceivedOpenOldTournament();
}
