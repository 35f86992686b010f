using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game;

/// <summary>The scene in which the game is played. What the features bring to it stands in their Feature classes.</summary>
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
