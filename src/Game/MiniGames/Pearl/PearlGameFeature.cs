/*
 * Connects the pearl game to the rest of the app: its server client, splash, popups, icon, scene
 * and transitions. Declare registers them, mostly by event name, so those strings have to match
 * the events that the popup, the splash and PearlGameController raise. The config is parsed in its
 * own init step, and two events open the info and reward popups on request.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed class PearlGameFeature : Feature
{
    public PearlGameConfig PearlGameConfig = null!;
    public IntVariable PlayerTrident = null!;
    public GameEvent PhaseGameCountdownEnded = null!;
    public RewardFlights RewardFlights = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupPearlGame = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;

    [Hears("ShowPearlGameInfoPopup")]
    public void ShowInfo() => IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowPearlGameInfo();

    [Hears("OpenPearlGameRewardPopup")]
    public void ShowReward() => IDToInstantiatorDictionary.Get<PanelHandlerPearlGameReward>().ShowPanel();

    protected override void Declare()
    {
        InMainScene<WebPearlGameManager>();
        InMainScene(static () => new PearlGameSplashAnimationController());
        OnInit(InitStep.PearlGame, ParsePearlGameConfig);
        // The end of the countdown is passed on as an event, so listeners needn't watch the time.
        PearlGameConfig.CountdownData.CountdownEndEvents.Add(PhaseGameCountdownEnded);
        Popup<PanelHandlerPearlGameEntry>(MiniGameIds.PearlGame, MiniGameIds.PearlGame).Config = PearlGameConfig;
        Popup<PanelHandlerPearlGameReward>("ID_Popup_PearlGameReward", "pearl_game_reward");
        // The notification is a function, so the number of tridents is read when it is needed and
        // not fixed at this point.
        Icon(MiniGameIds.PearlGame, PearlGameConfig, new()
        {
            SpriteBackground = "pearl/PearlIcon", AlignmentType = Alignment.TopRight, HasTimer = true,
            NotificationVariable = () => PlayerTrident.Value, GameObjectLocator = "TridentTarget",
        });
        // StartPearlGame comes from the entry popup or the splash. The other two events are in the
        // controller's Wiring, which reports when the scene is ready and when the player returns.
        MiniGame<PearlGameController>(TransitionType.GoingFromAnyPlaceToPearlGame)
            .StartsOn("StartPearlGame").ConfirmedBy("PearlGameSceneInitializeCompleted").ReturnsOn("ReturnFromPearlGameAfterCompletion");
        // PearlGameController.UpdateProgressBar raises both events, 1.75 apart, and changes the
        // shells in between.
        Transition(TransitionType.PassPhaseOnPearlGame).StartsOn("PassPhaseOnPearlGame").ConfirmedBy("SetPhaseOnPearlGame");
        // TargetTrident is the locator that PearlGameController points at the icon of its token
        // counter.
        RewardFlights.AddForState("trident", "GameStatePearlGame", "TargetTrident");
        DesignConfigGenericInfoPopupPearlGame.Icons = [RewardPictures.Of("trident"), "pearl/PearlIcon", "GiftBox"];
        DesignConfigGenericInfoPopupPearlGame.BackgroundColor = DesignConfigPearlGame.Sea;
    }

    private void ParsePearlGameConfig(InitV5Dto init)
    {
        // Both the config and the player's part have to be present. If either is null, nothing is
        // parsed and PearlGameConfig stays as it was.
        if (init is { Config.PearlGame: { } config, Player.PearlGame: { } player }) PearlGameConfig.Parse(config, player);
    }
}

public sealed class DesignConfigPearlGame : DesignConfigPhaseGame
{
    /// <summary>
    /// Static, so that Declare can also use it for the info popup without an instance of this
    /// design.
    /// </summary>
    public static readonly SurfaceColor Sea = new(new(0xFF35B4E0), new(0xFF145CB0), PaletteColors.BlueEdge);

    public override string GameBackground => "pearl/SeaFloor";
    public override string ProgressBarBackground => "pearl/PearlBar";
    public override string Goal => "pearl/Pearl";
    public override string Token => RewardPictures.Of("trident");
    public override SurfaceColor PlateColor => Sea;
}
