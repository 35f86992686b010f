using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Where the icons of a page stand. The top columns grow downwards, the bottom ones upwards.</summary>
public sealed record IconColumns(TopIconColumn Left, TopIconColumn Right, float SlideAmount)
{
    private const float YAnchorDifferenceBottom = 140, BottomInset = 65, SlideAmountBottom = 145, BottomY = 1315;

    /// <summary>
    /// The left column ends above the cards, the right one stands between the next victim and the chef.
    /// The spare places are in the sky above the machine, around the piggy bank.
    /// </summary>
    public static readonly IconColumns Slot = new(
        Left: new(X: 50, TopY: 150, YAnchorDifference: 89, Length: 11) { SparePlaces = [new(140, 243), new(230, 150), new(230, 243)] },
        Right: new(X: 590, TopY: 325, YAnchorDifference: 89, Length: 8) { SparePlaces = [new(456, 150), new(456, 243), new(366, 150)] },
        SlideAmount: 100);

    /// <summary>Below the restaurant's name and stars.</summary>
    public static readonly IconColumns Restaurant = new(
        Left: new(X: 65, TopY: 290, YAnchorDifference: 100, Length: 7),
        Right: new(X: 590, TopY: 290, YAnchorDifference: 100, Length: 7),
        SlideAmount: 150);

    /// <summary>The point on the canvas, for a column whose highest slot number is lastSlot.</summary>
    public Vector2 PlaceOf(DesignConfigFloatingIcon design, int slot, int lastSlot, bool isInside)
    {
        float outwards = design.IsLeft ? -1 : 1;
        if (design.IsTop)
        {
            var place = ColumnOf(design).PlaceOf(slot, lastSlot);
            return isInside ? place : place with { X = ColumnOf(design).X + outwards * SlideAmount };
        }
        float x = design.IsLeft ? BottomInset : GameHost.CanvasSize.X - BottomInset;
        return new Vector2(isInside ? x : x + outwards * SlideAmountBottom, BottomY - slot * YAnchorDifferenceBottom);
    }

    public float ScaleOf(DesignConfigFloatingIcon design, int slot, int lastSlot) =>
        design.IsTop ? ColumnOf(design).ScaleOf(slot, lastSlot) : 1;

    private TopIconColumn ColumnOf(DesignConfigFloatingIcon design) => design.IsLeft ? Left : Right;
}

/// <summary>
/// A column with room for Length icons. More go to its spare places, and only when those are taken too does it close ranks.
/// </summary>
public sealed record TopIconColumn(float X, float TopY, float YAnchorDifference, int Length)
{
    public Vector2[] SparePlaces { get; init; } = [];

    public Vector2 PlaceOf(int slot, int lastSlot) => slot < LengthFor(lastSlot)
        ? new Vector2(X, TopY + slot * YAnchorDifference * ScaleOf(slot, lastSlot))
        : SparePlaces[slot - LengthFor(lastSlot)];

    /// <summary>By how much the steps of the column shrink, and its icons with them.</summary>
    public float ScaleOf(int slot, int lastSlot) => slot < LengthFor(lastSlot) ? (Length - 1f) / (LengthFor(lastSlot) - 1) : 1;

    private int LengthFor(int lastSlot) => Math.Max(Length, lastSlot + 1 - SparePlaces.Length);
}
