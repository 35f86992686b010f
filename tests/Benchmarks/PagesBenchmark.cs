using System.Numerics;
using Bistro.Game.DevTools;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures what it costs to drag the page of the slot machine with eighteen moving icons on it. The
/// processor draws, without a graphics card.
/// </summary>
public static class PagesBenchmark
{
    private const int Width = 448, Height = 966;

    public static void Run()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        using var game = Bench.NewGame();
        game.Scenes.Persistent.Children.Add(new PagesShowcase { AreAllIconsAnimated = true });
        Measure.Run("the slot's page at rest, 18 moving icons", Step);

        int frames = 0;
        game.Input.PointerDown(new Vector2(340, 130));
        Measure.Run("dragging it (at most 16 ms)", () =>
        {
            game.Input.PointerMove(new Vector2(180 + 100 * MathF.Sin(frames++ * 0.1f), 130));
            Step();
        });

        void Step()
        {
            game.Frame(1 / 60.0);
            game.Refresh(surface, Width, Height, isLastFrameLost: false);
        }
    }
}
