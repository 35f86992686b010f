using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// The evening sky behind popups and machines: from purple to coral, with rays of light from the middle.
public sealed class RayBackground : Picture
{
    public RayBackground() => RelativeSize = Vector2.One;

    /// Where the rays come from, as a share of the size.
    public Vector2 Sun { get; set => Set(ref field, value); } = new(0.5f, 0.425f);

    protected override Drawing CreateDrawing() => new RayDrawing(Sun);

    private sealed record RayDrawing(Vector2 Sun) : Drawing
    {
        private const int RayCount = 12;
        private const float RayDegrees = 13;

        public override void Draw(SKCanvas canvas, SKSize size)
        {
            var area = SKRect.Create(size);
            using var sky = SKShader.CreateLinearGradient(default, new SKPoint(0, size.Height),
                [PaletteColors.NightLight, PaletteColors.Plum, PaletteColors.Coral], [0, 0.5f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, IsDither = true, Shader = sky };
            canvas.DrawRect(area, paint);

            using var light = SKShader.CreateRadialGradient(
                default, size.Width * 0.45f, [SKColors.White.WithAlpha(0), SKColors.White.WithAlpha(20)], SKShaderTileMode.Clamp);
            paint.Shader = light;
            canvas.Translate(size.Width * Sun.X, size.Height * Sun.Y);
            using var rays = Rays.Shape(RayCount, RayDegrees, reach: size.Width + size.Height);
            canvas.DrawPath(rays, paint);
        }
    }
}
