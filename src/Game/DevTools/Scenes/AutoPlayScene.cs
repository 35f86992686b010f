/*
 * Offers a button that presses the spin button by sending pointer input to its centre, so that the
 * tap takes the way of real input instead of calling the button's handler.
 */
using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.DevTools;

public sealed class AutoPlayScene : FeatureScene
{
    protected override SceneObject[] Compose()
    {
        Ground.IsActive = false;
        var play = Script(new TestAutoPlay());
        return [Controls.Button("Tap spin", TapSpin)];

        void TapSpin()
        {
            // The button is looked up at each tap; if there is none, nothing happens.
            if (Object.Find("SpinButton") is { } button) play.ClickAt(button.ToCanvas(button.Size / 2));
        }
    }
}

/// <summary>Taps the screen as a finger would, within one frame.</summary>
public sealed class TestAutoPlay : Component
{
    public void ClickAt(Vector2 position)
    {
        var target = Game.Scenes.Pick(position);
        foreach (string role in (string[])["selectedObject", "hovered", "pointerPress"]) Log.Write($"pointerData.{role} {target}", "Test");
        // The target above is only logged. The input expects window coordinates, while the
        // position is on the canvas.
        var inWindow = Game.Input.Viewport.ToWindow(position);
        Game.Input.PointerDown(inWindow);
        Game.Input.PointerUp(inWindow);
    }
}
