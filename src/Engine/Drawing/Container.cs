using System.Numerics;

namespace Bistro.Engine;

/// <summary>
/// An object that places its active children by itself whenever a child comes, goes or changes its size. The children keep their size; the
/// container sets their anchors, pivots and positions.
/// </summary>
public abstract class Container : SceneObject
{
    private bool isArranging;

    public float Spacing { get; set { field = value; OnChildrenChanged(); } }

    /// <summary>The free space inside the container's edges: X at the left and right, Y at the top and bottom.</summary>
    public Vector2 Padding { get; set { field = value; OnChildrenChanged(); } }

    /// <summary>Where the children stand when the container has room left. The class Place has the usual values.</summary>
    public Vector2 Align { get; set { field = value; OnChildrenChanged(); } } = Place.Center;

    /// <summary>Whether the container grows and shrinks with its children, in the direction in which they are placed.</summary>
    public bool FitsChildren { get; set { field = value; OnChildrenChanged(); } }

    protected abstract void Arrange();

    protected sealed override void OnChildrenChanged()
    {
        if (isArranging) return;
        isArranging = true;
        Arrange();
        isArranging = false;
    }

    /// <summary>Places a child so that its top left corner lies at this point of the container.</summary>
    protected static void Put(SceneObject child, Vector2 corner)
    {
        child.Anchor = Place.TopLeft;
        child.Position = corner + child.Size * child.Pivot;
    }
}
