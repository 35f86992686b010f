using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

/// <summary>
/// The loading screen. It opens the main scene behind itself, shows the progress, and disappears when the player can play.
/// </summary>
public sealed partial class PanelHandlerLoading : Component
{
    private const float SecondsPerTip = 2, SecondsFull = 0.8f, FadeInSeconds = 0.2f;

    /// <summary>Which part of its way the loading bar still has to go after a second, and its speed while no size is known.</summary>
    private const float WayLeft = 0.004f, CreepPerSecond = 0.1f;

    public LockStateController LockStateController = null!;
    public LocalizationManager LocalizationManager = null!;
    public StartAnalytics StartAnalytics = null!;
    public IntVariable LoadingProgressDuration = null!;
    public SceneLoader SceneLoader = null!;
    public VisiblePanels VisiblePanels = null!;
    public StringVariable ID_Popup_LeaveApp = null!;

    /// <summary>How far the downloads are: progress in percent, sizes in bytes.</summary>
    public FloatVariable LoadingProgressRequiredAddressablesDownload = null!, LoadingProgressAddressablesDownload = null!;
    public LongVariable LoadingProgressRequiredAddressableSize = null!, LoadingProgressAddressableSize = null!;
    public FloatVariable LoadingProgressScene = null!;

    public BoolVariable IsPurchasingInitializeCompleted = null!;
    public GameEvent SceneOpenedFirstTime = null!, LoadingScreenHid = null!;

    private bool isInitialConfigReceived, isPlayerMetaDownloadCompleted, isLevelSceneAsyncLoadSucceeded;
    private bool isRequiredAddressableDownloadCompleted, loadingBarTweenIsComplete, isLoadingProgressCompleted, isHidden;
    private ProgressBar loadingBar = null!;
    private Text loadingText = null!;
    private double startTime;
    private float fill;

    protected override void Start()
    {
        startTime = Game.Time.RealNow;
        Object.Alpha = 0;
        Object.FadeTo(1, FadeInSeconds).OnComplete(LoadMain);
        LockStateController.Lock(this, LockTypes.Popup);
        StartAnalytics.LoadingProgressBarStarted();
        StartRoutine(FillBar());
        StartRoutine(ShowTips());
    }

    protected override void OnDestroy() => LockStateController.Unlock(this);

    [Hears("ResponseInitialConfig")]
    public void ObserveResponseInitialConfig() => Complete(ref isInitialConfigReceived);

    [Hears("LevelSceneAsyncLoadSucceeded")]
    public void ObserveLevelSceneAsyncLoadSucceeded() => Complete(ref isLevelSceneAsyncLoadSucceeded);

    [Hears("RequiredAddressablesDownloadCompleted")]
    public void ObserveRequiredAddressablesDownloadCompleted() => Complete(ref isRequiredAddressableDownloadCompleted);

    [Hears("PlayerMetaDownloadCompleted")]
    public void ObservePlayerMetaDownloadCompleted() => Complete(ref isPlayerMetaDownloadCompleted);

    /// <summary>Raises SceneOpenedFirstTime when everything is loaded. The tutorial or the game then hides this screen.</summary>
    [Hears("PurchasingInitializationCompleted")]
    public void CheckConditions()
    {
        bool isReady = IsPurchasingInitializeCompleted.Value && isPlayerMetaDownloadCompleted && isInitialConfigReceived
            && isLevelSceneAsyncLoadSucceeded && isRequiredAddressableDownloadCompleted && loadingBarTweenIsComplete
            && LoadingProgressScene.Value >= 100;
        if (!isReady || isLoadingProgressCompleted) return;
        isLoadingProgressCompleted = true;
        LoadingProgressDuration.Value = (int)(2 * (Game.Time.RealNow - startTime));
        SceneOpenedFirstTime.Raise();
    }

    [Hears("TutorialStarted"), Hears("FirstTimeSceneOpeningPassedTutorial")]
    public void Hide()
    {
        if (isHidden) return;
        isHidden = true;
        Object.IsTouchable = false;
        LockStateController.Unlock(this);
        LoadingScreenHid.Raise();
        SplashView.GoThroughDoor(Object);
        Object.FadeTo(0, SplashView.DoorSeconds).OnComplete(SceneLoader.UnloadLoading);
    }

    /// <summary>Opens the main scene. The scene before is unloaded only then, as it is visible until this screen covers it.</summary>
    private void LoadMain() => SceneLoader.LoadMain(() =>
    {
        ReportProgress();
        SceneLoader.UnloadInitialization();
    });

    private void Complete(ref bool flag)
    {
        flag = true;
        ReportProgress();
        CheckConditions();
    }

    /// <summary>Fills the loading bar as the downloads and the main scene are loaded. The bar never goes back.</summary>
    private IEnumerator<Wait> FillBar()
    {
        float goal = 0;
        while (!isRequiredAddressableDownloadCompleted || !isPlayerMetaDownloadCompleted || LoadingProgressScene.Value < 100)
        {
            goal = Math.Clamp(Math.Max(goal, DownloadedShare() ?? goal + CreepPerSecond * Game.Time.RealDelta), 0, 1);
            ShowFill(fill + (goal - fill) * (1 - MathF.Pow(WayLeft, Game.Time.RealDelta)));
            yield return Wait.Frame;
        }
        float start = fill;
        for (float time = 0; time < SecondsFull; time += Game.Time.RealDelta)
        {
            ShowFill(start + (1 - start) * Ease.InOutQuad(time / SecondsFull));
            yield return Wait.Frame;
        }
        ShowFill(1);
        // The popups that greet the player would cover the question whether he wants to leave.
        while (!Game.Scenes.IsDrawnBelow(Layers.LoadingScreen) || VisiblePanels.Contains(ID_Popup_LeaveApp)) yield return Wait.Frame;
        loadingBarTweenIsComplete = true;
        CheckConditions();
    }

    /// <summary>The part that is downloaded, from 0 to 1. Null if there is nothing to download, or the size isn't known yet.</summary>
    private float? DownloadedShare()
    {
        float required = LoadingProgressRequiredAddressableSize.Value, level = LoadingProgressAddressableSize.Value;
        if (required + level <= 0) return null;
        return (required * LoadingProgressRequiredAddressablesDownload.Value + level * LoadingProgressAddressablesDownload.Value)
            / (required + level) / 100;
    }

    private void ShowFill(float value)
    {
        bool isNewPercent = (int)(value * 100) != (int)(fill * 100) || loadingBar.Text == "";
        fill = loadingBar.Value = value;
        if (!isNewPercent) return;
        loadingBar.Text = ((int)(fill * 100)).ToPercent();
        // This loads the pictures of the main scene, although the scene is still covered.
        _ = Game.Scenes.IsDrawnBelow(Layers.LoadingScreen);
    }

    /// <summary>Shows one tip after the other on the loading screen. The last one stays while the screen disappears.</summary>
    private IEnumerator<Wait> ShowTips()
    {
        while (!isHidden)
        {
            loadingText.Value = LocalizationManager.LoadingRandomInfoText();
            yield return Wait.Seconds(SecondsPerTip);
        }
    }

    private void ReportProgress() => StartAnalytics.LoadingProgress(
        IsPurchasingInitializeCompleted.Value, isPlayerMetaDownloadCompleted, isInitialConfigReceived, isLevelSceneAsyncLoadSucceeded,
        LoadingProgressAddressablesDownload.Value / 100,
        isRequiredAddressableDownloadCompleted, LoadingProgressRequiredAddressablesDownload.Value / 100,
        LoadingProgressScene.Value >= 100, LoadingProgressScene.Value / 100);
}
