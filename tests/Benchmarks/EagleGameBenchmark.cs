/*
 * Builds the eagle game again and again in one host and compares the first visit with later ones.
 * A climb of 3 steps comes first: it warms up the code, and gives the draw calls and the object
 * counts that the climbs of 30 steps are held against. One long climb is then followed from its
 * build through its slide to its rest, and twenty full visits end the run.
 */
using Bistro.Engine;
using Bistro.Game.MiniGames;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures the scene of the eagle game (a mini-game) with a climb of 30 steps, and what twenty visits to it leave in memory.
/// </summary>
public static class EagleGameBenchmark
{
    private const int Steps = 30, Visits = 20;

    public static void Run()
    {
        using var game = Bench.NewGame();
        game.Preferences.SetProtected("IsEagleGameInfoShownBefore", true);

        int callsOfAShortClimb = Visit(game, steps: 3);
        var first = Count(game);
        double start = Measure.Milliseconds;
        var scene = Build(game, Steps);
        Measure.Print($"an eagle game of {Steps} steps is built (100 ms)", $"{Measure.Milliseconds - start:0} ms");

        Play(game, seconds: 1.2);
        // Measure.Run calls this 350 times, so the frames together cover 1.5 s of the slide, from
        // 1.2 s to 2.7 s after the build.
        Measure.Run("a frame of its opening slide, unpainted (4 ms)", () =>
        {
            game.Frame(1.5 / 350);
            DrawCalls(game);
        });
        // Brings the climb to 8.7 s, past the 8 s after which Visit expects the cups to rest.
        Play(game, seconds: 6);
        Measure.Print("its draw calls, and those of 3 steps (alike)", $"{DrawCalls(game)}, {callsOfAShortClimb}");
        // A tenth of the 640 x 1380 used for counting, which keeps the cost of painting small.
        using var surface = SKSurface.Create(new SKImageInfo(64, 138));
        Measure.Run("a frame that waits for a cup (0 bytes)", () =>
        {
            game.Frame(1 / 60.0);
            game.Draw(surface.Canvas, 64, 138);
        });
        // Must go before the last count, or its objects would look like something the visits left
        // behind.
        scene.Object.Destroy();

        for (int i = 0; i < Visits; i++) Visit(game, Steps);
        Measure.Print($"objects, listeners, tweens after 1 and {Visits} visits", $"{first}, {Count(game)}");
    }

    /// <summary>
    /// Builds the scene, waits until the player could pick a cup, and leaves. Returns how many draw calls the last frame took.
    /// </summary>
    private static int Visit(GameHost game, int steps)
    {
        var scene = Build(game, steps);
        Play(game, seconds: 8);
        // Without this check, a count taken in mid-animation would pass for one of the scene at
        // rest.
        if (scene.IsEagleGameAnimationPlaying) throw new InvalidOperationException("The cups haven't come to rest");
        int calls = DrawCalls(game);
        scene.Object.Destroy();
        Play(game, seconds: 0.1);
        return calls;
    }

    /// <summary>
    /// The config is an asset shared by all visits, so it is filled anew before the controller
    /// joins the scene. Both frames have length zero, so the game time of a visit starts with the
    /// caller's Play.
    /// </summary>
    private static EagleGameController Build(GameHost game, int steps)
    {
        var config = game.Assets.Get<EagleGameConfig>();
        var prize = new RewardData("prize", 0, [new("energy", 5)]);
        config.Steps = [.. Enumerable.Range(0, steps).Select(_ => new EagleGameConfig.StepData { ChoiceCount = 3 })];
        (config.IsAccepted, config.Jackpot, config.CurrentStepData.MaxReward) = (true, prize, prize);
        (config.CurrentStepData.ChoiceCount, config.CurrentStepData.Choices) = (3, [prize, prize, prize]);

        var scene = new EagleGameController();
        game.Scenes.Persistent.Children.Add(scene);
        game.Frame(0);
        scene.InitializeScene();
        game.Frame(0);
        return scene;
    }

    private static void Play(GameHost game, double seconds)
    {
        for (int frame = 0; frame < seconds * 60; frame++) game.Frame(1 / 60.0);
    }

    private static int DrawCalls(GameHost game)
    {
        using var recorder = new SKPictureRecorder();
        game.Draw(recorder.BeginRecording(SKRect.Create(640, 1380)), 640, 1380);
        using var calls = recorder.EndRecording();
        return calls.ApproximateOperationCount;
    }

    private static (int, int, int) Count(GameHost game) =>
        (Count(game.Scenes.Persistent), game.Assets.All.OfType<GameEvent>().Sum(heard => heard.EventListeners.Count), game.Tweens.Count);

    /// <summary>
    /// Counts the root itself too: an object with two childless children gives 3.
    /// </summary>
    private static int Count(SceneObject root) => 1 + root.Children.Sum(Count);
}
