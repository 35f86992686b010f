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
    public IntVariable PlayerLeaderboardRankTournament = null!;

    private FloatingIconRow icon = null!;

    [Hears("ResponseConfigTournament")]
    public void UpdateIcon()
    {
        icon.Design.SpriteBackground = TournamentConfig.PictureOf(TournamentConfig.Type, "Icon");
        icon.Icon?.SetSpriteDirectly(icon.Design.SpriteBackground);
        icon.Icon?.UpdateProgressBarInitial();
    }

    protected override void Declare()
    {
        TournamentLeaderboardDatabase.IsTournament = TournamentLeaderboardDatabaseOld.IsTournament = true;
        InMainScene<WebTournamentManager>();
        InMainScene<TournamentPresenter>();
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
