namespace Bistro.Engine;

/// <summary>Runs the motions of one game.</summary>
public sealed class Tweens
{
    private readonly List<Tween> running = [];

    public int Count => running.Count;

    internal T Add<T>(T tween) where T : Tween
    {
        running.Add(tween);
        return tween;
    }

    /// <summary>Ends all motions of this object where they stand.</summary>
    internal void Kill(SceneObject target)
    {
        foreach (var tween in running)
            if (tween.Target == target) tween.Kill();
    }

    /// <summary>Brings all motions of this object to their end.</summary>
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
