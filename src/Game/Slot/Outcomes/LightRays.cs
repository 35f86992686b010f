using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Slot;

/// <summary>
/// Golden rays of light behind the slot machine. They are drawn as a shape, because a turning picture of that size would be slow.
/// </summary>
internal sealed class LightRays : SceneObject
{
    private const float Reach = 940;

    private readonly SKPath shape = Rays.Shape(count: 9, width: 19.5f, Reach);
    private readonly SKPaint paint = new()
    {
        BlendMode = SKBlendMode.Plus,
        Shader = SKShader.CreateRadialGradient(default, Reach,
            [PaletteColors.Gold.WithAlpha(110), PaletteColors.Gold.WithAlpha(80), PaletteColors.Gold.WithAlpha(0)],
            [0.1f, 0.6f, 1], SKShaderTileMode.Clamp),
    };

    protected override void Draw(Painter painter)
    {
        paint.Color = SKColors.White.WithAlpha((byte)(painter.Alpha * 255));
        painter.Canvas.DrawPath(shape, paint);
    }
}
