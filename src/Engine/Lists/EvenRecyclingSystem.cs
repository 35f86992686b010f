using System.Numerics;

namespace Bistro.Engine;

/// <summary>
/// Manages the cells of a list in which all have the same size, in a line or a grid. Every item has its fixed place in the content, and
/// item n is always shown by cell n modulo the number of cells.
/// </summary>
public sealed class EvenRecyclingSystem(RecyclableScrollRect list) : RecyclingSystem(list)
{
    /// <summary>How far the cells reach back beyond the window, as a share of the window's length.</summary>
    private const float RecyclingThreshold = 0.2f;

    /// <summary>The length of a cell along the list, divided by its width across the list.</summary>
    private float proportion;
    private Vector2 cellSize;
    private int itemCount, firstItem;

    private int Lanes => List.IsGrid ? List.Segments : 1;
    private Vector2 Along => List.IsHorizontal ? Vector2.UnitX : Vector2.UnitY;
    private Vector2 Across => Vector2.One - Along;
    private float CellLength => Vector2.Dot(cellSize, Along);
    private float WindowLength => Vector2.Dot(List.Size, Along);

    internal override void Build()
    {
        Measure();
        List.Offset = List.IsAnchoredAtEnd ? List.MaxOffset : 0;
        FillAll();
    }

    internal override void Refresh()
    {
        Measure();
        List.Offset = Math.Min(List.Offset, List.MaxOffset);
        FillAll();
    }

    internal override void ShowItem(int index)
    {
        List.Offset = Math.Min(Math.Max(0, (index / Lanes + 0.5f) * CellLength - WindowLength / 2), List.MaxOffset);
        Recycle();
    }

    internal override void Recycle()
    {
        // The list's owner may have removed items without saying so yet.
        if (ItemCount < itemCount) Refresh();
        int before = firstItem;
        firstItem = FirstItemInReach();
        if (firstItem == before) return;
        for (int item = firstItem; item < firstItem + CellPool.Count; item++)
            if (item < before || item >= before + CellPool.Count) Fill(item);
    }

    /// <summary>Creates as many cells as are needed, and makes the content as long as all items together.</summary>
    private void Measure()
    {
        itemCount = ItemCount;
        if (itemCount > 0 && CellPool.Count == 0)
        {
            CellPool.Add(CreateCell());
            proportion = Vector2.Dot(CellPool[0].Size, Along) / Vector2.Dot(CellPool[0].Size, Across);
        }
        cellSize = Vector2.Dot(List.Size, Across) / Lanes * (Across + proportion * Along);
        int wanted = itemCount == 0 ? 0 : Math.Min(itemCount, Math.Max(RealPoolSize, LinesToCover() * Lanes));
        KeepCells(wanted);
        while (CellPool.Count < wanted) CellPool.Add(CreateCell());
        foreach (var cell in CellPool) cell.Size = cellSize;
        List.Content.Size = List.Size * Across + (itemCount + Lanes - 1) / Lanes * CellLength * Along;
    }

    // Large cells need more than the usual coverage: one may stand half out at each end.
    private int LinesToCover() => (int)MathF.Ceiling(Math.Max(MinPoolCoverage * WindowLength, WindowLength + CellLength) / CellLength);

    private int FirstItemInReach()
    {
        if (CellPool.Count == 0) return 0;
        float spare = (CellPool.Count / Lanes - 1) * CellLength - WindowLength;
        float start = List.Offset - Math.Clamp(spare, 0, RecyclingThreshold * WindowLength);
        return Math.Clamp((int)(start / CellLength) * Lanes, 0, itemCount - CellPool.Count);
    }

    private void FillAll()
    {
        firstItem = FirstItemInReach();
        for (int i = 0; i < CellPool.Count; i++) Fill(firstItem + i);
    }

    private void Fill(int item)
    {
        var cell = CellPool[item % CellPool.Count];
        cell.Position = (item / Lanes * Along + item % Lanes * Across + cell.Pivot) * cellSize;
        SetCell(cell, item);
    }
}
