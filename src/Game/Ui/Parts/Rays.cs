using SkiaSharp;

namespace Bistro.Game.Ui;

internal static class Rays
{
    /// Rays from the origin in all directions, evenly spread. Each is as wide as that angle, in degrees.
    public static SKPath Shape(int count, float width, float reach)
    {
        using var builder = new SKPathBuilder();
        for (int i = 0; i < count; i++)
        {
            float middle = i * 360f / count;
            builder.MoveTo(0, 0);
            builder.LineTo(End(middle - width / 2));
            builder.LineTo(End(middle + width / 2));
            builder.Close();
        }
        return builder.Detach();

        SKPoint End(float degrees)
        {
            var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
            return new SKPoint(sin * reach, cos * reach);
        }
    }
}
