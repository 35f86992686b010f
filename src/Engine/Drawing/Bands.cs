using System.Collections.Concurrent;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Draws a picture with several processors at once, each of which takes one band of the screen after the other.</summary>
internal sealed class Bands
{
    /// <summary>More would mostly wait for each other's memory.</summary>
    private static readonly int Count = Math.Clamp(Environment.ProcessorCount, 1, 6);

    /// <summary>
    /// For helpers of its own. The pool's threads give way to the game once they have worked for it, and here the game waits for them.
    /// </summary>
    private static readonly BlockingCollection<Bands> Waiting = new();

    private static int helpers;

    private readonly SKPixmap screen;
    private readonly SKPicture picture;
    private readonly SKRegion? changed;
    private readonly CountdownEvent undrawn = new(Count);
    private int next;
    private Exception? failure;

    private Bands(SKPixmap screen, SKPicture picture, SKRegion? changed) =>
        (this.screen, this.picture, this.changed) = (screen, picture, changed);

    /// <summary>With a single processor there is nobody to share with.</summary>
    public static bool CanShare => Count > 1;

    /// <summary>Only that region is drawn; null stands for the whole screen.</summary>
    public static void Draw(SKPixmap screen, SKPicture picture, SKRegion? changed)
    {
        var bands = new Bands(screen, picture, changed);
        for (; helpers < Count - 1; helpers++) new Thread(Help) { IsBackground = true, Name = "Bands" }.Start();
        for (int helper = 0; helper < helpers; helper++) Waiting.Add(bands);
        // A helper may come late. Then nothing is left for him, and nobody waits.
        bands.Execute();
        bands.undrawn.Wait();
        if (bands.failure != null) throw new InvalidOperationException("A part of the screen can't be drawn", bands.failure);
    }

    private static void Help()
    {
        while (true) Waiting.Take().Execute();
    }

    private void Execute()
    {
        for (int band = TakeBand(); band < Count; band = TakeBand())
        {
            try { Draw(band); }
            catch (Exception exception) { failure = exception; }
            undrawn.Signal();
        }
    }

    private int TakeBand() => Interlocked.Increment(ref next) - 1;

    private void Draw(int band)
    {
        int height = (screen.Height + Count - 1) / Count, top = band * height, rows = Math.Min(height, screen.Height - top);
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
    }
}
