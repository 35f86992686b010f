using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game;

/// Answers for the parts of the game that the loading screen waits for and that don't exist yet: the store starts at once,
/// the restaurant's scene is there, and every player is past the tutorial. Each part takes its lines away when it comes.
public sealed class NotBuiltYet : Component
{
    public BoolVariable IsPurchasingInitializeCompleted = null!, IsTutorialCompleted = null!;
    public BoolVariable IsAutoSpinUnlocked = null!, IsBetMultiplierEnabled = null!;
    public GameEvent PurchasingInitializationCompleted = null!, LevelSceneAsyncLoadSucceeded = null!;
    public GameEvent FirstTimeSceneOpeningPassedTutorial = null!;

    protected override void Start()
    {
        IsPurchasingInitializeCompleted.Value = true;
        PurchasingInitializationCompleted.Raise();
        LevelSceneAsyncLoadSucceeded.Raise();
    }

    [Hears("SceneOpenedFirstTime")]
    public void PassTutorial()
    {
        IsTutorialCompleted.Value = IsAutoSpinUnlocked.Value = IsBetMultiplierEnabled.Value = true;
        FirstTimeSceneOpeningPassedTutorial.Raise();
    }
}
