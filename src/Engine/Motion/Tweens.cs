namespace Bistro.Engine;

/// Runs the motions of one game.
public sealed class Tweens
{
    private readonly List<Tween> running = [];

    internal Action<Exception> Failed { get; set; } = static _ => { };

    public int Count => running.Count;

    public T Add<T>(T tween) where T : Tween
    {
        running.Add(tween);
        return tween;
    }

    /// Ends all motions of that object where they stand.
    public void Kill(SceneObject target)
    {
        foreach (var tween in running)
            if (tween.Target == target) tween.Kill();
    }

    /// Brings all motions of that object to their end.
    public void Complete(SceneObject target)
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
            if (running[i].Target == target && !running[i].IsInserted) Guard(running[i], static tween => { tween.Complete(); return true; });
    }

    internal void Update(Time time)
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            var tween = running[i];
            if (tween.IsInserted || tween.IsEnded) continue;
            if (tween.Target is { IsDestroyed: true }) tween.Kill();
            else Advance(tween, tween.UsesRealTime ? time.RealDelta : time.Delta);
        }
        running.RemoveAll(static tween => tween.IsInserted || (tween.IsEnded && !tween.IsKept) || tween.Target is { IsDestroyed: true });
    }

    private void Advance(Tween tween, float seconds)
    {
        try { tween.Advance(seconds); }
        catch (Exception exception)
        {
            tween.Kill();
            Failed(exception);
        }
    }

    private void Guard(Tween tween, Func<Tween, bool> action)
    {
        try { action(tween); }
        catch (Exception exception)
        {
            tween.Kill();
            Failed(exception);
        }
    }
}
