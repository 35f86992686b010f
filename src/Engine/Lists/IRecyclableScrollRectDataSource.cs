namespace Bistro.Engine;

/// What a data source fills: the cell's object itself, or a component on it.
public interface ICell;

/// Knows the items of a list. A cell showed another item before, so SetCell sets all that can differ.
public interface IRecyclableScrollRectDataSource
{
    int GetItemCount();

    /// In an uneven list this also gives the cell its height.
    void SetCell(ICell cell, int index);
}

/// A data source for whoever has no class to make one of.
public sealed class ListSource<TCell>(Func<int> count, Action<TCell, int> fill) : IRecyclableScrollRectDataSource where TCell : ICell
{
    public int GetItemCount() => count();

    public void SetCell(ICell cell, int index) => fill((TCell)cell, index);
}
