using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Belongs to words such as "Tap to continue": the space bar is then a finger on them.</summary>
public sealed class SpaceTap : Component
{
    private bool isHeld;

    /// <summary>Nothing lies over the words but what they speak of.</summary>
    private bool IsWithinReach => Game.Scenes.Pick(Object.CanvasPosition) is not { } touched || Object.IsBelow(touched.Parent ?? touched);

    protected override void Update()
    {
        if (isHeld && !Game.Input.IsHeld(Key.Space)) Release();
        if (!Game.Input.IsPressed(Key.Space) || Game.Input.Pointer.IsDown || !IsWithinReach) return;
        isHeld = true;
        Game.Input.PointerDown(Game.Input.Viewport.ToWindow(Object.CanvasPosition));
    }

    protected override void OnDisable() => Release();

    private void Release()
    {
        if (!isHeld) return;
        isHeld = false;
        Game.Input.PointerUp(Game.Input.Viewport.ToWindow(Object.CanvasPosition));
    }
}
