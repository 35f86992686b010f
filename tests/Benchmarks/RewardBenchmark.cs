/*
 * Times two things in one game without a server: frames in which currencies fly, and the refilling
 * of a grid that already shows rewards.
 */
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>Measures what it costs to show and collect rewards. Nothing is drawn.</summary>
public static class RewardBenchmark
{
    private const int FramesOfAFlight = 100;

    public static void Run()
    {
        using var game = Bench.NewGame();
        var (flights, grid) = (new RewardParticleHandler(), new UIRewardBackground { Size = new(600, 400), ColumnCount = 4 });
        game.Scenes.Persistent.Children.Add(flights, grid);

        List<string> currencies = [.. RewardPictures.Names.Where(RewardRules.IsCurrency)];
        int frames = 0;
        Measure.Run("a frame with ten currencies in flight (at most 4 ms)", () =>
        {
            // A new flight starts at frames 0, 100, 200 and so on, which is every 1.67 seconds of
            // game time.
            if (frames++ % FramesOfAFlight == 0) flights.PlayPendingRewardParticleAnimation(currencies);
            game.Frame(1 / 60.0);
        });

        var bundle = new RewardData(null, null, [.. RewardPictures.Names.Take(12).Select(name => new RewardDataObject(name, 25))]);
        Measure.Run("filling a used grid with 12 rewards (at most 0.2 ms)", () =>
        {
            // Reversing an even number of rewards moves each one, the first of 12 to the last
            // place, so that no cell is given the reward it already shows.
            bundle.ContainedRewards.Reverse();
            grid.SetRewards(bundle);
        });
    }
}
