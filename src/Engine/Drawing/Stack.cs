using System.Numerics;

namespace Bistro.Engine;

/// Places its active children by itself whenever one comes, goes or changes its size.
/// The children keep their size; anchors, pivots and positions are the container's to set.
public abstract class Container : SceneObject
{
    private bool isArranging;

    public float Spacing { get; set { field = value; OnChildrenChanged(); } }

    /// Free space along the four sides.
    public Vector2 Padding { get; set { field = value; OnChildrenChanged(); } }

    /// Where the children stand when there is room left. See Place.
    public Vector2 Align { get; set { field = value; OnChildrenChanged(); } } = Place.Center;

    /// Lets the container grow and shrink with its children, along the way they are placed.
    public bool FitsChildren { get; set { field = value; OnChildrenChanged(); } }

    protected abstract void Arrange();

    protected sealed override void OnChildrenChanged()
    {
        if (isArranging) return;
        isArranging = true;
        Arrange();
        isArranging = false;
    }

    /// Puts the child's box with its corner at that point of the container.
    protected static void Put(SceneObject child, Vector2 corner)
    {
        child.Anchor = Place.TopLeft;
        child.Position = corner + child.Size * child.Pivot;
    }
}

/// Children one below the other.
public class Column : Stack
{
    protected override Vector2 Way => Vector2.UnitY;
}

/// Children side by side.
public class Row : Stack
{
    protected override Vector2 Way => Vector2.UnitX;
}

public abstract class Stack : Container
{
    protected abstract Vector2 Way { get; }

    protected override void Arrange()
    {
        var across = Vector2.One - Way;
        float length = 0;
        int count = 0;
        foreach (var child in Children)
        {
            if (!child.IsActive) continue;
            length += Vector2.Dot(child.Size, Way);
            count++;
        }
        length += Spacing * Math.Max(0, count - 1);
        if (FitsChildren) Size = OwnSize * across + (length + 2 * Vector2.Dot(Padding, Way)) * Way;

        var room = Size - 2 * Padding;
        var place = Padding + Align * (room - length * Way) * Way;
        foreach (var child in Children)
        {
            if (!child.IsActive) continue;
            Put(child, place + Align * (room - child.Size) * across);
            place += (Vector2.Dot(child.Size, Way) + Spacing) * Way;
        }
    }
}

/// Children in rows of cells of equal size, from the top left on.
public class Grid : Container
{
    public Vector2 CellSize { get; set { field = value; OnChildrenChanged(); } } = new(100);
    public int Columns { get; set { field = value; OnChildrenChanged(); } } = 3;

    protected override void Arrange()
    {
        int count = 0;
        foreach (var child in Children)
            if (child.IsActive) count++;
        int columns = Math.Max(1, Columns), rows = (count + columns - 1) / columns;
        var step = CellSize + new Vector2(Spacing);
        var extent = step * new Vector2(Math.Min(columns, count), rows) - new Vector2(Spacing);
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
