using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game;

/// The scene in which the game is played. What the features bring to it stands in their Feature classes.
public static class MainScene
{
    public static SceneObject Build(GameHost game) => Features.Of(game).AddToMainScene(new()
    {
        Children =
        {
            new SlotScreen(),
            new PanelHandlerTopBar(),
            new SettingsButton { Object = { Layer = Layers.TopBar, Anchor = Place.TopRight, Position = new(-48, 48) } },
            new AudioManager(),
        },
        Components =
        {
            new MainSceneStart(),
            new NotBuiltYet(),
            new AddressableAssetManager(),
        },
    });
}

/// The player always starts at the slot machine.
public sealed class MainSceneStart : Component
{
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!;

    protected override void Awake() => CurrentGameState.Value = GameStateCore;
}
