using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game;

/// Answers for the parts of the game that the loading screen waits for and that don't exist yet:
/// every player is past the tutorial.
/// Each part takes its lines away when it comes.
public sealed class NotBuiltYet : Component
{
    public BoolVariable IsTutorialCompleted = null!;
    public BoolVariable IsAutoSpinUnlocked = null!, IsBetMultiplierEnabled = null!;
    public GameEvent FirstTimeSceneOpeningPassedTutorial = null!;

    [Hears("SceneOpenedFirstTime")]
    public void PassTutorial()
    {
        IsTutorialCompleted.Value = IsAutoSpinUnlocked.Value = IsBetMultiplierEnabled.Value = true;
        FirstTimeSceneOpeningPassedTutorial.Raise();
    }
}
