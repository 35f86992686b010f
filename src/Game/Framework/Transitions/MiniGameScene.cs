using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// The root of a mini-game's scene. It covers the pages, lies below top bar and curtain, and leaves no lock behind.
/// The music follows the transition; see AudioManager.
/// </summary>
public abstract class MiniGameScene : Component
{
    public LockStateController LockStateController = null!;
    public Transitions Transitions = null!;

    internal TransitionType WayBack { get; init; } = TransitionType.None;

    /// <summary>Builds what the player sees below Object.</summary>
    protected abstract void CreateScene();

    /// <summary>Leaves the game through its curtain.</summary>
    public void Close()
    {
        if (WayBack != TransitionType.None) Transitions.Play(WayBack);
    }

    protected sealed override void Layout()
    {
        (Object.Size, Object.Layer, Object.IsOpaque, Object.IsTouchable) = (GameHost.CanvasSize, Layers.AddedScenes, true, true);
        CreateScene();
    }

    /// <summary>The scene may go in the middle of an animation or a request.</summary>
    protected override void OnDestroy()
    {
        foreach (var component in Object.GetAll<Component>()) LockStateController.Unlock(component);
    }
}
