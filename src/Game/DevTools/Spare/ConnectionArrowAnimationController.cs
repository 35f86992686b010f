using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>An arrow that points something out on the slot screen, and what dims the rest meanwhile.</summary>
public sealed class ConnectionArrowAnimationController(SceneObject backgroundMask, SceneObject arrow) : Component
{
    public void ShowComponents() => backgroundMask.IsActive = arrow.IsActive = true;
    public void HideComponents() => backgroundMask.IsActive = arrow.IsActive = false;
}
