namespace Bistro.Engine;

/// <summary>Keeps the few cells of a list and decides which items they show.</summary>
public abstract class RecyclingSystem(RecyclableScrollRect list)
{
    protected const int MinPoolSize = 10;

    /// <summary>The least length of all cells together, as a multiple of the window's length.</summary>
    protected const float MinPoolCoverage = 1.5f;

    private readonly List<ICell> cachedCells = [];

    /// <summary>How many cells the list has at least, if there are as many items.</summary>
    public int RealPoolSize { get; set; } = MinPoolSize;

    protected RecyclableScrollRect List { get; } = list;
    protected List<SceneObject> CellPool { get; } = [];
    protected int ItemCount => List.DataSource!.GetItemCount();

    public IReadOnlyList<ICell> GetCells() => cachedCells;

    /// <summary>Destroys every cell of the list.</summary>
    public void ClearCache() => KeepCells(0);

    /// <summary>Shows the first items of the list or, if the list is anchored at its end, the last ones.</summary>
    internal abstract void Build();

    /// <summary>Gives new items to cells that have left the list's window. Called when the content has moved.</summary>
    internal abstract void Recycle();

    internal abstract void Refresh();

    internal abstract void ShowItem(int index);

    /// <summary>Creates a cell. The caller must put it into CellPool.</summary>
    protected SceneObject CreateCell()
    {
        var cell = List.PrototypeCell();
        List.Content.Children.Add(cell);
        cell.Anchor = Place.TopLeft;
        cachedCells.Add(AsCell(cell));
        return cell;
    }

    protected void SetCell(SceneObject cell, int index) => List.DataSource!.SetCell(AsCell(cell), index);

    protected void KeepCells(int count)
    {
        for (int i = CellPool.Count - 1; i >= count; i--)
        {
            cachedCells.Remove(AsCell(CellPool[i]));
            CellPool[i].Destroy();
            CellPool.RemoveAt(i);
        }
    }

    protected static ICell AsCell(SceneObject cell) =>
        cell as ICell ?? cell.Get<ICell>() ?? throw new InvalidOperationException($"{cell} is no {nameof(ICell)} and carries none");
}
