using System.Numerics;

namespace Bistro.Engine;

/// A cubic curve that can be travelled at even speed.
public sealed class BezierPath
{
    private const int Pieces = 24;

    private readonly Vector2[] points = new Vector2[Pieces + 1];
    private readonly float[] lengths = new float[Pieces + 1];

    public BezierPath(Vector2 start, Vector2 control1, Vector2 control2, Vector2 end)
    {
        for (int i = 0; i <= Pieces; i++)
        {
            float t = (float)i / Pieces, u = 1 - t;
            points[i] = u * u * u * start + 3 * u * u * t * control1 + 3 * u * t * t * control2 + t * t * t * end;
            if (i > 0) lengths[i] = lengths[i - 1] + Vector2.Distance(points[i - 1], points[i]);
        }
    }

    /// The point at that share of the curve's length.
    public Vector2 PointAt(float share)
    {
        float wanted = share * lengths[Pieces];
        int i = 1;
        while (i < Pieces && lengths[i] < wanted) i++;
        float piece = lengths[i] - lengths[i - 1];
        return Vector2.Lerp(points[i - 1], points[i], piece <= 0 ? 1 : (wanted - lengths[i - 1]) / piece);
    }
}
