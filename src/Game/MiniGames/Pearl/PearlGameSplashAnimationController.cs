using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// <summary>Covers the screen with water and then starts the pearl game, unless the player comes from the game's popup.</summary>
public sealed class PearlGameSplashAnimationController : Component
{
    private const float StartDelay = 0.8f;

    /// <summary>How many seconds the water covers the screen at most, if the game doesn't start.</summary>
    private const float LongestStay = 3;

    public LockStateController LockStateController = null!;
    public GameEvent StartPearlGame = null!, PearlGameSplashScreenShowed = null!;

    private readonly SplashScreen splashScreen = new() { Name = "PearlSplash", Source = "pearl/SeaFloor", Layer = Layers.Curtain - 1 };
    private Routine? lifting;

    public void ShowSplashScreenWithDelay(float delay)
    {
        LockStateController.Lock(this, LockTypes.Animation);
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
        LockStateController.Unlock(this);
        StartPearlGame.Raise();
    }

    public void PlaySplashInAnimation()
    {
        splashScreen.PlayIn();
        lifting?.Stop();
        lifting = Invoke(PlaySplashOutAnimation, LongestStay);
    }

    public void PlaySplashOutAnimation() => splashScreen.Play("Out");
    public void PlaySplashEmptyAnimation() => splashScreen.Play("Empty");
    public void EnableSplash() => splashScreen.IsActive = true;

    [Hears(nameof(TransitionType.GoingFromAnyPlaceToPearlGame) + "Covered")]
    public void DisableSplash()
    {
        lifting?.Stop();
        splashScreen.IsActive = false;
    }

    protected override void Layout() => Object.Children.Add(splashScreen);
}
