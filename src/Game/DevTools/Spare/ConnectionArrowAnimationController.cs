using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>Shows and hides an arrow that points at something on the slot screen, and the mask that dims everything else.</summary>
public sealed class ConnectionArrowAnimationController(SceneObject backgroundMask, SceneObject arrow) : Component
{
    public void ShowComponents() => backgroundMask.IsActive = arrow.IsActive = true;
    public void HideComponents() => backgroundMask.IsActive = arrow.IsActive = false;
}
