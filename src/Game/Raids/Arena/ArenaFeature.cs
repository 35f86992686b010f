using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed class ArenaFeature : Feature
{
    public ArenaConfig ArenaConfig = null!;
    public ArenaFloatingIconConfig ArenaFloatingIconConfig = null!;
    public RewardCompletionPopups RewardCompletionPopups = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_Arena = null!;
    public IntVariable PlayerLeaderboardRankArena = null!;
    public CountdownData CountdownDataGrandChef = null!;
    public Transitions Transitions = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateMapArenaLevelAdvancement = null!;
    public GameEvent DownloadAddressablesArenaLevelSelection = null!;
    public GameEvent RequestPlayerState = null!, ArenaMapSelectionBackgroundSetOperationCompleted = null!;

    private FloatingIconRow[] icons = [];

    /// <summary>Writes the player's new rank on the arena's icons, when the ranking has arrived.</summary>
    [Hears("ResponseLeaderboardArena")]
    public void UpdateRank() => Array.ForEach(icons, static row => row.Icon?.SetRank());

    [Hears(nameof(TransitionType.GoingFromMapLevelAdvancementToPopupArenaIntroduction) + "Covered"), Hears("OpenArenaIntroFromMap")]
    public void Greet() => PopupOpener.Open(ID_Popup_Arena);

    /// <summary>
    /// Leads from the arena's introduction to the choice of restaurants. If the player has come from the map, a curtain closes first.
    /// </summary>
    [Hears("OpenMapViewAfterArenaIntroductionPopupClosedForLevelAdvancement")]
    public void GoToSelection()
    {
        if (CurrentGameState.Value == GameStateMapArenaLevelAdvancement)
        {
            Transitions.Play(TransitionType.GoingFromPopupArenaIntroductionToMapArenaLevelSelection);
            return;
        }
        Transitions.Play(TransitionType.GoingFromArenaIntroFromMap);
        DownloadAddressablesArenaLevelSelection.Raise();
    }

    protected override void Declare()
    {
        InMainScene<WebArenaManager>();
        InMainScene<ArenaSeasonEnd>();
        InMainScene(static () => new ArenaSelectionController { Object = { RelativeSize = Vector2.One } });
        OnInit(InitStep.Arena, init =>
        {
            ArenaConfig.IsActive = init.Config.Arena != null;
            ArenaConfig.ParseArenaRewards(init.Config.Arena?.Rewards);
        });
        CountdownDataGrandChef.CountdownEndEvents.Add(RequestPlayerState);
        ArenaFloatingIconConfig.CountdownData = CountdownDataGrandChef;

        Popup<PanelHandlerArena>(nameof(ID_Popup_Arena), "arena");
        Popup<PanelHandlerArenaIntroduction>("ID_Popup_ArenaIntroduction", "arena_introduction");
        Popup<PanelHandlerArenaCurtain>("ID_Popup_ArenaCurtain", "arena_curtain");
        RewardCompletionPopups.Add<PanelHandlerArenaCompleted>(RewardDisplayType.WithArenaCompletionPopup);
        icons = [RankIcon(GamePage.Slot), RankIcon(GamePage.Restaurant)];

        Transition(TransitionType.GoingFromMapLevelAdvancementToPopupArenaIntroduction).StartsOn("OpenArenaIntroAfterLevelAdvancement");
        Transition(TransitionType.GoingFromPopupArenaIntroductionToMapArenaLevelSelection)
            .ConfirmedBy(nameof(ArenaMapSelectionBackgroundSetOperationCompleted));
        Transition(TransitionType.GoingFromArenaIntroFromMap).ConfirmedBy(nameof(ArenaMapSelectionBackgroundSetOperationCompleted));
        Transition(TransitionType.SceneTransitionToDisplayArenaLevelSelectionClosed)
            .StartsOn("OpenArenaLevelSelectionAfterLevelAdvancement").ConfirmedBy(nameof(ArenaMapSelectionBackgroundSetOperationCompleted));
    }

    private FloatingIconRow RankIcon(GamePage page) => Icon("ID_Popup_LeaderboardArena", ArenaFloatingIconConfig, new()
    {
        SpriteBackground = "Rewards_crown", AlignmentType = Alignment.TopRight, HasTimer = true,
        RankVariable = () => PlayerLeaderboardRankArena.Value,
        GameObjectLocator = page == GamePage.Restaurant ? "CrownTargetLocator" : null,
    }, page);
}
