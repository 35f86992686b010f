using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// Where the icons of a page stand. The top columns grow downwards and close ranks when they run out of room; the bottom ones upwards.
public sealed record IconColumns
{
    private const float BottomStep = 140, BottomInset = 65, BottomSlideAmount = 145, BottomY = 1315, LowestTopY = 955;

    public static readonly IconColumns Slot = new();

    /// Below the restaurant's name and stars.
    public static readonly IconColumns Restaurant = new()
    {
        LeftInset = 65, SlideAmount = 150, Step = 100, LeftTopY = 290, RightTopY = 290,
    };

    public float LeftInset { get; init; } = 50;
    public float RightInset { get; init; } = 50;
    public float SlideAmount { get; init; } = 100;
    public float Step { get; init; } = 89;

    /// The middle of the first icons, from the top of the canvas. On the right the next victim stands above them.
    public float LeftTopY { get; init; } = 150;
    public float RightTopY { get; init; } = 325;

    /// The point on the canvas, for a column whose highest slot number is lastSlot.
    public Vector2 PlaceOf(DesignConfigFloatingIcon design, int slot, int lastSlot, bool isInside)
    {
        float inset = design.IsTop ? design.IsLeft ? LeftInset : RightInset : BottomInset;
        if (!isInside) inset -= design.IsTop ? SlideAmount : BottomSlideAmount;
        float y = design.IsTop ? TopY(design) + slot * Step * ScaleOf(design, lastSlot) : BottomY - slot * BottomStep;
        return new Vector2(design.IsLeft ? inset : GameHost.CanvasSize.X - inset, y);
    }

    /// By how much the steps of a column shrink, and its icons with them.
    public float ScaleOf(DesignConfigFloatingIcon design, int lastSlot) =>
        design.IsTop && lastSlot > 0 ? Math.Min(1, (LowestTopY - TopY(design)) / (lastSlot * Step)) : 1;

    private float TopY(DesignConfigFloatingIcon design) => design.IsLeft ? LeftTopY : RightTopY;
}
