using SkiaSharp;

namespace Bistro.Game.Ui;

internal static class Rays
{
    /// <summary>The shape of rays that go from the origin in all directions. Each is "width" degrees wide.</summary>
    public static SKPath Shape(int count, float width, float reach, float from = 0)
    {
        using var builder = new SKPathBuilder();
        for (int i = 0; i < count; i++)
        {
            float middle = i * 360f / count;
            builder.MoveTo(At(middle - width / 2, from));
            builder.LineTo(At(middle - width / 2, reach));
            builder.LineTo(At(middle + width / 2, reach));
            builder.LineTo(At(middle + width / 2, from));
            builder.Close();
        }
        return builder.Detach();

        static SKPoint At(float degrees, float distance)
        {
            var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
            return new SKPoint(sin * distance, cos * distance);
        }
    }
}
