/*
 * Connects the daily wheel to the rest of the game: its manager, its screen, its icon and its menu
 * entry. Opening the wheel raises OnButtonClickedDailySpin, which both starts the screen and asks
 * for fresh data. When the screen closes, ScreenIndex decides which page follows.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed class DailySpinFeature : Feature
{
    public DailySpinData DailySpinData = null!;
    public DesignConfigDailySpin DesignConfigDailySpinDefault = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public IntVariable ScreenIndex = null!;
    public GameEvent OnButtonClickedDailySpin = null!, RequestDailySpinConfig = null!, RequestAdConfig = null!;
    public GameEvent ChangeScreenToMainWithoutAnim = null!, ChangeScreenToMetaWithoutAnim = null!;

    /// <summary>Asks the server for the wheel's prizes whenever the player opens the daily wheel. They grow with his level.</summary>
    [Hears(nameof(OnButtonClickedDailySpin))]
    public void AskForPrizes()
    {
        RequestDailySpinConfig.Raise();
        RequestAdConfig.Raise();
    }

    /// <summary>Shows the restaurant or the slot machine after the daily wheel has closed, whichever ScreenIndex says.</summary>
    [Hears(nameof(TransitionType.SceneTransitionToReturnFromDailySpinToPreviousScreenClosed) + "Covered")]
    public void TurnToChosenPage() =>
        (ScreenIndex.Value == (int)GamePage.Restaurant ? ChangeScreenToMetaWithoutAnim : ChangeScreenToMainWithoutAnim).Raise();

    protected override void Declare()
    {
        InMainScene<WebDailySpinManager>();
        OnInit<WebDailySpinManager>(InitStep.DailySpin,
            static (manager, init) => manager.CheckAndParseDailySpinConfig(init.Config.DailySpin, init.Player.DailySpin));
        // When the countdown ends, the same two requests go out as on opening. Their replies reach
        // SetAndShowDailySpin, which can then change an open screen to the free wheel.
        DailySpinData.CountdownData.CountdownEndEvents.AddRange(RequestDailySpinConfig, RequestAdConfig);

        // The screen raises the event named in ConfirmedBy at the end of Start, once its pictures
        // are set, and the one in ReturnsOn from CloseSpinWheel. The names are plain strings, so
        // renaming an event means changing them here too.
        MiniGame<DailySpinController>(TransitionType.SceneTransitionToDisplayDailySpinScreenClosed)
            .StartsOn(nameof(OnButtonClickedDailySpin))
            .WithSeasonalLabel(DesignConfigDailySpinDefault.GetCurrentSeasonLabel)
            .ConfirmedBy("DailySpinSpriteSetOperationCompleted")
            .ReturnsOn("OnButtonClickedCloseSpinWheel");
        // Only the layers differ in this design; its other properties keep the defaults of
        // DesignConfigDailySpin.
        DesignConfigDailySpinDefault.SeasonalDesignConfigs["Winter"] = new() { ShownLayers = "winter" };

        Icon("DailySpin", DailySpinData, new()
        {
            AlignmentType = Alignment.TopRight, SpriteBackground = "MenuDailySpin", NotificationVariable = FreeSpins,
            IsUnlocked = FeatureUnlockController.IsDailySpinEnabled, LevelToUnlock = FeatureUnlockController.DailySpinPopupMinLevel,
        }).Raises = nameof(OnButtonClickedDailySpin);
        Menu(MenuButton.DailySpin, OnButtonClickedDailySpin).HasDot = () => DailySpinData.IsAvailable;
    }

    /// <summary>
    /// A spin for a video isn't counted, although it is enough for GetAvailability to return true.
    /// </summary>
    private int FreeSpins() => DailySpinData.IsAvailable ? 1 : 0;
}
