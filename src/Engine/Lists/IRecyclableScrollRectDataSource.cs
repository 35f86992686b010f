namespace Bistro.Engine;

/// <summary>What a data source fills: the cell's object itself, or a component on it.</summary>
public interface ICell;

/// <summary>Knows the items of a list. A cell showed another item before, so SetCell sets all that can differ.</summary>
public interface IRecyclableScrollRectDataSource
{
    int GetItemCount();

    /// <summary>In an uneven list this also gives the cell its height.</summary>
    void SetCell(ICell cell, int index);
}

/// <summary>A data source for whoever has no class to make one of.</summary>
public sealed class ListSource<TCell>(Func<int> count, Action<TCell, int> fill) : IRecyclableScrollRectDataSource where TCell : ICell
{
    public int GetItemCount() => count();

    public void SetCell(ICell cell, int index) => fill((TCell)cell, index);
}
