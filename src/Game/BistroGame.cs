using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game;

/// The game as a whole: what the engine needs to know before the first scene.
public static class BistroGame
{
    public static void Start(GameHost game, GameSettings settings, string firstScene = SceneNames.Splash)
    {
        Prepare(game);
        game.Scenes.Define(SceneNames.Splash, () => new SceneObject());
        game.Scenes.Load(firstScene);
    }

    public static void Prepare(GameHost game)
    {
        // Each subsystem gives its shared assets their start values in its own <Subsystem>Assets class.
        FrameworkAssets.Author(game.Assets);
    }
}
