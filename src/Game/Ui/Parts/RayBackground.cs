using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>The background of popups and machines: an evening sky from purple to red, with rays of light from one point.</summary>
public sealed class RayBackground : Picture
{
    public RayBackground() => RelativeSize = Vector2.One;

    /// <summary>The point from which the rays come, as a share of the size.</summary>
    public Vector2 Sun { get; set => Set(ref field, value); } = new(0.5f, 0.425f);

    protected override Drawing CreateDrawing() => new RayDrawing(Sun);

    /// <summary>Draws the sky and the rays. Most of it is filled with plain colours, as large gradients would be slow.</summary>
    private sealed record RayDrawing(Vector2 Sun) : Drawing
    {
        private const int RayCount = 12;
        private const float RayDegrees = 13, StripHeight = 2;
        private static readonly SKColor Light = SKColors.White.WithAlpha(20);

        public override void Draw(SKCanvas canvas, SKSize size)
        {
            DrawSky(canvas, size);
            canvas.Translate(size.Width * Sun.X, size.Height * Sun.Y);
            float radius = size.Width * 0.45f;
            using var nearSun = Rays.Shape(RayCount, RayDegrees, reach: radius);
            using var beyond = Rays.Shape(RayCount, RayDegrees, reach: size.Width + size.Height, from: radius);
            using var paint = new SKPaint { IsAntialias = true, Color = Light };
            canvas.DrawPath(beyond, paint);

            using var fading = SKShader.CreateRadialGradient(default, radius, [Light.WithAlpha(0), Light], SKShaderTileMode.Clamp);
            (paint.Color, paint.Shader) = (SKColors.White, fading);
            canvas.DrawPath(nearSun, paint);
        }

        private static void DrawSky(SKCanvas canvas, SKSize size)
        {
            using var paint = new SKPaint();
            for (float y = 0; y < size.Height + StripHeight; y += StripHeight)
            {
                float halves = 2 * y / size.Height;
                paint.Color = halves < 1
                    ? Colors.Mix(PaletteColors.NightLight, PaletteColors.Plum, halves)
                    : Colors.Mix(PaletteColors.Plum, PaletteColors.Coral, halves - 1);
                canvas.DrawRect(0, y, size.Width + StripHeight, StripHeight, paint);
            }
        }
    }
}
