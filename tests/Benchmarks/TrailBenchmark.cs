/*
 * Builds the trail's scene twice and times the second building, then times frames of a flight of
 * 1,000 steps, and at last makes 500 short moves. The objects below the scene are counted once
 * after building, and both later counts are compared with that number. Moves are started by
 * setting the configuration and variables and raising the event of a spin's reply, and flags of
 * the game tell when they are over.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures the scene of the trail (a mini-game) with 10,000 steps: how long it takes to build, a long flight along
/// it, and what many moves leave in memory.
/// </summary>
public static class TrailBenchmark
{
    private const int Length = 10_000, Moves = 500;

    /// <summary>
    /// The missions take their rewards from the front of this list, so its length must be at least
    /// 4.
    /// </summary>
    private static readonly List<RewardDataObject> Prizes = [new("coin", 1), new("energy", 1), new("trail_item", 1), new("diamond", 1)];

    public static void Run()
    {
        using var game = Bench.NewGame();
        var manager = new WebTrailManager();
        game.Scenes.Persistent.Children.Add(manager);
        game.Frame(0.1);
        manager.ParseConfig(LongTrail());

        // The first scene is thrown away, so that loading and compiling on first use don't count
        // in the time of the second.
        Build(game).Object.Destroy();
        double start = Measure.Milliseconds;
        var scene = Build(game);
        Measure.Print("the trail's scene is built (150 ms)", $"{Measure.Milliseconds - start:0} ms");

        int objects = Count(scene.Object);
        // Frames are drawn into a recording that is thrown away, so the drawing calls are made but
        // nothing is painted.
        using var recorder = new SKPictureRecorder();
        for (int frame = 0; frame < 60; frame++) ShowFrame();
        StartMove(game, 1000);
        while (!IsOn(game, "TrailIsFastForwarding")) ShowFrame();
        // Taken only once the flight is at full speed, so pictures made while it started don't
        // count.
        int rasters = game.Pictures.RasterCount;
        Measure.Run("a frame of a 1,000-step flight, unpainted (4 ms)", ShowFrame);
        while (IsOn(game, "TrailIsGameStepOngoing")) ShowFrame();
        Measure.Print("pictures that the flight rasterises (none)", $"{game.Pictures.RasterCount - rasters}");
        Measure.Print("objects that the flight makes (none)", $"{Count(scene.Object) - objects}");

        for (int i = 0; i < Moves; i++)
        {
            // The moves go from 1 to 30 steps and start over. All 500 make 16 * 465 + 210 = 7,650
            // steps, with the flight 8,650, which leaves room on a trail of 10,000. Raising the
            // number of moves can use that up.
            StartMove(game, 1 + i % 30);
            EndMove(game);
        }
        Measure.Print($"objects that {Moves} moves leave (none)", $"{Count(scene.Object) - objects}");

        void ShowFrame()
        {
            game.Frame(1 / 60.0);
            game.Draw(recorder.BeginRecording(SKRect.Create(640, 1380)), 640, 1380);
            recorder.EndRecording().Dispose();
        }
    }

    private static TrailController Build(GameHost game)
    {
        var scene = new TrailController();
        game.Scenes.Persistent.Children.Add(scene);
        // Lets the scene start before it is told that loading is complete and that the trail's
        // reply has come. Here and below the frames last 0 seconds, so that the building goes on
        // while the game's time stands still.
        game.Frame(0);
        scene.ObserveOnLoadingCompletedTrailGame();
        game.Assets.Get<GameEvent>("ResponseTrailGet").Raise();
        for (int frame = 0; frame < 3; frame++) game.Frame(0);
        return scene;
    }

    /// <summary>Moves the player along the trail, as the server's answer to a spin would.</summary>
    private static void StartMove(GameHost game, int steps)
    {
        var config = game.Assets.Get<TrailConfig>();
        (config.IsSpinSuccess, config.CurrentTrailStep) = (true, config.CurrentTrailStep + steps);
        game.Assets.Get<IntVariable>("TrailOutcomeValue").Value = steps;
        game.Assets.Get<IntVariable>("TrailBonusIndex").Value = -1;
        // Raised last, as its listeners should find the new step, the outcome and the bonus index
        // already set.
        game.Assets.Get<GameEvent>("ResponseTrailSpin").Raise();
    }

    private static void EndMove(GameHost game)
    {
        while (IsOn(game, "IsTrailGameWheelSpinning") || IsOn(game, "TrailIsGameStepOngoing")) game.Frame(0.05);
    }

    private static bool IsOn(GameHost game, string flag) => game.Assets.Get<BoolVariable>(flag).Value;

    /// <summary>
    /// Counts the root too, so an object with two childless children gives 3.
    /// </summary>
    private static int Count(SceneObject root) => 1 + root.Children.Sum(Count);

    /// <summary>
    /// Nine missions ask for 199 points each and the last for 10,000 - 1,791 = 8,209, so that the
    /// goals add up to the trail's length. The number of prizes goes round from 1 to 4: mission 5
    /// gets 1 + 5 % 4 = 2, a coin and an energy reward.
    /// </summary>
    private static TrailConfigExternal LongTrail() => new()
    {
        IsAvailable = true, IsActive = true, EventEndsAt = long.MaxValue / 2, CurrentTrailType = 1, TrailLength = Length,
        WheelValues = [.. Enumerable.Range(1, 12)], Bets = [10], CoinValue = 1000, EnergyValue = 1,
        PatternLength = 10, CoinPatterns = [[2, 7]], EnergyPatterns = [[4]], DoubleMovePatterns = [[9]],
        Missions =
        [
            .. Enumerable.Range(0, 10).Select(mission => new TrailMissionExternal
            {
                Milestones = [new() { PointGoal = mission < 9 ? 199 : Length - 9 * 199, Rewards = Prizes[..(1 + mission % 4)] }],
            }),
        ],
    };
}
