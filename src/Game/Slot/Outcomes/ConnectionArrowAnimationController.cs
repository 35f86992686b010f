using Bistro.Engine;

namespace Bistro.Game.Slot;

/// An arrow that points something out on the slot screen, and what dims the rest meanwhile.
public sealed class ConnectionArrowAnimationController(SceneObject backgroundMask, SceneObject arrow) : Component
{
    public void ShowComponents() => backgroundMask.IsActive = arrow.IsActive = true;
    public void HideComponents() => backgroundMask.IsActive = arrow.IsActive = false;
}
