using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Slot;

/// <summary>A surface that covers a whole reel, below or above its symbols. Its colours change from top to bottom.</summary>
internal sealed record ReelDrawing(SKColor[] Colors, float[] Places) : Drawing
{
    /// <summary>The paper on which the symbols are printed.</summary>
    public static readonly ReelDrawing Paper = new([PaletteColors.CreamDark, SKColors.White, PaletteColors.CreamDark], [0, 0.5f, 1]);

    /// <summary>The shadow above the symbols, which makes the reel look round.</summary>
    public static readonly ReelDrawing Shade = new(
        [new(0xD02A1408), new(0x382A1408), new(0x002A1408), new(0x002A1408), new(0x382A1408), new(0xD02A1408)],
        [0, 0.14f, 0.32f, 0.68f, 0.86f, 1]);

    /// <summary>The light on a reel that has won something.</summary>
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

/// <summary>Shows a ReelDrawing over the whole reel.</summary>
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
