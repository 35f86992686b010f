using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>Shows a decoration of the slot machine's page only on the given restaurant levels.</summary>
public sealed class CoreAnimationController(SceneObject animationsToPlayOnCore, params int[] levelsToPlayAnimation) : Component
{
    public IntVariable PlayerLevel = null!;

    [Hears("ResponsePlayerState")]
    public void SetAnimation() => animationsToPlayOnCore.IsActive = levelsToPlayAnimation.Contains(PlayerLevel.Value);

    protected override void Start() => SetAnimation();
}
