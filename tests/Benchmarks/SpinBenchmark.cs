using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures the busiest moment of the game, when the reels run while the coins of a jackpot are still flying. Nothing is drawn.
/// </summary>
public static class SpinBenchmark
{
    private const int FramesBetweenWins = 60;

    public static void Run()
    {
        using var game = Bench.NewGame();
        game.Assets.Get<IntVariable>("PlayerEnergy").Value = 50;
        game.Assets.Get<IntArrayVariable>("SpinResultArray").SetValue([1, 1, 1]);
        var screen = new SlotScreen();
        game.Scenes.Persistent.Children.Add(screen, new Bistro.Game.Ui.PanelHandlerTopBar());
        // Nobody answers, so the reels run.
        screen.Object.GetAll<SlotMachineController>().Single().OnButtonClickSpin();

        var win = game.Assets.Get<GameEvent>("SpinResultCoin.ResultEvent");
        int frames = 0;
        Measure.Run("a frame of a spin with a coin burst (at most 4 ms)", () =>
        {
            if (frames++ % FramesBetweenWins == 0) win.Raise();
            game.Frame(1 / 60.0);
        });
    }
}
