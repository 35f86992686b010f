using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>The visible objects of all scenes, from back to front. They are drawn in this order, and searched for taps backwards.</summary>
internal sealed class LayerOrder
{
    /// <summary>By how many units a box that fills the screen may miss its edges. Boxes that slide in stop slightly beside them.</summary>
    private const float Tolerance = 0.01f;
    private static readonly SKRect Screen = SKRect.Create(GameHost.CanvasSize.X, GameHost.CanvasSize.Y);

    private readonly List<Tree> trees = [];
    private Tree coverTree;
    private int endLayer;

    /// <summary>
    /// Objects that are drawn together: a scene, or an object with its own Layer, and all children of this root. Alpha and Tint are what
    /// the root inherits from its parents.
    /// </summary>
    internal readonly record struct Tree(SceneObject Root, int Layer, float Alpha, SKColor Tint);

    public int Count => trees.Count;
    public Tree this[int index] => trees[index];

    /// <summary>The foremost opaque object that fills the screen, or null. Everything behind it is hidden and needn't be drawn.</summary>
    public SceneObject? Cover { get; private set; }

    /// <summary>Finds the visible objects and their order. Objects on the layer endLayer or above are left out.</summary>
    public void Sort(List<SceneObject> scenes, SceneObject persistent, int endLayer = int.MaxValue)
    {
        this.endLayer = endLayer;
        trees.Clear();
        Cover = null;
        foreach (var scene in scenes) Visit(scene, null, 1, SKColors.White);
        Visit(persistent, null, 1, SKColors.White);
        if (Cover != null) trees.RemoveRange(0, IndexOf(coverTree.Root));
    }

    /// <summary>The foremost touchable object at this point of the canvas. Null if there is none.</summary>
    public SceneObject? Pick(Vector2 point)
    {
        for (int i = trees.Count - 1; i >= 0; i--)
            if (Pick(trees[i].Root, trees[i].Layer, point) is { } found) return found.IsTouchable ? found : null;
        return null;
    }

    public static bool IsOffScreen(SceneObject sceneObject) =>
        (sceneObject.StaysInBox || sceneObject.IsOpaque)
        && !SKRect.Inflate(Screen, -Tolerance, -Tolerance).IntersectsWith(sceneObject.CanvasBox());

    private SceneObject? Pick(SceneObject sceneObject, int layer, Vector2 point)
    {
        if (!sceneObject.IsLive || sceneObject.Layer > layer || IsOffScreen(sceneObject)) return null;
        if (sceneObject.ClipsChildren && !sceneObject.Contains(point)) return null;
        for (int i = sceneObject.Children.Count - 1; i >= 0; i--)
            if (Pick(sceneObject.Children[i], layer, point) is { } found) return found;
        bool isTouched =
            sceneObject.IsTouchable && sceneObject.Contains(point) && (!sceneObject.IsClearToTouch || ShowsAnything(sceneObject, point));
        return sceneObject == Cover || isTouched ? sceneObject : null;
    }

    private static bool ShowsAnything(SceneObject sceneObject, Vector2 point)
    {
        if (!sceneObject.IsLive || (sceneObject.ClipsChildren && !sceneObject.Contains(point))) return false;
        foreach (var child in sceneObject.Children)
            if (child.Alpha >= 0.5f && ShowsAnything(child, point)) return true;
        return sceneObject.IsPaintedAt(point);
    }

    private void Visit(SceneObject sceneObject, Tree? outer, float alpha, SKColor tint)
    {
        if (!sceneObject.IsLive || sceneObject.IsOutOfSight || sceneObject.Layer >= endLayer || IsOffScreen(sceneObject)) return;
        var tree = outer is { } same && sceneObject.Layer <= same.Layer ? same
            : Insert(new Tree(sceneObject, sceneObject.Layer, alpha, tint));
        alpha *= sceneObject.Alpha;
        if (sceneObject.Tint != SKColors.White) tint = Colors.Multiply(tint, sceneObject.Tint);

        bool isSolid = sceneObject.IsOpaque && alpha >= 1 && tint.Alpha == byte.MaxValue;
        if (isSolid && (Cover == null || tree.Layer >= coverTree.Layer) && FillsScreen(sceneObject))
            (Cover, coverTree) = (sceneObject, tree);
        foreach (var child in sceneObject.Children) Visit(child, tree, alpha, tint);
    }

    private Tree Insert(Tree tree)
    {
        int index = trees.Count;
        while (index > 0 && trees[index - 1].Layer > tree.Layer) index--;
        trees.Insert(index, tree);
        return tree;
    }

    private int IndexOf(SceneObject root)
    {
        int index = 0;
        while (trees[index].Root != root) index++;
        return index;
    }

    private static bool FillsScreen(SceneObject sceneObject) =>
        sceneObject.CanvasMatrix is { SkewX: 0, SkewY: 0 }
        && SKRect.Inflate(sceneObject.CanvasBox(), Tolerance, Tolerance).Contains(Screen);
}
