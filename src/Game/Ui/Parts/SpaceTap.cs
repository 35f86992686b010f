using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>
/// Lets the space bar and the Enter key tap this object: a text such as "Tap to continue", or the only button of a screen.
/// </summary>
public sealed class SpaceTap : Component
{
    private bool isHeld;

    /// <summary>
    /// Whether the object is shown, and a tap could reach it. A button must be uncovered; a text may lie behind what takes its taps.
    /// </summary>
    internal bool IsWithinReach => Object.IsLive && (Object is Button
        ? Game.Scenes.IsWithinReach(Object)
        : Game.Scenes.Pick(Object.CanvasPosition) is not { } touched || Object.IsBelow(touched.Parent ?? touched));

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
