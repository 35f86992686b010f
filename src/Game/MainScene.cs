using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game;

/// <summary>The scene in which the game is played. Most of its content is declared in the Feature classes.</summary>
public static class MainScene
{
    public static SceneObject Build(GameHost game) => Features.Of(game).AddToMainScene(new()
    {
        Children =
        {
            new ScreenSelectionController(),
            new PanelHandlerTopBar(),
            new AudioManager(),
        },
        Components =
        {
            new AddressableAssetManager(),
        },
    });
}
