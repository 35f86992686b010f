using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game;

/// The scene in which the game is played. Every subsystem adds here what it shows, or the component that works for it behind the scenes.
public static class MainScene
{
    public static SceneObject Build() => new()
    {
        Children =
        {
            new SlotScreen(),
            new SettingsButton { Object = { Anchor = Place.TopRight, Position = new(-52, 142) } },
            new AudioManager(),
        },
        Components =
        {
            new MainSceneStart(),
            new NotBuiltYet(),
            new AddressableAssetManager(),

            // Server managers.
            new WebStateManager(),
            new WebConfigManager(),
            new WebUtilsManager(),
            new WebSpinManager(),
            new WebChefManager(),
        },
    };
}

/// The player always starts at the slot machine.
public sealed class MainSceneStart : Component
{
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!;

    protected override void Awake() => CurrentGameState.Value = GameStateCore;
}
