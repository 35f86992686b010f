namespace Bistro.Engine;

public enum DirectionType
{
    Vertical,
    Horizontal,

    /// <summary>Every cell is as high as its item needs.</summary>
    UnevenVertical,
}

/// <summary>
/// A list of any length that keeps only a few cells: those that leave the window come in again at the other end, with the next items.
/// </summary>
public class RecyclableScrollRect : Scroll
{
    private bool isWaitingForScene;

    public RecyclableScrollRect()
    {
        Content = new SceneObject { Name = "Cells" };
        Components.Add(new Starter(this));
    }

    /// <summary>
    /// Makes one cell. Cells are stretched to the width of their column (or the height of their row) and keep their proportions;
    /// the gap between two of them is part of the cell.
    /// </summary>
    public required Func<SceneObject> PrototypeCell { get; init; }

    public IRecyclableScrollRectDataSource? DataSource { get; set; }
    public DirectionType Direction { get; init; }
    public bool IsGrid { get; init; }

    /// <summary>Columns of a vertical grid, rows of a horizontal one.</summary>
    public int Segments { get; set => field = Math.Max(value, 2); } = 2;

    /// <summary>A list that has its data source when it is first shown fills itself.</summary>
    public bool SelfInitialize { get; init; } = true;

    public int MinUnevenPoolSize { get; init; } = 15;

    /// <summary>An uneven list starts with its last item, at the bottom.</summary>
    public bool BottomUp { get; init; } = true;

    public RecyclingSystem? RecyclingSystem { get; private set; }

    /// <summary>Shows the items from the start. It may be called again, for other items.</summary>
    public void Initialize(IRecyclableScrollRectDataSource dataSource)
    {
        DataSource = dataSource;
        isWaitingForScene = !Content.IsInScene;
        if (isWaitingForScene) return;
        IsHorizontal = Direction == DirectionType.Horizontal;
        IsAnchoredAtEnd = Direction == DirectionType.UnevenVertical && BottomUp;
        RecyclingSystem ??= CreateSystem();
        ReloadData();
    }

    public void ReloadData(IRecyclableScrollRectDataSource dataSource)
    {
        DataSource = dataSource;
        ReloadData();
    }

    /// <summary>The items have changed: shows them from the start. Does nothing before Initialize.</summary>
    public void ReloadData()
    {
        Stop();
        RecyclingSystem?.Build();
    }

    /// <summary>The items have changed: shows them without moving the list.</summary>
    public void RefreshCells() => RecyclingSystem?.Refresh();

    /// <summary>Brings the item to the middle of the window, at once.</summary>
    public void ShowItem(int index)
    {
        Stop();
        RecyclingSystem?.ShowItem(index);
    }

    /// <summary>The least number of cells from the next reload on.</summary>
    public void ChangePoolSize(int size) => RecyclingSystem!.RealPoolSize = size;

    public IReadOnlyList<ICell> GetCells() => RecyclingSystem?.GetCells() ?? [];

    protected override void OnMoved() => RecyclingSystem?.Recycle();

    // The cells of a grid are all alike, whatever the direction says.
    private RecyclingSystem CreateSystem() => Direction != DirectionType.UnevenVertical ? new EvenRecyclingSystem(this)
        : IsGrid ? new EvenRecyclingSystem(this) { RealPoolSize = MinUnevenPoolSize }
        : new UnevenVerticalRecyclingSystem(this) { RealPoolSize = MinUnevenPoolSize };

    private sealed class Starter(RecyclableScrollRect list) : Component
    {
        protected override void Start()
        {
            if (list is { RecyclingSystem: null, DataSource: { } source } && (list.SelfInitialize || list.isWaitingForScene))
                list.Initialize(source);
        }
    }
}
