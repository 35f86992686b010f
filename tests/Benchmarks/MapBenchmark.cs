using System.Numerics;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.GameServer;
using Bistro.GameServer.World;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures the map while a finger drags it, in a small window without a graphics card. For comparison it also measures the least that this
/// could cost: the drawing library alone puts ready pictures in the same places.
/// </summary>
public sealed class MapBenchmark : IDisposable
{
    private const int Width = 320, Height = 690, CardsInSight = 5, UnitsAFrame = 14;

    private readonly LocalGameServer server = LocalGameServer.Start(
        new() { ClientAuthToken = "benchmark", ContentFolder = Bench.ContentFolder });
    private readonly SKSurface surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
    private readonly GameHost game;
    private int frames;

    private MapBenchmark()
    {
        game = Bench.NewGame();
        game.Assets.Get<ServerConnection>().Open(new GameSettings { ApiBaseUrl = server.BaseUrl, ClientAuthToken = "benchmark" });
        game.Assets.Get<IntVariable>("MaxMetaCount").Value = Restaurants.LevelCount;
        game.Assets.Get<PlayerMetaData>().SetLevel(30);
    }

    public static void Run()
    {
        using var benchmark = new MapBenchmark();
        benchmark.OpenMap();
        Measure.Run("a frame of the dragged map, 320 x 690 (at most 1.5 ms)", benchmark.Drag, onAllThreads: true);
        using SKImage sea = Filled(Width, Width), card = Filled(Width / 2, Width / 2);
        Measure.Run("  its sea and cards as bare draw calls", () => benchmark.DrawStraight(sea, card), onAllThreads: true);
    }

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
        surface.Dispose();
    }

    /// <summary>
    /// Opens the map and drags it up and down for a while, so that all its pictures are loaded before anything is measured.
    /// </summary>
    private void OpenMap()
    {
        var map = new PanelHandlerMapView();
        game.Scenes.Persistent.Children.Add(map);
        map.ShowPopup();
        for (int i = 0; i < 60; i++) Show();
        game.Input.PointerDown(PlaceOfFinger());
        for (int i = 0; i < 400; i++)
        {
            Drag();
            Thread.Sleep(1);
        }
    }

    private void Drag()
    {
        frames++;
        game.Input.PointerMove(PlaceOfFinger());
        Show();
    }

    /// <summary>Returns where the finger is in this frame. It moves up and down at a constant speed.</summary>
    private Vector2 PlaceOfFinger()
    {
        const int turn = 40;
        int way = Math.Abs(frames % (2 * turn) - turn);
        return game.Input.Viewport.ToWindow(new(320, 400 + way * UnitsAFrame));
    }

    private void Show()
    {
        game.Frame(1 / 60.0);
        game.Refresh(surface, Width, Height, isLastFrameLost: false);
    }

    private void DrawStraight(SKImage sea, SKImage card)
    {
        int top = frames++ % Width - Width;
        for (int y = top; y < Height; y += Width) surface.Canvas.DrawImage(sea, 0, y, SKSamplingOptions.Default);
        for (int i = 0; i < CardsInSight; i++)
            surface.Canvas.DrawImage(card, i % 2 * Width / 2, top + i * Width / 2, SKSamplingOptions.Default);
    }

    private static SKImage Filled(int width, int height)
    {
        using var picture = SKSurface.Create(new SKImageInfo(width, height));
        using var paint = new SKPaint { Color = SKColors.Teal, IsAntialias = true };
        picture.Canvas.DrawRoundRect(0, 0, width, height, width / 8f, width / 8f, paint);
        return picture.Snapshot();
    }
}
