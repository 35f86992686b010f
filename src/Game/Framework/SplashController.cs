using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Localization;

namespace Bistro.Game.Framework;

/// <summary>
/// The first scene of every start: shows the season's picture, and goes on when the texts and the social network are ready.
/// </summary>
public sealed class SplashController : Component
{
    public DesignConfigSplash DesignConfigSplash = null!;
    public SceneLoader SceneLoader = null!;
    public LocalizationManager LocalizationManager = null!;
    public StartAnalytics StartAnalytics = null!;
    public GameEvent InitializeFacebookSdk = null!;

    private bool isFacebookSdkInitializationFinished, isLocalizationTablesLoaded;

    protected override void Layout()
    {
        DesignConfigSplash.ChooseSprite();
        Object.Children.Add(new SplashView());
    }

    protected override void Start() => StartRoutine(Prepare());

    [Hears("FacebookSdkInitializationFinished")]
    public void FacebookInitializationFinished()
    {
        isFacebookSdkInitializationFinished = true;
        CheckAndAdvanceToInitializationScene();
    }

    private IEnumerator<Wait> Prepare()
    {
        // The picture is drawn first; everything else may take its time.
        yield return Wait.Frame;
        StartAnalytics.AppOpen();
        InitializeFacebookSdk.Raise();
        LocalizationManager.InitializeLocalization();
        StartAnalytics.LocalizationTablesInitializationCompleted();
        isLocalizationTablesLoaded = true;
        CheckAndAdvanceToInitializationScene();
    }

    private void CheckAndAdvanceToInitializationScene()
    {
        if (isLocalizationTablesLoaded && isFacebookSdkInitializationFinished) SceneLoader.LoadInitialization();
    }
}
