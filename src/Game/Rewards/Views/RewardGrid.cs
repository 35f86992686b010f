using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Rewards;

/// <summary>
/// Arranges its children in rows around the middle, and gives them the size of a cell. A last row that isn't full is also in the middle.
/// </summary>
public sealed class RewardGrid : Container
{
    public Vector2 CellSize { get; set { field = value; OnChildrenChanged(); } } = new(100);
    public Vector2 CellSpacing { get; set { field = value; OnChildrenChanged(); } } = new(20, 15);
    public int Columns { get; set { field = value; OnChildrenChanged(); } } = 12;

    /// <summary>Whether many children are being added or removed. They are arranged only when this is false again.</summary>
    internal bool IsBeingFilled { get; set { field = value; OnChildrenChanged(); } }

    protected override void Arrange()
    {
        if (IsBeingFilled) return;
        int count = 0, index = 0, columns = Math.Max(1, Columns);
        foreach (var child in Children)
            if (child.IsActive) count++;
        int rows = (count + columns - 1) / columns;
        var step = CellSize + CellSpacing;
        foreach (var child in Children)
        {
            if (!child.IsActive) continue;
            var (row, column) = Math.DivRem(index++, columns);
            var extent = step * new Vector2(Math.Min(columns, count - row * columns), rows) - CellSpacing;
            child.Size = CellSize;
            Put(child, Align * (Size - extent) + step * new Vector2(column, row));
        }
    }
}
