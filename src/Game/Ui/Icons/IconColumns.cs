using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Where the icons of a page stand. The top columns grow downwards, the bottom ones upwards.</summary>
public sealed record IconColumns(TopIconColumn Left, TopIconColumn Right, float SlideAmount)
{
    private const float YAnchorDifferenceBottom = 140, BottomInset = 65, SlideAmountBottom = 145, BottomY = 1315;

    /// <summary>
    /// The left column ends above the cards, the right one stands between the next victim and the chef. Both leave out the row of the
    /// live event's bar. The spare places are in the sky above the machine, around the piggy bank.
    /// </summary>
    public static readonly IconColumns Slot = new(
        Left: new(X: 50, TopY: 150, YAnchorDifference: 89, Length: 11)
        {
            EmptyRow = 7, SparePlaces = [new(140, 243), new(230, 150), new(230, 243)],
        },
        Right: new(X: 590, TopY: 325, YAnchorDifference: 89, Length: 8)
        {
            EmptyRow = 5, SparePlaces = [new(456, 150), new(456, 243), new(366, 150)],
        },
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
/// A column of Length rows, one of which may stay empty. More icons go to its spare places, and only when those are taken too does it
/// fill that row and then close ranks.
/// </summary>
public sealed record TopIconColumn(float X, float TopY, float YAnchorDifference, int Length)
{
    /// <summary>A wide control reaches into it.</summary>
    public int? EmptyRow { get; init; }
    public Vector2[] SparePlaces { get; init; } = [];

    public Vector2 PlaceOf(int slot, int lastSlot)
    {
        int count = CountFor(lastSlot);
        if (slot >= count) return SparePlaces[slot - count];
        int row = count < Length && slot >= EmptyRow ? slot + 1 : slot;
        return new Vector2(X, TopY + row * YAnchorDifference * ScaleOf(slot, lastSlot));
    }

    /// <summary>By how much the steps of the column shrink, and its icons with them.</summary>
    public float ScaleOf(int slot, int lastSlot)
    {
        int count = CountFor(lastSlot);
        return slot < count && count > Length ? (Length - 1f) / (count - 1) : 1;
    }

    /// <summary>How many icons stand in the column itself.</summary>
    private int CountFor(int lastSlot) => Math.Max(EmptyRow == null ? Length : Length - 1, lastSlot + 1 - SparePlaces.Length);
}
