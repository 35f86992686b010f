namespace Bistro.Engine;

/// <summary>
/// Reports quick strokes anywhere on the screen, also over objects that take the pointer. A slanted stroke counts for both directions.
/// </summary>
public sealed class SwipeDetector : Component
{
    private const float SwipeThreshold = 50;

    private double fingerDownTime = double.NegativeInfinity;

    /// <summary>How many seconds a stroke over the screen may take.</summary>
    public float TimeThreshold { get; init; } = 0.3f;

    public Action? OnSwipeLeft { get; set; }
    public Action? OnSwipeRight { get; set; }
    public Action? OnSwipeUp { get; set; }
    public Action? OnSwipeDown { get; set; }

    /// <summary>
    /// Whether strokes over the screen count now. Asked at the end of each: a tutorial wants none before its step begins.
    /// </summary>
    public Func<bool> IsWanted { get; set; } = static () => true;

    protected override void Update()
    {
        var pointer = Game.Input.Pointer;
        if (pointer.WentDown) fingerDownTime = Game.Time.RealNow;
        if (!pointer.WentUp || Game.Time.RealNow - fingerDownTime > TimeThreshold || !IsWanted()) return;
        var way = pointer.Position - pointer.Start;
        if (Math.Abs(way.X) > SwipeThreshold) (way.X > 0 ? OnSwipeRight : OnSwipeLeft)?.Invoke();
        if (Math.Abs(way.Y) > SwipeThreshold) (way.Y > 0 ? OnSwipeDown : OnSwipeUp)?.Invoke();
    }
}
