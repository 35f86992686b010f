/*
 * Registers the shell game with the rest of the program: its request manager, its scene with the
 * events that confirm and end it, its two popups and its winter look. Before the scene exists,
 * TakeTier can already fill in the tier.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;

namespace Bistro.Game.MiniGames;

public sealed class ShellGameFeature : Feature
{
    public ShellGameData ShellGameData = null!;
    public ShellGameAnalytics ShellGameAnalytics = null!;
    public DesignConfigShellGame DesignConfigShellGame = null!;
    public DesignConfigMiniGameQuit DesignConfigShellGameQuit = null!;
    public PendingRewards PlayerPendingRewardsToBeCollected = null!;
    public IntVariable ShellGameType = null!;

    /// <summary>Reads the tier of the game, such as gold, from the player's rewards, so that the start card can already show it.</summary>
    [Hears("SplashShownShellGame")]
    public void TakeTier()
    {
        // If several games are waiting, the last one in the list counts. Without one the tier
        // stays as it was. The server's answer to RequestShellGame later overwrites
        // ShellGameData.Type.
        if (PlayerPendingRewardsToBeCollected.Items.LastOrDefault(item => item.Name == "shell_game") is { } game)
            ShellGameType.Value = ShellGameData.Type = (int)game.Value;
    }

    protected override void Declare()
    {
        // The manager belongs to the main scene because it must hear "SplashStartShellGame" before
        // the game's own scene is opened.
        InMainScene<WebShellGameManager>();
        MiniGame<ShellGameController>(TransitionType.GoingFromAnyPlaceToShellGame)
            .ConfirmedBy("ResponseShellGame", "ShellGameSceneInitializeCompleted")
            .ReturnsOn("ReturnFromShellGameAfterCompletion");
        Popup<PanelHandlerMiniGameQuit>("ID_Popup_MiniGameQuit", "mini_game_quit");
        Popup<PanelHandlerMiniGameQuit>("ID_Popup_ShellGameFailOffer", "shell_game_fail_offer");
        DesignConfigShellGameQuit.SetPictures("shell/TourQuit", "shell/TourFailed");
        DesignConfigShellGame.SeasonalDesignConfigs["Winter"] = new() { ShownLayers = "base winter" };
    }
}
