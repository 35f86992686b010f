using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>Starts the wild game after a spin with three dishes: first its start card, then the game itself.</summary>
public sealed class WildGameEntrance : Component
{
    public BoolVariable IsWildActive = null!;
    public IntVariable WildFoodCounter = null!;
    public GameEvent ShowSplashWildGame = null!, PlayChefWildAnimation = null!, TriggerCoreToWildTransition = null!;

    [Hears("SpinResultWild.ResultEvent")]
    public void Announce() => ShowSplashWildGame.Raise();

    [Hears("SplashStartWildGame")]
    public void ObserveStartWildGame()
    {
        PlayChefWildAnimation.Raise();
        IsWildActive.Value = true;
        WildFoodCounter.Value = WildRules.Spins;
        TriggerCoreToWildTransition.Raise();
    }
}
