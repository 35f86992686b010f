using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures the check that follows every spin, and a frame in which the items won for an event fly to its progress bar. Nothing is drawn.
/// </summary>
public static class LiveEventBenchmark
{
    private const int FramesBetweenWins = 10;

    public static void Run()
    {
        using var game = Bench.NewGame();
        game.Assets.Get<IntVariable>("PlayerLevel").Value = 4;
        game.Assets.Get<IntVariable>("SpinEventItemAmount").Value = 50;
        var config = game.Assets.Get<LiveEventConfig>();
        config.IsAvailable = true;
        config.Missions.Add(new Mission { PointGoal = int.MaxValue });
        var (chain, flights) = (new LiveEventStateMachine(), new RewardParticleHandler());
        game.Scenes.Persistent.Children.Add(chain, flights, new LiveEventBarController());
        Measure.Run("the chain after a spin without progress (0 B)", chain.CheckStateMachine);

        // Eight items fly for each win, so the wins overlap.
        int frames = 0;
        Measure.Run("a frame with 50 items and the bar filling (at most 4 ms)", () =>
        {
            if (frames++ % FramesBetweenWins == 0)
            {
                config.CurrentPoint += 50;
                flights.PlayLiveEventItemAnimation();
            }
            game.Frame(1 / 60.0);
        });
    }
}
