/*
 * Registers the eagle game's scene, server manager, popup and pictures, and opens the rules when
 * asked. It is tied to the controller by event names alone, so a name in a string here must match
 * the event that is raised there.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed class EagleGameFeature : Feature
{
    public DesignConfigEagleGame DesignConfigEagleGame = null!;
    public DesignConfigMiniGameQuit DesignConfigEagleGameQuit = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupEagleGame = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;

    /// <summary>Shows the rules before the player's first eagle game, which begins when he closes them.</summary>
    [Hears("ShowEagleGameInfoPopup")]
    public void ShowFirstInfo() =>
        IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowEagleGameInfo(isObserveCloseEvent: true);

    /// <summary>
    /// Opens the rules during a round, when the cups are already shuffled. The close is not
    /// observed, unlike in ShowFirstInfo, where the display of the cups waits for it.
    /// </summary>
    [Hears("OnButtonClickedEagleGameInfo")]
    public void ShowInfo() =>
        IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowEagleGameInfo(isObserveCloseEvent: false);

    protected override void Declare()
    {
        InMainScene<WebEagleGameManager>();
        MiniGame<EagleGameController>(TransitionType.GoingFromAnyPlaceToEagleGame)
            .ConfirmedBy("ResponseEagleGameConfig", "EagleGameInitializationCompleted")
            .ReturnsOn("ReturnFromEagleGameAfterCompletion");
        // This ID is the one that PlaySnakeSequence opens through the PopupOpener.
        Popup<PanelHandlerMiniGameQuit>("ID_Popup_EagleGameFailOffer", "eagle_game_fail_offer");
        DesignConfigEagleGameQuit.SetPictures("eagle/ClimbQuit", "eagle/ClimbFailed");
        DesignConfigGenericInfoPopupEagleGame.Icons = ["eagle/ClimbCup", "RewardBag", "eagle/ClimbSnake"];
        // Only the layers differ in this season; the picture names keep their defaults.
        DesignConfigEagleGame.SeasonalDesignConfigs["Winter"] = new() { ShownLayers = "base winter" };
    }
}
