using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Reads and moves the edges of an object's box.</summary>
public static class Edges
{
    /// <summary>The smallest upright rectangle of the canvas that contains the object's box.</summary>
    public static SKRect CanvasBox(this SceneObject target) => target.CanvasMatrix.MapRect(SKRect.Create(target.Size.X, target.Size.Y));

    /// <summary>Moves the object's upper edge to this distance below its parent's upper edge. The lower edge stays.</summary>
    public static void SetTop(this SceneObject target, float inset) => target.Inset(inset, target.BottomInset());

    public static void SetBottom(this SceneObject target, float inset) => target.Inset(target.TopInset(), inset);

    private static float TopInset(this SceneObject target) =>
        target.Parent!.Size.Y * target.Anchor.Y + target.Position.Y - target.Size.Y * target.Pivot.Y;

    private static float BottomInset(this SceneObject target) => target.Parent!.Size.Y - target.TopInset() - target.Size.Y;

    private static void Inset(this SceneObject target, float top, float bottom)
    {
        target.Size = target.OwnSize with { Y = target.Parent!.Size.Y * (1 - target.RelativeSize.Y) - top - bottom };
        target.Position = target.Position with { Y = target.Position.Y + top - target.TopInset() };
    }
}
