using System.Numerics;

namespace Bistro.Engine;

/// <summary>A path from point to point that can be travelled at even speed. A curve consists of many points.</summary>
public class PointPath
{
    private readonly Vector2[] points;
    private readonly float[] lengths;

    public PointPath(params Vector2[] points)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(points.Length, 2);
        (this.points, lengths) = (points, new float[points.Length]);
        for (int i = 1; i < points.Length; i++) lengths[i] = lengths[i - 1] + Vector2.Distance(points[i - 1], points[i]);
    }

    /// <summary>Creates a curve without corners that leads through all these points.</summary>
    public static PointPath Smooth(params Vector2[] through)
    {
        const int piecesBetween = 10;
        return new PointPath(Sample(piecesBetween * (through.Length - 1), share =>
        {
            float place = share * (through.Length - 1), t = place - (int)place;
            var (a, b, c, d) = (At((int)place - 1), At((int)place), At((int)place + 1), At((int)place + 2));
            return b + (c - a + (2 * a - 5 * b + 4 * c - d + (3 * (b - c) + d - a) * t) * t) * t / 2;
        }));

        Vector2 At(int index) => through[Math.Clamp(index, 0, through.Length - 1)];
    }

    /// <summary>
    /// The path of something that is thrown from one object to another. The curve is drawn towards a point that lies "height" world units
    /// above their middle. With a facing of -1, this point is mirrored at the middle of the screen.
    /// </summary>
    public static PointPath GenerateParabolicPath(SceneObject start, SceneObject end, float height, int resolution = 50, float facing = 1)
    {
        var (from, to, origin) = (start.CanvasPosition, end.CanvasPosition, YUp.OnCanvas(0, 0));
        var control = origin + ((from + to) / 2 - origin + YUp.World(0, height)) * new Vector2(1, facing);
        return new PointPath(Sample(resolution, t => (1 - t) * (1 - t) * from + 2 * t * (1 - t) * control + t * t * to));
    }

    /// <summary>The point at this share of the path's length, from 0 to 1.</summary>
    public Vector2 PointAt(float share)
    {
        float wanted = share * lengths[^1];
        int i = 1;
        while (i < points.Length - 1 && lengths[i] < wanted) i++;
        float piece = lengths[i] - lengths[i - 1];
        return Vector2.Lerp(points[i - 1], points[i], piece <= 0 ? 1 : (wanted - lengths[i - 1]) / piece);
    }

    protected static Vector2[] Sample(int pieces, Func<float, Vector2> curve) =>
        [.. Enumerable.Range(0, pieces + 1).Select(i => curve((float)i / pieces))];
}

/// <summary>A curve that is shaped by two control points.</summary>
public sealed class BezierPath(Vector2 start, Vector2 control1, Vector2 control2, Vector2 end) : PointPath(Sample(pieces: 24, t =>
{
    float u = 1 - t;
    return u * u * u * start + 3 * u * u * t * control1 + 3 * u * t * t * control2 + t * t * t * end;
}));
