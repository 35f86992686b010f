using Bistro.Game.World;
using Bistro.GameServer.World;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures the page of the chefs at its fullest, with three chefs and twelve outfits that all move. The
/// processor draws it, without a graphics card.
/// </summary>
public static class ChefBenchmark
{
    private const int Width = 448, Height = 966;

    public static void Run()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        using var game = Bench.NewGame();
        game.Assets.Get<ChefSkinConfig>().ParseChefConfig(Chefs.Catalogue);
        game.Assets.Get<ChefSkinPlayer>().ParseChefPlayer(new()
        {
            CurrentChefId = 1,
            Chefs = [new() { ChefId = 1, TotalExp = 1000, SelectedSkinId = 1012, UnlockedSkinIds = [.. Enumerable.Range(1001, 12)] }],
        });
        game.Scenes.Persistent.Children.Add(new PanelHandlerChefSkinSelect());
        Measure.Run("a frame of the chefs' page, drawn (at most 16 ms)", () =>
        {
            game.Frame(1 / 60.0);
            game.Refresh(surface, Width, Height, isLastFrameLost: false);
        });
    }
}
