using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// The motions that scene objects know. Each starts from where the object stands when the motion begins.
public static class Motions
{
    public static Tween MoveTo(this SceneObject target, Vector2 position, float seconds) =>
        target.Change(seconds, () => target.Position, (from, t) => target.Position = Vector2.Lerp(from, position, t));

    /// Moves to a point of the canvas, wherever the object hangs.
    public static Tween MoveToCanvas(this SceneObject target, Vector2 point, float seconds) =>
        target.Change(seconds, () => target.CanvasPosition, (from, t) => target.CanvasPosition = Vector2.Lerp(from, point, t));

    public static Tween ScaleTo(this SceneObject target, float scale, float seconds) => target.ScaleTo(new Vector2(scale), seconds);

    public static Tween ScaleTo(this SceneObject target, Vector2 scale, float seconds) =>
        target.Change(seconds, () => target.Scale, (from, t) => target.Scale = Vector2.Lerp(from, scale, t));

    public static Tween ResizeTo(this SceneObject target, Vector2 size, float seconds) =>
        target.Change(seconds, () => target.Size, (from, t) => target.Size = Vector2.Lerp(from, size, t));

    /// Turns to the given angle, through full turns if it is beyond 360 degrees.
    public static Tween RotateTo(this SceneObject target, float degrees, float seconds) =>
        target.Change(seconds, () => target.Rotation, (from, t) => target.Rotation = float.Lerp(from, degrees, t));

    public static Tween FadeTo(this SceneObject target, float alpha, float seconds) =>
        target.Change(seconds, () => target.Alpha, (from, t) => target.Alpha = float.Lerp(from, alpha, t));

    public static Tween TintTo(this SceneObject target, SKColor tint, float seconds) =>
        target.Change(seconds, () => target.Tint, (from, t) => target.Tint = Colors.Mix(from, tint, t));

    /// Grows by that much and swings back, smaller every time.
    public static Tween PunchScale(this SceneObject target, float amount, float seconds, int swings = 3) =>
        target.Change(seconds, () => target.Scale, (from, t) => target.Scale = from * (1 + amount * Swing(t, swings)));

    public static Tween PunchRotation(this SceneObject target, float degrees, float seconds, int swings = 3) =>
        target.Change(seconds, () => target.Rotation, (from, t) => target.Rotation = from + degrees * Swing(t, swings));

    public static Tween PunchPosition(this SceneObject target, Vector2 amount, float seconds, int swings = 3) =>
        target.Change(seconds, () => target.Position, (from, t) => target.Position = from + amount * Swing(t, swings));

    /// Flies over the canvas along a cubic curve with the two control points, at even speed.
    public static Tween CurveTo(this SceneObject target, Vector2 control1, Vector2 control2, Vector2 point, float seconds) =>
        target.Change(seconds,
            () => new BezierPath(target.CanvasPosition, control1, control2, point),
            (path, t) => target.CanvasPosition = path.PointAt(t));

    /// Counts from one number to another; changed gets every value on the way.
    public static Tween Count(this SceneObject target, long from, long to, float seconds, Action<long> changed) =>
        target.Animate(seconds, t => changed(t >= 1 ? to : from + (long)Math.Round((to - from) * (double)t)));

    /// Any change over time that ends with the object.
    public static Tween Animate(this SceneObject target, float seconds, Action<float> apply, Action? begin = null) =>
        target.Game.Tweens.Add(new Tween(target, seconds, apply, begin));

    /// An empty time line for motions and calls.
    public static Sequence NewSequence(this SceneObject target) => target.Game.Tweens.Add(new Sequence(target));

    public static void KillTweens(this SceneObject target) => target.Game.Tweens.Kill(target);

    public static void CompleteTweens(this SceneObject target) => target.Game.Tweens.Complete(target);

    /// A change that starts from what it finds when it begins.
    private static Tween Change<T>(this SceneObject target, float seconds, Func<T> find, Action<T, float> apply)
    {
        T start = default!;
        return target.Animate(seconds, t => apply(start, t), () => start = find());
    }

    private static float Swing(float t, int swings) => MathF.Sin(t * swings * 2 * MathF.PI) * (1 - t);
}
