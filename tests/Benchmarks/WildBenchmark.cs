using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;

namespace Bistro.Benchmarks;

/// <summary>Measures what fifty wild games (a bonus of the slot machine) in a row leave in memory.</summary>
public static class WildBenchmark
{
    private const int Games = 50;

    public static void Run()
    {
        using var game = Bench.NewGame();
        game.Assets.Get<IntArrayVariable>("SpinWildResultReels").SetValue([.. Enumerable.Repeat(7, 15)]);
        Play(game);
        var first = new Census(game);
        for (int i = 1; i < Games; i++) Play(game);
        Measure.Print("what 50 wild games leave (nothing, under 20 MB)", new Census(game).GrowthSince(first));
    }

    private static void Play(GameHost game)
    {
        var scene = new SlotWildController();
        game.Scenes.Persistent.Children.Add(scene);
        Advance(0.1);
        scene.ObserveSceneTransitionToDisplayWildGameAfterCoreClosed();
        Advance(2);
        game.Assets.Get<BoolVariable>("IsAutoSpinEnabledWild").Value = true;
        scene.Object.GetAll<SlotMachineControllerWild>().Single().OnButtonClickSpin();
        Advance(18);
        scene.Object.Destroy();
        Advance(0.1);

        void Advance(double seconds)
        {
            for (int frame = 0; frame < seconds * 60; frame++) game.Frame(1 / 60.0);
        }
    }
}
