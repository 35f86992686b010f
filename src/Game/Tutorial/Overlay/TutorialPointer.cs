using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Tutorial;

/// <summary>The hand of the tutorial. It taps on the step's target and follows it, or shows how to swipe.</summary>
public sealed class TutorialPointer : Component
{
    private const float GrowSeconds = 0.5f, SwipeSeconds = 1.5f, SwipeLength = 360, SwipeY = 730, LowestFromBelow = 1270;
    private static readonly Vector2 Fingertip = new(0.28f, 0.12f);

    private readonly Picture hand = new() { Name = "TutorialHand", Source = "Hand", Size = new(150), Pivot = Fingertip, IsActive = false };
    private readonly Picture swipeTrail = new() { Source = "SwipeArrow", Size = new(440, 110), IsActive = false };

    private TutorialStep? pointedOut;
    private int swipeDirection;

    /// <summary>Seconds since the tutorial's hand has appeared. Negative before that.</summary>
    private float seconds;

    public void SetPointerLocation(TutorialStep step, float delay) => (pointedOut, seconds) = (step, -delay);

    public void HidePointer() => (pointedOut, hand.IsActive) = (null, false);

    /// <summary>Lets the tutorial's hand show how to swipe: -1 is to the left, 1 to the right.</summary>
    public void StartAnimationSwipePointer(int direction, float delay) => (swipeDirection, seconds) = (direction, -delay);

    public void HideSwipePointer() => (swipeDirection, swipeTrail.IsActive, hand.IsActive) = (0, false, false);

    protected override void Layout()
    {
        (Object.RelativeSize, Object.Layer) = (Vector2.One, Layers.Tutorial + 2);
        Object.Children.Add(swipeTrail, hand);
    }

    protected override void LateUpdate()
    {
        if (pointedOut == null && swipeDirection == 0) return;
        seconds += Game.Time.Delta;
        var target = pointedOut?.PointerPlace;
        swipeTrail.IsActive = seconds > 0 && swipeDirection != 0;
        hand.IsActive = swipeTrail.IsActive || (seconds > 0 && target != null);
        if (swipeTrail.IsActive) Swipe();
        else if (target is { } point) Point(point);

        // The hand grows again when it reaches its next target.
        else seconds = Math.Min(seconds, 0);
    }

    /// <summary>Shows the hand, which grows and then taps again and again. Low on the screen, it comes from above.</summary>
    private void Point(Vector2 target)
    {
        float lift = MathF.Abs(MathF.Sin(seconds * 4)), growth = Ease.OutQuad(Math.Clamp(seconds / GrowSeconds, 0, 1));
        var facing = new Vector2(1, target.Y > LowestFromBelow ? -1 : 1);
        (hand.Alpha, hand.Scale) = (1, facing * growth * (0.92f + 0.08f * lift));
        hand.CanvasPosition = target + facing * new Vector2(12, 26) * lift;
    }

    private void Swipe()
    {
        float share = seconds / SwipeSeconds % 1, way = Ease.InOutQuad(Math.Clamp(share * 1.6f - 0.25f, 0, 1));
        var middle = new Vector2(GameHost.CanvasSize.X / 2, SwipeY);
        (hand.Alpha, hand.Scale) = (Math.Min(1, Math.Min(share, 1 - share) * 8), Vector2.One);
        hand.CanvasPosition = middle + new Vector2(swipeDirection * SwipeLength * (way - 0.5f), 0);
        (swipeTrail.Scale, swipeTrail.Alpha) = (new Vector2(swipeDirection, 1), Math.Min(1, seconds * 4));
        swipeTrail.CanvasPosition = middle;
    }
}
