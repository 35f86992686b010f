using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>The motions of scene objects. Each motion starts from the state that the object has when the motion begins.</summary>
public static class Motions
{
    public static Tween MoveTo(this SceneObject target, Vector2 position, float seconds) =>
        target.Change(seconds, () => target.Position, (from, t) => target.Position = Vector2.Lerp(from, position, t));

    /// <summary>Moves the object to a point of the canvas, whatever its parent is.</summary>
    public static Tween MoveToCanvas(this SceneObject target, Vector2 point, float seconds) =>
        target.Change(seconds, () => target.CanvasPosition, (from, t) => target.CanvasPosition = Vector2.Lerp(from, point, t));

    public static Tween ScaleTo(this SceneObject target, float scale, float seconds) => target.ScaleTo(new Vector2(scale), seconds);

    public static Tween ScaleTo(this SceneObject target, Vector2 scale, float seconds) =>
        target.Change(seconds, () => target.Scale, (from, t) => target.Scale = Vector2.Lerp(from, scale, t));

    public static Tween ResizeTo(this SceneObject target, Vector2 size, float seconds) =>
        target.Change(seconds, () => target.Size, (from, t) => target.Size = Vector2.Lerp(from, size, t));

    /// <summary>Turns the object to this angle. With more than 360 degrees, it makes full turns.</summary>
    public static Tween RotateTo(this SceneObject target, float degrees, float seconds) =>
        target.Change(seconds, () => target.Rotation, (from, t) => target.Rotation = float.Lerp(from, degrees, t));

    /// <summary>Turns the object to this angle the shortest way.</summary>
    public static Tween TurnTo(this SceneObject target, float degrees, float seconds) =>
        target.Change(seconds, () => target.Rotation, (from, t) => target.Rotation = from + MathF.IEEERemainder(degrees - from, 360) * t);

    public static Tween FadeTo(this SceneObject target, float alpha, float seconds) =>
        target.Change(seconds, () => target.Alpha, (from, t) => target.Alpha = float.Lerp(from, alpha, t));

    public static Tween TintTo(this SceneObject target, SKColor tint, float seconds) =>
        target.Change(seconds, () => target.Tint, (from, t) => target.Tint = Colors.Mix(from, tint, t));

    /// <summary>Lets the object grow by this share of its size and swing back, less every time.</summary>
    public static Tween PunchScale(this SceneObject target, float amount, float seconds, int swings = 3) =>
        target.Change(seconds, () => target.Scale, (from, t) => target.Scale = from * (1 + amount * Swing(t, swings)));

    public static Tween PunchRotation(this SceneObject target, float degrees, float seconds, int swings = 3) =>
        target.Change(seconds, () => target.Rotation, (from, t) => target.Rotation = from + degrees * Swing(t, swings));

    public static Tween PunchPosition(this SceneObject target, Vector2 amount, float seconds, int swings = 3) =>
        target.Change(seconds, () => target.Position, (from, t) => target.Position = from + amount * Swing(t, swings));

    /// <summary>Lets the object tremble by up to this distance, less and less. Vibrato is the number of jumps a second.</summary>
    public static Tween ShakePosition(this SceneObject target, Vector2 strength, float seconds, int vibrato = 10) =>
        target.Shake(seconds, vibrato, () => target.Position, (from, way) => target.Position = from + strength * way);

    public static Tween ShakeScale(this SceneObject target, float strength, float seconds, int vibrato = 10) =>
        target.Shake(seconds, vibrato, () => target.Scale, (from, way) => target.Scale = from + strength * way);

    /// <summary>Moves the object along a path. The path's points are positions within the object's parent.</summary>
    public static Tween MoveAlong(this SceneObject target, PointPath path, float seconds) =>
        target.Animate(seconds, t => target.Position = path.PointAt(t));

    public static Tween MoveAlongCanvas(this SceneObject target, PointPath path, float seconds) =>
        target.Animate(seconds, t => target.CanvasPosition = path.PointAt(t));

    /// <summary>Moves the object over the canvas along a curve with two control points, at even speed.</summary>
    public static Tween CurveTo(this SceneObject target, Vector2 control1, Vector2 control2, Vector2 point, float seconds) =>
        target.Change(seconds,
            () => new BezierPath(target.CanvasPosition, control1, control2, point),
            (path, t) => target.CanvasPosition = path.PointAt(t));

    /// <summary>Counts from one number to another, and calls "changed" with every value on the way.</summary>
    public static Tween Count(this SceneObject target, long from, long to, float seconds, Action<long> changed) =>
        target.Animate(seconds, t => changed(t >= 1 ? to : from + (long)Math.Round((to - from) * (double)t)));

    /// <summary>Starts any change over time. Apply gets the share of the way, from 0 to 1. Ends when the object is destroyed.</summary>
    public static Tween Animate(this SceneObject target, float seconds, Action<float> apply, Action? begin = null) =>
        target.Game.Tweens.Add(new Tween(target, seconds, apply, begin));

    /// <summary>Creates an empty time line, to which motions and calls can be added.</summary>
    public static Sequence NewSequence(this SceneObject target) => target.Game.Tweens.Add(new Sequence(target));

    public static void KillTweens(this SceneObject target) => target.Game.Tweens.Kill(target);

    public static void CompleteTweens(this SceneObject target) => target.Game.Tweens.Complete(target);

    /// <summary>Starts a change over time. Where it starts from is read by "find" at the moment when it begins.</summary>
    private static Tween Change<T>(this SceneObject target, float seconds, Func<T> find, Action<T, float> apply)
    {
        T start = default!;
        return target.Animate(seconds, t => apply(start, t), () => start = find());
    }

    /// <summary>Jumps between random points around the start, each roughly opposite to the one before, and ends at the start.</summary>
    private static Tween Shake<T>(this SceneObject target, float seconds, int vibrato, Func<T> find, Action<T, Vector2> apply)
    {
        int jumps = Math.Max(2, (int)(vibrato * seconds));
        var ways = new Vector2[jumps + 1];
        float angle = 0;
        for (int i = 1; i < jumps; i++)
        {
            angle += MathF.PI * (0.5f + target.Game.Random.NextSingle());
            ways[i] = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * (1 - (i - 1f) / jumps);
        }
        return target.Change(seconds, find, (from, t) =>
        {
            int jump = Math.Clamp((int)(t * jumps), 0, jumps - 1);
            apply(from, Vector2.Lerp(ways[jump], ways[jump + 1], t * jumps - jump));
        });
    }

    private static float Swing(float t, int swings) => MathF.Sin(t * swings * 2 * MathF.PI) * (1 - t);
}
