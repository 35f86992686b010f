using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// Floods the screen and then starts the pearl game: a way in for whoever has no entry popup to show.
public sealed class PearlGameSplashAnimationController : Component
{
    private const float StartDelay = 0.8f;

    public LockStateController LockStateController = null!;
    public GameEvent StartPearlGame = null!, PearlGameSplashScreenShowed = null!;

    private readonly SplashScreen splashScreen = new() { Name = "PearlSplash", Source = "pearl/SeaFloor" };

    public void ShowSplashScreenWithDelay(float delay)
    {
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Animation);
        Invoke(ShowSplashScreen, delay);
    }

    public void ShowSplashScreen()
    {
        PearlGameSplashScreenShowed.Raise();
        PlaySplashInAnimation();
        Invoke(StartPearl, StartDelay);
    }

    public void StartPearl()
    {
        LockStateController.RestorePreservedLockStates(this);
        StartPearlGame.Raise();
    }

    public void PlaySplashInAnimation() => splashScreen.PlayIn();
    public void PlaySplashOutAnimation() => splashScreen.Play("Out");
    public void PlaySplashEmptyAnimation() => splashScreen.Play("Empty");
    public void EnableSplash() => splashScreen.IsActive = true;

    [Hears("GoingFromAnyPlaceToPearlGameCovered")]
    public void DisableSplash() => splashScreen.IsActive = false;

    protected override void Layout() => Object.Children.Add(splashScreen);
}
