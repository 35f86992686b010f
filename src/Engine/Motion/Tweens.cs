namespace Bistro.Engine;

/// Runs the motions of one game.
public sealed class Tweens
{
    private readonly List<Tween> running = [];

    public int Count => running.Count;

    internal T Add<T>(T tween) where T : Tween
    {
        running.Add(tween);
        return tween;
    }

    /// Ends all motions of that object where they stand.
    internal void Kill(SceneObject target)
    {
        foreach (var tween in running)
            if (tween.Target == target) tween.Kill();
    }

    /// Brings all motions of that object to their end.
    internal void Complete(SceneObject target)
    {
        for (int i = 0, count = running.Count; i < count; i++)
            if (running[i].Target == target && !running[i].IsInserted) Guard(running[i], static (tween, _) => tween.Complete(), 0);
    }

    internal void Update(Time time)
    {
        for (int i = 0, count = running.Count; i < count; i++)
        {
            var tween = running[i];
            if (tween.IsInserted || tween.Target.IsDestroyed) continue;
            Guard(tween, static (tween, seconds) => tween.Advance(seconds), time.Delta);
        }
        running.RemoveAll(static tween => tween.IsInserted || tween.Target.IsDestroyed || (tween.IsEnded && !tween.IsKept));
    }

    private static void Guard(Tween tween, Action<Tween, float> action, float seconds)
    {
        try { action(tween, seconds); }
        catch (Exception exception)
        {
            tween.Kill();
            tween.Target.Game.Report(exception);
        }
    }
}
