using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed class TournamentsFeature : Feature
{
    private const string PopupName = "ID_Popup_Tournament";

    public TournamentConfig TournamentConfig = null!;
    public LeaderboardDatabase TournamentLeaderboardDatabase = null!, TournamentLeaderboardDatabaseOld = null!;
    public RewardCompletionPopups RewardCompletionPopups = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public IntVariable PlayerLeaderboardRankTournament = null!;
    public GameEvent UIProgressBarFilled = null!;

    private FloatingIconRow icon = null!;

    [Hears("ResponseConfigTournament")]
    public void UpdateIcon()
    {
        icon.Design.SpriteBackground = TournamentConfig.PictureOf(TournamentConfig.Type, "Icon");
        icon.Icon?.SetSpriteDirectly(icon.Design.SpriteBackground);
        icon.Icon?.UpdateProgressBarInitial();
    }

    [Hears("PlayTournamentEventProgressBarAnimation")]
    public void ShowProgress()
    {
        if (icon.Icon is { } shown) shown.UpdateProgressBar();
        else UIProgressBarFilled.Raise();
    }

    [Hears("OpenOldTournamentLeaderboard")]
    public void ShowFinalRanking() => IDToInstantiatorDictionary.Get<PanelHandlerTournament>().ReceivedOpenOldTournament();

    protected override void Declare()
    {
        TournamentLeaderboardDatabase.IsTournament = TournamentLeaderboardDatabaseOld.IsTournament = true;
        InMainScene<WebTournamentManager>();
        OnInit<WebTournamentManager>(InitStep.Tournament, static (manager, init) => manager.ParseTournamentConfig(init.Player.Tournament));
        Popup<PanelHandlerTournament>(PopupName, "tournament").Config = TournamentConfig;
        RewardCompletionPopups.Add<PanelHandlerTournamentCompleted>(RewardDisplayType.WithTournamentCompletionPopup);
        icon = Icon(PopupName, TournamentConfig, new()
        {
            AlignmentType = Alignment.TopRight, HasTimer = true, HasProgressBar = true, GameObjectLocator = "TournamentTarget",
            RankVariable = () => Math.Max(0, PlayerLeaderboardRankTournament.Value),
        });
    }
}
