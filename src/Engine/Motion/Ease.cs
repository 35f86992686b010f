namespace Bistro.Engine;

/// <summary>How a motion spreads over its time: turns the share of time that has passed into the share of the way, from 0 to 1.</summary>
public delegate float Easing(float time);

/// <summary>The usual easings. In means that the motion starts slowly, Out that it ends slowly.</summary>
public static class Ease
{
    private const float Overshoot = 1.70158f;

    public static readonly Easing Linear = static t => t;
    public static readonly Easing InQuad = static t => t * t;
    public static readonly Easing OutQuad = Reverse(InQuad);
    public static readonly Easing InOutQuad = Both(InQuad);
    public static readonly Easing InCubic = static t => t * t * t;
    public static readonly Easing OutCubic = Reverse(InCubic);
    public static readonly Easing InOutCubic = Both(InCubic);
    public static readonly Easing InQuart = static t => t * t * t * t;
    public static readonly Easing OutQuart = Reverse(InQuart);
    public static readonly Easing OutSine = static t => MathF.Sin(t * MathF.PI / 2);
    public static readonly Easing InOutSine = static t => (1 - MathF.Cos(t * MathF.PI)) / 2;
    public static readonly Easing InExpo = static t => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));
    public static readonly Easing OutExpo = Reverse(InExpo);
    public static readonly Easing InCirc = static t => 1 - MathF.Sqrt(1 - t * t);
    public static readonly Easing OutCirc = Reverse(InCirc);
    public static readonly Easing InBack = InBackBy(Overshoot);
    public static readonly Easing OutBack = OutBackBy(Overshoot);
    public static readonly Easing OutBounce = Bounce;
    public static readonly Easing InBounce = Reverse(Bounce);
    public static readonly Easing OutElastic = static t =>
        t is <= 0 or >= 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * 2 * MathF.PI / 3) + 1;

    public static Easing InBackBy(float overshoot) => t => t * t * ((overshoot + 1) * t - overshoot);
    public static Easing OutBackBy(float overshoot) => Reverse(InBackBy(overshoot));

    private static Easing Reverse(Easing easing) => t => 1 - easing(1 - t);
    private static Easing Both(Easing easing) => t => t < 0.5f ? easing(2 * t) / 2 : 1 - easing(2 - 2 * t) / 2;

    private static float Bounce(float t)
    {
        const float steepness = 7.5625f, width = 2.75f;
        if (t < 1 / width) return steepness * t * t;
        if (t < 2 / width) return steepness * (t -= 1.5f / width) * t + 0.75f;
        if (t < 2.5f / width) return steepness * (t -= 2.25f / width) * t + 0.9375f;
        return steepness * (t -= 2.625f / width) * t + 0.984375f;
    }
}
