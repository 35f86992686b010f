using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// The base of a mini-game's scene. The scene covers the pages and lies below top bar and curtain. When it closes, it releases all its
/// locks.
/// </summary>
public abstract class MiniGameScene : Component
{
    public LockStateController LockStateController = null!;
    public Transitions Transitions = null!;

    internal TransitionType WayBack { get; init; } = TransitionType.None;

    /// <summary>Builds the mini-game's objects as children of Object.</summary>
    protected abstract void CreateScene();

    /// <summary>Leaves the mini-game and closes the curtain over it.</summary>
    public void Close()
    {
        if (WayBack != TransitionType.None) Transitions.Play(WayBack);
    }

    protected sealed override void Layout()
    {
        (Object.Size, Object.Layer, Object.IsOpaque, Object.IsTouchable) = (GameHost.CanvasSize, Layers.AddedScenes, true, true);
        CreateScene();
    }

    /// <summary>Releases all locks of the scene's components, as the scene may close in the middle of an animation or a request.</summary>
    protected override void OnDestroy()
    {
        foreach (var component in Object.GetAll<Component>()) LockStateController.Unlock(component);
    }
}
