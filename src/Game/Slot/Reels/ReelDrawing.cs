using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Slot;

/// <summary>What lies below and above the symbols of a reel: colours from its top to its bottom.</summary>
internal sealed record ReelDrawing(SKColor[] Colors, float[] Places) : Drawing
{
    /// <summary>The paper that the symbols are printed on.</summary>
    public static readonly ReelDrawing Paper = new([PaletteColors.CreamDark, SKColors.White, PaletteColors.CreamDark], [0, 0.5f, 1]);

    /// <summary>The shadow on top, which makes the reel round.</summary>
    public static readonly ReelDrawing Shade = new(
        [new(0xD02A1408), new(0x382A1408), new(0x002A1408), new(0x002A1408), new(0x382A1408), new(0xD02A1408)],
        [0, 0.14f, 0.32f, 0.68f, 0.86f, 1]);

    /// <summary>The light of a reel that wins.</summary>
    public static readonly ReelDrawing Glow = new(
        [PaletteColors.Gold.WithAlpha(0), PaletteColors.Gold, PaletteColors.GoldLight, PaletteColors.Gold, PaletteColors.Gold.WithAlpha(0)],
        [0.05f, 0.3f, 0.5f, 0.7f, 0.95f]);

    public override void Draw(SKCanvas canvas, SKSize size)
    {
        using var shader = SKShader.CreateLinearGradient(default, new SKPoint(0, size.Height), Colors, Places, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, IsDither = true };
        canvas.DrawRect(SKRect.Create(size), paint);
    }
}

/// <summary>Shows one of them over the whole reel.</summary>
internal sealed class ReelSurface : Picture
{
    private readonly ReelDrawing drawing;

    public ReelSurface(ReelDrawing drawing)
    {
        this.drawing = drawing;
        RelativeSize = Vector2.One;
    }

    protected override Drawing CreateDrawing() => drawing;
}
