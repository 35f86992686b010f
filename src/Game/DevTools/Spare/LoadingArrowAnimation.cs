using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>A round arrow that turns while it is shown.</summary>
public sealed class LoadingArrowAnimation : Component
{
    private const float StartAngle = 315, MaxAngle = 300, FillDuration = 3, RotateDuration = 2;

    // Mirrored, because it turns counter-clockwise.
    private readonly Picture RadialFill = new()
    {
        Source = "LoadingArrow", RelativeSize = Vector2.One, FillDirection = FillDirection.Radial, Filled = StartAngle / 360,
        Scale = new(-1, 1),
    };

    /// <summary>Makes the arrow also shrink and grow along its circle.</summary>
    public void RotateArrow()
    {
        RadialFill.KillTweens();
        NewSweep(0).Ease(Ease.OutQuad).OnComplete(() => NewSweep(MaxAngle).OnComplete(RotateArrow));
    }

    protected override void Layout() => Object.Children.Add(RadialFill);

    protected override void OnEnable() => Object.RotateTo(Object.Rotation + YUp.Angle(360), RotateDuration).Ease(Ease.OutQuad).Loop();

    protected override void OnDisable() => Object.CompleteTweens();

    private Tween NewSweep(float angle)
    {
        float from = RadialFill.Filled;
        return RadialFill.Animate(FillDuration, t => RadialFill.Filled = float.Lerp(from, angle / 360, t));
    }
}
