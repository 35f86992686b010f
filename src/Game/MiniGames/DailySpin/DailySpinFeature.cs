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

    /// <summary>Asks for the prizes at every visit, because they grow with the level. The curtain is still closing meanwhile.</summary>
    [Hears(nameof(OnButtonClickedDailySpin))]
    public void AskForPrizes()
    {
        RequestDailySpinConfig.Raise();
        RequestAdConfig.Raise();
    }

    /// <summary>Returns to the page in ScreenIndex. It was set by whoever closed the wheel, and needn't be the page from before.</summary>
    [Hears(nameof(TransitionType.SceneTransitionToReturnFromDailySpinToPreviousScreenClosed) + "Covered")]
    public void TurnToChosenPage() =>
        (ScreenIndex.Value == (int)GamePage.Restaurant ? ChangeScreenToMetaWithoutAnim : ChangeScreenToMainWithoutAnim).Raise();

    protected override void Declare()
    {
        InMainScene<WebDailySpinManager>();
        OnInit<WebDailySpinManager>(InitStep.DailySpin,
            static (manager, init) => manager.CheckAndParseDailySpinConfig(init.Config.DailySpin, init.Player.DailySpin));
        DailySpinData.CountdownData.CountdownEndEvents.AddRange(RequestDailySpinConfig, RequestAdConfig);

        MiniGame<DailySpinController>(TransitionType.SceneTransitionToDisplayDailySpinScreenClosed)
            .StartsOn(nameof(OnButtonClickedDailySpin))
            .WithSeasonalLabel(DesignConfigDailySpinDefault.GetCurrentSeasonLabel)
            .ConfirmedBy("DailySpinSpriteSetOperationCompleted")
            .ReturnsOn("OnButtonClickedCloseSpinWheel");
        DesignConfigDailySpinDefault.SeasonalDesignConfigs["Winter"] = new() { ShownLayers = "winter" };

        Icon("DailySpin", DailySpinData, new()
        {
            AlignmentType = Alignment.TopRight, SpriteBackground = "MenuDailySpin", NotificationVariable = FreeSpins,
            IsUnlocked = FeatureUnlockController.IsDailySpinEnabled, LevelToUnlock = FeatureUnlockController.DailySpinPopupMinLevel,
        }).Raises = nameof(OnButtonClickedDailySpin);
        Menu(MenuButton.DailySpin, OnButtonClickedDailySpin).HasDot = () => DailySpinData.IsAvailable;
    }

    private int FreeSpins() => DailySpinData.IsAvailable ? 1 : 0;
}
