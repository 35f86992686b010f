using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// The motions that scene objects know. Each starts from where the object stands when the motion begins.
public static class Motions
{
    public static Tween MoveTo(this SceneObject target, Vector2 position, float seconds)
    {
        Vector2 from = default;
        return target.Animate(seconds, t => target.Position = Vector2.Lerp(from, position, t), () => from = target.Position);
    }

    /// Moves to a point of the canvas, wherever the object hangs.
    public static Tween MoveToCanvas(this SceneObject target, Vector2 point, float seconds)
    {
        Vector2 from = default;
        return target.Animate(seconds, t => target.CanvasPosition = Vector2.Lerp(from, point, t), () => from = target.CanvasPosition);
    }

    public static Tween ScaleTo(this SceneObject target, float scale, float seconds) => target.ScaleTo(new Vector2(scale), seconds);

    public static Tween ScaleTo(this SceneObject target, Vector2 scale, float seconds)
    {
        Vector2 from = default;
        return target.Animate(seconds, t => target.Scale = Vector2.Lerp(from, scale, t), () => from = target.Scale);
    }

    public static Tween ResizeTo(this SceneObject target, Vector2 size, float seconds)
    {
        Vector2 from = default;
        return target.Animate(seconds, t => target.Size = Vector2.Lerp(from, size, t), () => from = target.Size);
    }

    /// Turns to the given angle, through full turns if it is beyond 360 degrees.
    public static Tween RotateTo(this SceneObject target, float degrees, float seconds)
    {
        float from = 0;
        return target.Animate(seconds, t => target.Rotation = from + (degrees - from) * t, () => from = target.Rotation);
    }

    public static Tween FadeTo(this SceneObject target, float alpha, float seconds)
    {
        float from = 0;
        return target.Animate(seconds, t => target.Alpha = from + (alpha - from) * t, () => from = target.Alpha);
    }

    public static Tween TintTo(this SceneObject target, SKColor tint, float seconds)
    {
        SKColor from = default;
        return target.Animate(seconds, t => target.Tint = Mix(from, tint, t), () => from = target.Tint);
    }

    /// Grows by that much and swings back, smaller every time.
    public static Tween PunchScale(this SceneObject target, float amount, float seconds, int swings = 3)
    {
        Vector2 from = default;
        return target.Animate(seconds, t => target.Scale = from * (1 + amount * Swing(t, swings)), () => from = target.Scale);
    }

    public static Tween PunchRotation(this SceneObject target, float degrees, float seconds, int swings = 3)
    {
        float from = 0;
        return target.Animate(seconds, t => target.Rotation = from + degrees * Swing(t, swings), () => from = target.Rotation);
    }

    public static Tween PunchPosition(this SceneObject target, Vector2 amount, float seconds, int swings = 3)
    {
        Vector2 from = default;
        return target.Animate(seconds, t => target.Position = from + amount * Swing(t, swings), () => from = target.Position);
    }

    /// Flies over the canvas along a cubic curve with the two control points, at even speed.
    public static Tween CurveTo(this SceneObject target, Vector2 control1, Vector2 control2, Vector2 point, float seconds)
    {
        BezierPath? path = null;
        return target.Animate(seconds,
            t => target.CanvasPosition = path!.PointAt(t),
            () => path = new BezierPath(target.CanvasPosition, control1, control2, point));
    }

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

    public static SKColor Mix(SKColor from, SKColor to, float share) => new(
        Mix(from.Red, to.Red, share), Mix(from.Green, to.Green, share), Mix(from.Blue, to.Blue, share), Mix(from.Alpha, to.Alpha, share));

    private static byte Mix(byte from, byte to, float share) => (byte)Math.Clamp(from + (to - from) * share, 0, 255);

    private static float Swing(float t, int swings) => MathF.Sin(t * swings * 2 * MathF.PI) * (1 - t);
}
