/*
 * Connects three dropdowns to the types of the haptic controller, and buttons to its feedback
 * methods. A choice is written to the controller at once, so the next press of a button already
 * finds it there.
 */
using Bistro.Engine;
using Bistro.Game.Platform;

namespace Bistro.Game.DevTools;

/// <summary>Tries out the jolts, short shakes of the picture: every strength with every type.</summary>
public sealed class HapticsScene : ToolScene
{
    public HapticController HapticController = null!;

    public Dropdown LightDropdown { get; } = Types("Light type");

    public Dropdown MediumDropdown { get; } = Types("Medium type");

    public Dropdown HeavyDropdown { get; } = Types("Heavy type");

    public void SetLightType() => HapticController.HapticLightType = LightDropdown.Value;

    public void SetMediumType() => HapticController.HapticMediumType = MediumDropdown.Value;

    public void SetHeavyType() => HapticController.HapticHeavyType = HeavyDropdown.Value;

    protected override SceneObject[] Compose()
    {
        // These handlers carry a choice to the controller. Nothing here writes the types when the
        // scene opens, so they stay as they are until the developer chooses.
        LightDropdown.Changed = SetLightType;
        MediumDropdown.Changed = SetMediumType;
        HeavyDropdown.Changed = SetHeavyType;
        Ground.Children.Add(new Picture { Source = "Bell", Size = new(300) });
        return
        [
            LightDropdown, MediumDropdown, HeavyDropdown,
            Controls.Button("Light", HapticController.LightFeedback), Controls.Button("Medium", HapticController.MediumFeedback),
            Controls.Button("Heavy", HapticController.HeavyFeedback), Controls.Button("Vibrate", () => TestHapticFeedback.Vibrate(Game)),
        ];
    }

    /// <summary>
    /// Static, because the initializers of the properties call it, and these can't use the
    /// instance. Each call creates a dropdown of its own.
    /// </summary>
    private static Dropdown Types(string name) => new() { Name = name, Options = ["Sideways", "Up and down", "Diagonal"] };
}

public static class TestHapticFeedback
{
    /// <summary>Jolts the picture even if the player has switched that off. Returns whether it could be seen.</summary>
    public static bool Vibrate(GameHost game)
    {
        Log.Write(nameof(TestHapticFeedback), "Watch");
        game.Assets.Get<HapticController>().HeavyFeedback();
        // The answer depends only on whether the game is in the background; the jolt is requested
        // either way.
        return !game.IsInBackground;
    }
}
