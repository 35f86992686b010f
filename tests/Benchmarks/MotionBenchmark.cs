using Bistro.Engine;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures what a thousand running motions, and an event with two hundred listeners, cost in each frame. Nothing is drawn.
/// </summary>
public static class MotionBenchmark
{
    private const int TweenCount = 1000, ListenerCount = 200;

    public static void Run()
    {
        using var game = Bench.NewHost();
        var bell = game.Assets.Get<GameEvent>("Bell");
        int heard = 0;
        for (int i = 0; i < ListenerCount; i++) new GameEventListener(bell, () => heard++).Enable();
        Measure.Run($"one event with {ListenerCount} listeners", bell.Raise);

        for (int i = 0; i < TweenCount; i++)
        {
            var target = new SceneObject();
            game.Scenes.Persistent.Children.Add(target);
            target.MoveTo(new(100, i), 1 + i * 0.001f).Ease(Ease.OutBounce).Loop(-1, LoopKind.Yoyo);
        }
        Measure.Run($"a frame of {TweenCount} tweens", () => game.Frame(1 / 60.0));
    }
}
