using SkiaSharp;

namespace Bistro.Engine;

/// <summary>The pattern beside the canvas, where the window is wider or higher. It is drawn once for each size of the window.</summary>
public sealed class Wallpaper(GameHost game) : IDisposable
{
    /// <summary>How far the canvas's shadow reaches onto the wallpaper, in units of the canvas.</summary>
    private const float Shadow = 40;

    private SKImage? image;

    /// <summary>The name of the picture that repeats. If it is empty, the bars beside the canvas stay black.</summary>
    public string Source { get; set; } = "";

    public void Dispose() => image?.Dispose();

    internal void Draw(SKCanvas canvas)
    {
        var viewport = game.Input.Viewport;
        if (Source == "" || Math.Max(viewport.Offset.X, viewport.Offset.Y) < 1) return;
        var (first, last) = (viewport.ToWindow(default), viewport.ToWindow(GameHost.CanvasSize));
        var middle = new SKRect(first.X, first.Y, last.X, last.Y);
        var window = new SKSizeI((int)MathF.Round(middle.Left + middle.Right), (int)MathF.Round(middle.Top + middle.Bottom));
        if (image == null || new SKSizeI(image.Width, image.Height) != window)
        {
            image?.Dispose();
            image = Make(window, middle, viewport.Scale);
        }
        canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default);
    }

    private SKImage Make(SKSizeI window, SKRect middle, float scale)
    {
        using var surface = SKSurface.Create(new SKImageInfo(window.Width, window.Height));
        using var tile = MakeTile(scale);
        using var pattern = tile.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat);
        using var paper = new SKPaint { Shader = pattern };
        surface.Canvas.DrawPaint(paper);
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Shadow * scale / 2);
        using var shade = new SKPaint { Color = SKColors.Black.WithAlpha(200), MaskFilter = blur };
        surface.Canvas.DrawRect(middle, shade);
        return surface.Snapshot();
    }

    private SKImage MakeTile(float scale)
    {
        var content = game.Pictures.Open(Source);
        var info = new SKImageInfo((int)Math.Ceiling(content.Size.Width * scale), (int)Math.Ceiling(content.Size.Height * scale));
        using var surface = SKSurface.Create(info);
        surface.Canvas.Scale(info.Width / content.Size.Width, info.Height / content.Size.Height);
        content.Draw(surface.Canvas);
        return surface.Snapshot();
    }
}
