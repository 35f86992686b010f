/*
 * Wires the tournaments into the game and keeps their floating icon up to date. Declare marks the
 * rankings, registers the designs, adds the web manager and the presenter, and sets up the popups
 * and the icon. From then on the two event handlers refresh that icon from TournamentConfig. They
 * read the icon field, so Declare must have run before their events are raised.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Raids;

public sealed class TournamentsFeature : Feature
{
    private const string PopupName = "ID_Popup_Tournament";

    public TournamentConfig TournamentConfig = null!;
    public LeaderboardDatabase TournamentLeaderboardDatabase = null!, TournamentLeaderboardDatabaseOld = null!;
    public DesignConfigHolder DesignConfigHolderTournament = null!;
    public RewardCompletionPopups RewardCompletionPopups = null!;
    public IntVariable PlayerLeaderboardRankTournament = null!;

    private FloatingIconRow icon = null!;

    [Hears("ResponseTournament")]
    public void UpdateIcon()
    {
        // The picture is stored in the design and also set on the icon itself, which may not exist
        // yet. The design is therefore updated even when the calls on the icon are skipped.
        icon.Design.SpriteBackground = TournamentConfig.PictureOf(TournamentConfig.Type, "Icon");
        icon.Icon?.SetSpriteDirectly(icon.Design.SpriteBackground);
        icon.Icon?.SetRank();
        icon.Icon?.UpdateProgressBarInitial();
    }

    /// <summary>Updates the rank on the tournament's icon. After a raid, this waits until the won points have flown there.</summary>
    [Hears("ResponsePlayerState")]
    public void UpdateRank()
    {
        // HasProgression is set when a raid's answer carries tournament points. In that case
        // TournamentPresenter sets the rank when it shows the progress.
        if (!TournamentConfig.HasProgression) icon.Icon?.SetRank();
    }

    protected override void Declare()
    {
        TournamentLeaderboardDatabase.IsTournament = TournamentLeaderboardDatabaseOld.IsTournament = true;
        // The designs are keyed by the type as text, so type 2 is found under "2". A second design
        // with the same type would replace the first.
        foreach (var design in Designs()) DesignConfigHolderTournament.DesignConfigs[$"{design.TournamentType}"] = design;
        InMainScene<WebTournamentManager>();
        InMainScene<TournamentPresenter>();
        // The player's initial state already holds the tournament, so it is parsed here without a
        // request of its own.
        OnInit<WebTournamentManager>(InitStep.Tournament, static (manager, init) => manager.ParseTournamentConfig(init.Player.Tournament));
        Popup<PanelHandlerTournament>(PopupName, "tournament").Config = TournamentConfig;
        RewardCompletionPopups.Add<PanelHandlerTournamentCompleted>(RewardDisplayType.WithTournamentCompletionPopup);
        icon = Icon(PopupName, TournamentConfig, new()
        {
            AlignmentType = Alignment.TopRight, HasTimer = true, HasProgressBar = true, GameObjectLocator = "TournamentTarget",
            RankVariable = () => Math.Max(0, PlayerLeaderboardRankTournament.Value),
        });
    }

    private static DesignConfigTournament[] Designs() =>
    [
        new(),
        new() { TournamentType = 1, GeneralTitleWarpAmount = 14, GeneralTitleAnchoredPosition = new(0, -58) },
        new() { TournamentType = 2, TitleFontMaterial = Lettering(new(0xFFE2B8FF), new(0xFF3B1C6B)) },
        new()
        {
            TournamentType = 3, TitleFontMaterial = Lettering(new(0xFF9BF5E6), new(0xFF075049)),
            GeneralTitleWarpAmount = 14, GeneralTitleAnchoredPosition = new(0, -58),
        },
    ];

    private static TextStyle Lettering(SKColor fill, SKColor outline) =>
        Title.Golden with { Fill = [SKColors.White, fill], Outline = outline };
}
