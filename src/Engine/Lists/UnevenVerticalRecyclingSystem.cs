using System.Numerics;

namespace Bistro.Engine;

/// <summary>
/// Manages the cells of a list in which a cell gets its height only when it is filled, as in a chat. The cells stand in the order of their
/// items, and the content is only as high as the cells together.
/// </summary>
public sealed class UnevenVerticalRecyclingSystem(RecyclableScrollRect list) : RecyclingSystem(list)
{
    /// <summary>How far the cells reach beyond the window at both ends, as a share of the window's height.</summary>
    private const float RecyclingThreshold = 0.4f;

    /// <summary>How many seconds a row takes to slide to its new place.</summary>
    public const float SlideSeconds = 0.25f;

    private readonly List<Tween> slides = [];
    private int firstItem;

    private float Reach => RecyclingThreshold * List.Size.Y;
    private float ContentHeight => List.Content.Size.Y;

    public int GetEarliestCellIndex() => firstItem;

    public int GetLatestCellIndex() => firstItem + CellPool.Count - 1;

    /// <summary>Shows the item that was just added behind the latest one. In a chat, the other rows slide up for it.</summary>
    public void RecycleNewestCell()
    {
        if (GetLatestCellIndex() + 1 >= ItemCount)
        {
            Log.Write("Item count doesn't match.", "List");
            return;
        }
        AddBelow(reusesTop: CellPool.Count >= MinPoolSize && IsTopOutOfReach());
        if (!List.BottomUp) return;
        float way = Math.Min(CellPool[^1].Size.Y, List.MaxOffset - List.Offset);
        List.Compensate(way);
        foreach (var cell in CellPool) Slide(cell, way);
    }

    /// <summary>Shows the items in their new order. Visible rows slide to their new places; keyOf gives what identifies a row.</summary>
    public void Rearrange(Func<ICell, object> keyOf)
    {
        var before = new Dictionary<object, float>();
        foreach (var cell in CellPool) before[keyOf(AsCell(cell))] = cell.Position.Y - List.Offset;
        Refresh();
        foreach (var cell in CellPool)
        {
            if (!before.TryGetValue(keyOf(AsCell(cell)), out float place)) continue;
            float way = place - (cell.Position.Y - List.Offset);
            // A row on its way down would cover the heading that it passes.
            if (way > 0) cell.BringToFront();
            Slide(cell, way);
        }
    }

    /// <summary>Fills the cell of this item again. The cell's height may change.</summary>
    public void UpdateSingleCell(int changedDataIndex)
    {
        if (changedDataIndex < firstItem || changedDataIndex > GetLatestCellIndex())
        {
            Log.Write("Cell wasn't in the pool. Did you set the range check correctly?", "List");
            return;
        }
        float heightBefore = ContentHeight;
        SetCell(CellPool[changedDataIndex - firstItem], changedDataIndex);
        Stack();
        if (List.BottomUp) List.Compensate(ContentHeight - heightBefore);
    }

    /// <summary>Removes the cell of an item that was just removed. If it was above the window, the visible rows don't move.</summary>
    public void RemoveCell(int removedDataIndex)
    {
        var cell = Take(removedDataIndex - firstItem);
        bool isAboveWindow = cell.Position.Y + (1 - cell.Pivot.Y) * cell.Size.Y <= List.Offset;
        CellPool.Add(cell);
        KeepCells(CellPool.Count - 1);
        Stack();
        if (isAboveWindow) List.Compensate(-cell.Size.Y);
        Recycle();
    }

    /// <summary>Corrects the items' indexes after items were added before the first one shown, or removed (count is negative).</summary>
    public void ShiftItems(int count) => firstItem = Math.Max(0, firstItem + count);

    internal override void Build()
    {
        BuildFrom(List.BottomUp ? ItemCount - 1 : 0, isUpwards: List.BottomUp);
        List.Offset = List.BottomUp ? List.MaxOffset : 0;
    }

    internal override void Refresh()
    {
        if (CellPool.Count == 0 || ItemCount == 0)
        {
            Build();
            return;
        }
        // With fewer items than before, earlier ones take the place of those that are missing at the end.
        int earlier = Math.Clamp(GetLatestCellIndex() + 1 - ItemCount, 0, firstItem);
        firstItem -= earlier;
        KeepCells(Math.Min(CellPool.Count, ItemCount));
        for (int i = 0; i < CellPool.Count; i++) SetCell(CellPool[i], firstItem + i);
        Stack();
        if (earlier > 0) List.Compensate(CellPool.Take(earlier).Sum(static cell => cell.Size.Y));
        if (List.Offset > List.MaxOffset) List.Compensate(List.MaxOffset - List.Offset);
        Recycle();
    }

    internal override void ShowItem(int index)
    {
        if (ItemCount == 0) return;
        BuildFrom(Math.Clamp(index, 0, ItemCount - 1), isUpwards: false);
        List.Offset = (CellPool[0].Size.Y - List.Size.Y) / 2;
        Recycle();
        List.Offset = Math.Min(Math.Max(0, List.Offset), List.MaxOffset);
        Recycle();
    }

    internal override void Recycle()
    {
        if (GetLatestCellIndex() >= ItemCount) Build();
        while (GetLatestCellIndex() + 1 < ItemCount && ContentHeight < List.Offset + List.Size.Y + Reach) AddBelow(IsTopOutOfReach());
        while (firstItem > 0 && List.Offset < Reach) AddAbove(IsBottomOutOfReach());
    }

    /// <summary>Fills cells with this item and the next ones in one direction, until there are enough.</summary>
    private void BuildFrom(int item, bool isUpwards)
    {
        int used = 0, step = isUpwards ? -1 : 1;
        float covered = 0;
        for (int next = item; next >= 0 && next < ItemCount && (used < RealPoolSize || covered < MinPoolCoverage * List.Size.Y);
            next += step)
        {
            if (used == CellPool.Count) CellPool.Add(CreateWideCell());
            SetCell(CellPool[used], next);
            covered += CellPool[used++].Size.Y;
        }
        KeepCells(used);
        if (isUpwards) CellPool.Reverse();
        firstItem = isUpwards ? item - used + 1 : item;
        Stack();
    }

    private bool IsTopOutOfReach() => CellPool.Count > 0 && CellPool[0].Size.Y < List.Offset - Reach;

    private bool IsBottomOutOfReach() => CellPool.Count > 0 && ContentHeight - CellPool[^1].Size.Y > List.Offset + List.Size.Y + Reach;

    private void AddBelow(bool reusesTop)
    {
        var cell = reusesTop ? Take(0) : CreateWideCell();
        if (reusesTop)
        {
            firstItem++;
            List.Compensate(-cell.Size.Y);
        }
        CellPool.Add(cell);
        SetCell(cell, GetLatestCellIndex());
        Stack();
    }

    private void AddAbove(bool reusesBottom)
    {
        var cell = reusesBottom ? Take(CellPool.Count - 1) : CreateWideCell();
        CellPool.Insert(0, cell);
        SetCell(cell, --firstItem);
        List.Compensate(cell.Size.Y);
        Stack();
    }

    private SceneObject Take(int place)
    {
        var cell = CellPool[place];
        CellPool.RemoveAt(place);
        return cell;
    }

    private SceneObject CreateWideCell()
    {
        var cell = CreateCell();
        cell.Size *= List.Size.X / cell.Size.X;
        return cell;
    }

    /// <summary>Lets a cell slide to its place, from this far below.</summary>
    private void Slide(SceneObject cell, float way)
    {
        if (way == 0) return;
        var place = cell.Position;
        cell.Position += new Vector2(0, way);
        slides.Add(cell.MoveTo(place, SlideSeconds).Ease(Ease.OutCubic));
    }

    private void Stack()
    {
        foreach (var slide in slides) slide.Kill();
        slides.Clear();
        float top = 0;
        foreach (var cell in CellPool)
        {
            cell.Position = new Vector2(0, top) + cell.Pivot * cell.Size;
            top += cell.Size.Y;
        }
        List.Content.Size = new Vector2(List.Size.X, top);
    }
}
