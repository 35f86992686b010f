namespace Bistro.Engine;

public enum DirectionType
{
    Vertical,
    Horizontal,

    /// <summary>The list runs downwards, and every cell is as high as its item needs.</summary>
    UnevenVertical,
}

/// <summary>
/// A list of any length that has only a few cells. Those that leave the window come back at its other end, with the next items.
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
    /// Creates one cell. Cells are stretched to the width of their column (or the height of their row) and keep their proportions. The gap
    /// between two cells is part of the cell.
    /// </summary>
    public required Func<SceneObject> PrototypeCell { get; init; }

    public IRecyclableScrollRectDataSource? DataSource { get; set; }
    public DirectionType Direction { get; init; }
    public bool IsGrid { get; init; }

    /// <summary>How many columns a vertical grid has, or how many rows a horizontal one.</summary>
    public int Segments { get; set => field = Math.Max(value, 2); } = 2;

    /// <summary>Whether the list fills itself when it is first shown, if it has its data source by then.</summary>
    public bool SelfInitialize { get; init; } = true;

    public int MinUnevenPoolSize { get; init; } = 15;

    /// <summary>Whether an uneven list starts with its last item, at the bottom.</summary>
    public bool BottomUp { get; init; } = true;

    public RecyclingSystem? RecyclingSystem { get; private set; }

    /// <summary>Fills the list from this data source. Can be called again, for other items.</summary>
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

    /// <summary>Must be called when the items have changed. Shows them from the start. Does nothing before Initialize.</summary>
    public void ReloadData()
    {
        Stop();
        RecyclingSystem?.Build();
    }

    /// <summary>Shows the changed items without moving the list.</summary>
    public void RefreshCells() => RecyclingSystem?.Refresh();

    /// <summary>Brings this item to the middle of the window, at once.</summary>
    public void ShowItem(int index)
    {
        Stop();
        RecyclingSystem?.ShowItem(index);
    }

    /// <summary>Sets how many cells the list has at least, from the next reload on.</summary>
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
