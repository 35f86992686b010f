/*
 * Draws one moving scene with the engine and then replays the same draw calls from a recording, so
 * that the ratio of the two medians shows what the engine adds. A second measurement runs a scene
 * in which the benchmark changes nothing between frames. Both draw on one surface in memory that
 * Run owns.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.DevTools;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>
/// Compares the time that the engine needs for a frame with that of the same draw calls without the engine. The
/// processor draws, without a graphics card.
/// </summary>
public static class DrawingBenchmark
{
    private const int Width = 720, Height = 1280, PictureCount = 300, TextCount = 80, Rounds = 60;

    public static void Run()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        CompareWithStraightCalls(surface.Canvas);
        MeasureQuietFrame(surface.Canvas);
    }

    private static void CompareWithStraightCalls(SKCanvas canvas)
    {
        using var game = Bench.NewHost();
        var stage = new SceneObject { Name = "Stage" };
        for (int i = 0; i < PictureCount; i++) stage.Children.Add(new Picture { Source = "Coin", Size = new(64), Anchor = Place.TopLeft });
        for (int i = 0; i < TextCount; i++)
            stage.Children.Add(new Text { Value = $"Text {i}", Style = Title.Golden, Size = new(150, 40), Anchor = Place.TopLeft });
        game.Scenes.Define("Stage", () => stage);
        game.Scenes.Load("Stage");
        game.Frame(0);

        double[] engine = new double[Rounds], straight = new double[Rounds];
        // The rounds from -5 to -1 warm up the code and are not stored. Each round gives all 380
        // objects a new place and turns them one further, so no frame repeats the last.
        for (int round = -5; round < Rounds; round++)
        {
            double engineTime = Time(() =>
            {
                for (int i = 0; i < stage.Children.Count; i++)
                    (stage.Children[i].Position, stage.Children[i].Rotation) = (PlaceOf(i, round), i + round);
                game.Frame(1 / 60.0);
                game.Draw(canvas, Width, Height);
            });
            // Recorded after the engine's time is taken and before the straight time starts, so
            // its cost is in neither. No frame runs in between, so the recording holds what was
            // just drawn.
            using var calls = Record(game);
            double straightTime = Time(() => canvas.DrawPicture(calls));
            if (round >= 0) (engine[round], straight[round]) = (engineTime, straightTime);
        }
        double engineMedian = Median(engine), straightMedian = Median(straight);
        Measure.Print($"{PictureCount} moving pictures, {TextCount} outlined texts", $"{engineMedian:0.00} ms a frame");
        Measure.Print("the same draw calls straight on the canvas", $"{straightMedian:0.00} ms a frame");
        Measure.Print("engine / straight (at most 1.15)", $"{engineMedian / straightMedian:0.00}");
    }

    private static void MeasureQuietFrame(SKCanvas canvas)
    {
        using var game = Bench.NewHost();
        game.Scenes.Define("Style", () => new StyleScene());
        game.Scenes.Load("Style");
        Measure.Run("quiet frame of the style scene (0 bytes)", Step);

        void Step()
        {
            game.Frame(1 / 60.0);
            game.Draw(canvas, Width, Height);
        }
    }

    /// <summary>Records the draw calls of the present frame, so that they can be repeated without the engine.</summary>
    private static SKPicture Record(GameHost game)
    {
        using var recorder = new SKPictureRecorder();
        game.Draw(recorder.BeginRecording(SKRect.Create(Width, Height)), Width, Height);
        return recorder.EndRecording();
    }

    /// <summary>
    /// Keeps x between 40 and 600 and y between 170 and 1210. Index 0 in round 0 gives (320, 1210),
    /// as the sine is 0 and the cosine 1.
    /// </summary>
    private static Vector2 PlaceOf(int index, int round) =>
        new(320 + 280 * MathF.Sin(index * 0.7f + round * 0.05f), 690 + 520 * MathF.Cos(index * 1.3f + round * 0.03f));

    /// <summary>
    /// Uses the clock of Measure, which on Linux counts this thread's processor time and leaves out
    /// work on other threads.
    /// </summary>
    private static double Time(Action action)
    {
        double start = Measure.Milliseconds;
        action();
        return Measure.Milliseconds - start;
    }

    /// <summary>
    /// Sorts a copy, so the array keeps its order. For 60 values it takes the one at index 30, the
    /// upper of the two in the middle, without averaging.
    /// </summary>
    private static double Median(double[] values) => values.Order().ElementAt(values.Length / 2);
}
