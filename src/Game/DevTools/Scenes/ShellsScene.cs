/*
 * Starts the shell game by raising an event, with answers from one of two responders, which
 * AnswersAtOnce selects when Compose runs.
 */
using Bistro.Engine;

namespace Bistro.Game.DevTools;

public sealed class ShellsScene : FeatureScene
{
    public bool AnswersAtOnce { get; init; }

    protected override SceneObject[] Compose()
    {
        Canned<ShellGameResponder>(AnswersAtOnce ? new TestShellGame() : new TestShellGameManager());
        return [Controls.Button("Play", WhenFree(Raises("SplashStartShellGame")))];
    }
}
