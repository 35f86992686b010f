using System.Diagnostics;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Slot;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures how long the game's thread needs to send the largest analytics event, which is also the most frequent one, and how much disk
/// space 100,000 of them take.
/// </summary>
public static class AnalyticsBenchmark
{
    private const int EventCount = 100_000;

    public static void Run()
    {
        string folder;
        using (var game = Bench.NewHost())
        {
            folder = game.Options.DataFolder;
            game.Assets.Get<BoolVariable>("IsFirebaseInitialized").Value = true;
            var analytics = game.Assets.Get<SpinAnalytics>();
            analytics.ChefSkinPlayer.ParseFedChef(new PlayerChefDto { ChefId = 1 });
            var watch = Stopwatch.StartNew();
            for (int i = 0; i < EventCount; i++) analytics.Spin();
            Console.WriteLine($"one of {EventCount} events of 17 parameters: {watch.Elapsed.TotalMicroseconds / EventCount:0.0} µs");
        }
        long bytes = new DirectoryInfo(StandIn.FolderIn(folder)).GetFiles("events*").Sum(file => file.Length);
        Console.WriteLine($"their journal: {bytes / 1e6:0.0} MB");
    }
}
