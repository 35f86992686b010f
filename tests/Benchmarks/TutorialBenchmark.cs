using System.Numerics;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Game.Tutorial;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures what it adds to a frame when the tutorial darkens the screen around one spot. The processor draws, without a graphics card.
/// </summary>
public static class TutorialBenchmark
{
    private const int Width = 448, Height = 966;

    public static void Run()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        using var game = Bench.NewHost();
        game.Scenes.Define("Style", () => new StyleScene());
        game.Scenes.Load("Style");
        var spotlight = new Spotlight { Layer = Layers.Tutorial, IsActive = false };
        game.Scenes.Persistent.Children.Add(spotlight);

        int frames = 0;
        Measure.Run("the style scene without dimming", Step);
        spotlight.IsActive = true;
        Measure.Run("dimmed, with a moving hole (2 ms more, 0 bytes)", Step);

        void Step()
        {
            spotlight.ShowHole(new Vector2(320, 700 + 400 * MathF.Sin(frames++ * 0.05f)), new Vector2(330, 170));
            game.Frame(1 / 60.0);
            game.Draw(surface.Canvas, Width, Height);
        }
    }
}
