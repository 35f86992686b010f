namespace Bistro.Engine;

/// <summary>A cell of a list, which the data source fills. It is the cell's scene object, or a component on it.</summary>
public interface ICell;

/// <summary>Knows the items of a list and fills its cells. A cell has shown other items before, so SetCell sets all of it.</summary>
public interface IRecyclableScrollRectDataSource
{
    int GetItemCount();

    /// <summary>Shows an item in a cell. In an uneven list, this must also set the cell's height.</summary>
    void SetCell(ICell cell, int index);
}

/// <summary>A data source that is made of two functions, so that no class is needed.</summary>
public sealed class ListSource<TCell>(Func<int> count, Action<TCell, int> fill) : IRecyclableScrollRectDataSource where TCell : ICell
{
    public int GetItemCount() => count();

    public void SetCell(ICell cell, int index) => fill((TCell)cell, index);
}
