using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Slot;

/// Golden light that shines in all directions. Drawn as a shape, not as a picture: it covers most of the screen and turns.
internal sealed class LightRays : SceneObject
{
    private const int Count = 9;
    private const float Reach = 860, HalfWidth = 0.17f;

    private readonly SKPath shape;
    private readonly SKPaint paint = new()
    {
        BlendMode = SKBlendMode.Plus,
        Shader = SKShader.CreateRadialGradient(default, Reach,
            [PaletteColors.Gold.WithAlpha(110), PaletteColors.Gold.WithAlpha(80), PaletteColors.Gold.WithAlpha(0)],
            [0.1f, 0.6f, 1], SKShaderTileMode.Clamp),
    };

    public LightRays()
    {
        using var builder = new SKPathBuilder();
        for (int i = 0; i < Count; i++)
        {
            float angle = i * 2 * MathF.PI / Count;
            builder.MoveTo(0, 0);
            builder.LineTo(Edge(angle - HalfWidth));
            builder.LineTo(Edge(angle + HalfWidth));
            builder.Close();
        }
        shape = builder.Detach();
    }

    protected override void Draw(Painter painter)
    {
        paint.Color = SKColors.White.WithAlpha((byte)(painter.Alpha * 255));
        painter.Canvas.DrawPath(shape, paint);
    }

    private static SKPoint Edge(float angle) => new(MathF.Sin(angle) * Reach, MathF.Cos(angle) * Reach);
}
