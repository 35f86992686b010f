using System.Numerics;

namespace Bistro.Engine;

/// <summary>
/// Places its active children by itself whenever one comes, goes or changes its size.
/// The children keep their size; anchors, pivots and positions are the container's to set.
/// </summary>
public abstract class Container : SceneObject
{
    private bool isArranging;

    public float Spacing { get; set { field = value; OnChildrenChanged(); } }

    /// <summary>Free space along the four sides.</summary>
    public Vector2 Padding { get; set { field = value; OnChildrenChanged(); } }

    /// <summary>Where the children stand when there is room left. See Place.</summary>
    public Vector2 Align { get; set { field = value; OnChildrenChanged(); } } = Place.Center;

    /// <summary>Lets the container grow and shrink with its children, along the way they are placed.</summary>
    public bool FitsChildren { get; set { field = value; OnChildrenChanged(); } }

    protected abstract void Arrange();

    protected sealed override void OnChildrenChanged()
    {
        if (isArranging) return;
        isArranging = true;
        Arrange();
        isArranging = false;
    }

    /// <summary>Puts the child's box with its corner at that point of the container.</summary>
    protected static void Put(SceneObject child, Vector2 corner)
    {
        child.Anchor = Place.TopLeft;
        child.Position = corner + child.Size * child.Pivot;
    }
}
