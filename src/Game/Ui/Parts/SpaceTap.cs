using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>
/// Belongs to words such as "Tap to continue", or to the one button of a screen: space bar and enter key are then a finger on them.
/// </summary>
public sealed class SpaceTap : Component
{
    private bool isHeld;

    /// <summary>Nothing lies over the words but what they speak of, and nothing over a button.</summary>
    internal bool IsWithinReach => Object is Button
        ? Game.Scenes.IsWithinReach(Object)
        : Game.Scenes.Pick(Object.CanvasPosition) is not { } touched || Object.IsBelow(touched.Parent ?? touched);

    protected override void Update()
    {
        var input = Game.Input;
        if (isHeld && !input.IsHeld(Key.Space) && !input.IsHeld(Key.Enter)) Release();
        bool isPressed = input.IsPressed(Key.Space) || input.IsPressed(Key.Enter);
        if (!isPressed || input.Pointer.IsDown || !IsWithinReach) return;
        isHeld = true;
        input.PointerDown(input.Viewport.ToWindow(Object.CanvasPosition));
    }

    protected override void OnDisable() => Release();

    private void Release()
    {
        if (!isHeld) return;
        isHeld = false;
        Game.Input.PointerUp(Game.Input.Viewport.ToWindow(Object.CanvasPosition));
    }
}
