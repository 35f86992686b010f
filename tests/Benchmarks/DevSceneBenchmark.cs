/*
 * Visits the developer scenes against an in-process server, first timed and drawn, then 19 more
 * rounds for memory alone. Each visit loads a scene, plays 20 frames, and goes back to the scene
 * list before the next one starts. The times come from Stopwatch, so waiting for background
 * loading counts too.
 */
using System.Diagnostics;
using Bistro.Game;
using Bistro.Game.DevTools;
using Bistro.Tests;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>Measures how soon each developer scene is shown, and how much memory twenty rounds through all of them take.</summary>
public static class DevSceneBenchmark
{
    private const int Rounds = 20, FramesToBegin = 20;

    public static void Run()
    {
        using var server = new InProcessServer(TimeProvider.System, null, null);
        using var surface = SKSurface.Create(new SKImageInfo(448, 966));
        using var game = Bench.NewHost();
        // Pictures load in the background, as in the real window.
        game.Pictures.LoadsInBackground = true;
        var settings = new GameSettings
        {
            ApiBaseUrl = InProcessServer.BaseUrl, ClientAuthToken = InProcessServer.ClientAuthToken, HttpHandler = server,
        };
        BistroGame.Start(game, settings, DevScenes.List);

        // Tuples compare by their first item, so Max finds the longest time and brings the scene's
        // name along.
        var slowest = DevScenes.All.Select(scene => (Time: Visit(scene.Name, isDrawn: true), scene.Name)).Max();
        // Taken after the first round, so that what the scenes load once and keep doesn't count as
        // growth. Both readings force a collection, which leaves garbage out.
        long first = GC.GetTotalMemory(forceFullCollection: true);
        for (int round = 1; round < Rounds; round++)
            foreach (var (name, _) in DevScenes.All) Visit(name, isDrawn: false);
        long grown = GC.GetTotalMemory(forceFullCollection: true) - first;
        Measure.Print("the slowest developer scene shows (within 1 s)", $"{slowest.Time.TotalMilliseconds:0} ms, {slowest.Name}");
        Measure.Print($"  what {Rounds} rounds through all add (at most 5 MB)", $"{grown / 1024} KB");

        TimeSpan Visit(string scene, bool isDrawn)
        {
            long start = Stopwatch.GetTimestamp();
            game.Scenes.Load(scene);
            Play(FramesToBegin);
            if (isDrawn) game.Draw(surface.Canvas, 448, 966);
            // Read before the return to the list, whose two frames are not part of the time.
            var time = Stopwatch.GetElapsedTime(start);
            SceneList.ReturnTo(game);
            Play(2);
            return time;
        }

        void Play(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                server.Deliver();
                game.Frame(1 / 60.0);
            }
        }
    }
}
