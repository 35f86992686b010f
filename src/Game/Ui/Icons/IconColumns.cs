using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>The places of the icons on a page. The top columns grow downwards, the bottom columns upwards.</summary>
public sealed record IconColumns(TopIconColumn Left, TopIconColumn Right, float SlideAmount)
{
    private const float YAnchorDifferenceBottom = 140, BottomInset = 65, SlideAmountBottom = 145, BottomY = 1315;

    /// <summary>
    /// The places of the icons on the slot machine's page. Each column leaves a row free for the live event's bar. If it is full, further
    /// icons go to the spare places in the sky above the machine.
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

    /// <summary>The places of the icons on the restaurant's page, below the restaurant's name and stars.</summary>
    public static readonly IconColumns Restaurant = new(
        Left: new(X: 65, TopY: 290, YAnchorDifference: 100, Length: 7),
        Right: new(X: 590, TopY: 290, YAnchorDifference: 100, Length: 7),
        SlideAmount: 150);

    /// <summary>The position of an icon, or beside the screen if isInside is false. "lastSlot" is the column's last used place.</summary>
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
/// A column with this number of rows, one of which may stay empty. Further icons first go to the spare places. If those are full as well,
/// the column fills its empty row, and then its icons get smaller.
/// </summary>
public sealed record TopIconColumn(float X, float TopY, float YAnchorDifference, int Length)
{
    /// <summary>The index of the row that stays empty in this column of icons, as something wide reaches into it. Or null.</summary>
    public int? EmptyRow { get; init; }
    public Vector2[] SparePlaces { get; init; } = [];

    public Vector2 PlaceOf(int slot, int lastSlot)
    {
        int count = CountFor(lastSlot);
        if (slot >= count) return SparePlaces[slot - count];
        int row = count < Length && slot >= EmptyRow ? slot + 1 : slot;
        return new Vector2(X, TopY + row * YAnchorDifference * ScaleOf(slot, lastSlot));
    }

    /// <summary>The factor by which the icons of the column and their distances get smaller.</summary>
    public float ScaleOf(int slot, int lastSlot)
    {
        int count = CountFor(lastSlot);
        return slot < count && count > Length ? (Length - 1f) / (count - 1) : 1;
    }

    /// <summary>How many icons are in the column itself, without the spare places.</summary>
    private int CountFor(int lastSlot) => Math.Max(EmptyRow == null ? Length : Length - 1, lastSlot + 1 - SparePlaces.Length);
}
