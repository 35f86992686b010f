namespace Bistro.Engine;

/// <summary>
/// A number that changes over the time of an animation. Between the keys it changes smoothly, without going beyond them. A key can name
/// another easing for the way to it.
/// </summary>
public sealed class Curve
{
    private readonly Key[] keys;
    private readonly float[] slopes;

    /// <summary>Creates a curve. With isLoop it goes on smoothly from its end to its start, if both have the same value.</summary>
    public Curve(Key[] keys, bool isLoop = false)
    {
        this.keys = keys;
        slopes = new float[keys.Length];
        for (int i = 1; i < keys.Length - 1; i++) slopes[i] = Slope(keys[i - 1], keys[i], keys[i + 1], 0);
        if (isLoop && keys.Length > 2 && keys[0].Value == keys[^1].Value)
            slopes[0] = slopes[^1] = Slope(keys[^2], keys[0], keys[1], keys[^1].Time - keys[0].Time);
    }

    public readonly record struct Key(float Time, float Value, Easing? Easing = null);

    public float At(float time)
    {
        if (time <= keys[0].Time) return keys[0].Value;
        for (int i = 1; i < keys.Length; i++)
            if (time < keys[i].Time) return Between(i - 1, i, time);
        return keys[^1].Value;
    }

    private float Between(int from, int to, float time)
    {
        float length = keys[to].Time - keys[from].Time, share = (time - keys[from].Time) / length;
        float change = keys[to].Value - keys[from].Value;
        if (keys[to].Easing is { } easing) return keys[from].Value + change * easing(share);
        float square = share * share, rest = 1 - share;
        return keys[from].Value + change * square * (3 - 2 * share)
            + length * share * rest * (slopes[from] * rest - slopes[to] * share);
    }

    /// <summary>
    /// How steep the curve is at a key. It is flat at turning points. Elsewhere it keeps its speed, but never goes beyond the next key.
    /// </summary>
    private static float Slope(Key before, Key key, Key after, float loopLength)
    {
        float start = before.Time > key.Time ? before.Time - loopLength : before.Time;
        float coming = (key.Value - before.Value) / (key.Time - start), going = (after.Value - key.Value) / (after.Time - key.Time);
        if (coming * going <= 0) return 0;
        float mean = (after.Value - before.Value) / (after.Time - start), limit = 3 * Math.Min(Math.Abs(coming), Math.Abs(going));
        return Math.Clamp(mean, -limit, limit);
    }
}
