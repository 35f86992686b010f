using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Draws a picture with several processors at once, each of which takes a band of the screen.</summary>
internal static class Bands
{
    /// <summary>More would mostly wait for each other's memory.</summary>
    private static readonly int Count = Math.Clamp(Environment.ProcessorCount, 1, 6);

    /// <summary>Only that region is drawn; null stands for the whole screen.</summary>
    public static void Draw(SKPixmap screen, SKPicture picture, SKRegion? changed)
    {
        int height = (screen.Height + Count - 1) / Count;
        Parallel.For(0, Count, band =>
        {
            int top = band * height, rows = Math.Min(height, screen.Height - top);
            if (rows <= 0) return;
            using var surface = SKSurface.Create(
                screen.Info.WithSize(screen.Width, rows), screen.GetPixels() + top * screen.RowBytes, screen.RowBytes);
            if (changed != null)
            {
                using var part = new SKRegion(changed);
                part.Translate(0, -top);
                surface.Canvas.ClipRegion(part);
            }
            surface.Canvas.Translate(0, -top);
            surface.Canvas.DrawPicture(picture);
        });
    }
}
