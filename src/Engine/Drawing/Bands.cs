using System.Collections.Concurrent;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Draws a frame with several processors at once. The screen is cut into bands, and each processor draws some of them.</summary>
internal sealed class Bands
{
    /// <summary>How many bands the screen is cut into. Each has a thread that draws it; more would mostly wait for memory.</summary>
    private static readonly int Count = Math.Clamp(Environment.ProcessorCount, 1, 6);

    /// <summary>
    /// The frames that wait for the helping threads. These threads are our own, as those of the thread pool may have a low priority.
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

    /// <summary>Whether there are several processors to share the drawing.</summary>
    public static bool CanShare => Count > 1;

    /// <summary>Draws the picture onto the screen. Only the changed region is drawn, or the whole screen if "changed" is null.</summary>
    public static void Draw(SKPixmap screen, SKPicture picture, SKRegion? changed)
    {
        var bands = new Bands(screen, picture, changed);
        for (; helpers < Count - 1; helpers++) new Thread(Help) { IsBackground = true, Name = "Bands" }.Start();
        for (int helper = 0; helper < helpers; helper++) Waiting.Add(bands);
        // A helper may come late. Then no band is left for him, and nobody waits.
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
