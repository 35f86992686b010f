using System.Numerics;

namespace Bistro.Engine;

/// <summary>Places its children in rows of cells of equal size, beginning at the top left.</summary>
public class Grid : Container
{
    public Vector2 CellSize { get; set { field = value; OnChildrenChanged(); } } = new(100);

    /// <summary>The space between rows. If it is null, Spacing counts for rows as well as for columns.</summary>
    public float? RowSpacing { get; set { field = value; OnChildrenChanged(); } }

    public int Columns { get; set { field = value; OnChildrenChanged(); } } = 3;

    protected override void Arrange()
    {
        int count = 0;
        foreach (var child in Children)
            if (child.IsActive) count++;
        int columns = Math.Max(1, Columns), rows = (count + columns - 1) / columns;
        var gap = new Vector2(Spacing, RowSpacing ?? Spacing);
        var step = CellSize + gap;
        var extent = step * new Vector2(Math.Min(columns, count), rows) - gap;
        if (FitsChildren) Size = OwnSize with { Y = extent.Y + 2 * Padding.Y };

        var corner = Padding + Align * (Size - 2 * Padding - extent);
        int index = 0;
        foreach (var child in Children)
        {
            if (!child.IsActive) continue;
            var cell = corner + step * new Vector2(index % columns, index / columns);
            Put(child, cell + (CellSize - child.Size) / 2);
            index++;
        }
    }
}
