namespace Bistro.Engine;

public enum LoopKind
{
    /// <summary>Each loop starts from the beginning again.</summary>
    Restart,

    /// <summary>Every second loop runs backwards.</summary>
    Yoyo,
}

/// <summary>A change over time, which ends when its target is destroyed. It runs by itself, unless it is part of a Sequence.</summary>
public class Tween
{
    private readonly Action? begin;
    private readonly Action<float>? apply;
    private bool hasBegun, awaitsPictures;
    private Action? completed, updated;
    private double elapsed;

    /// <summary>Creates a motion. Begin is called once, at its start; then apply gets the share of the way, from 0 to 1.</summary>
    internal Tween(SceneObject target, float duration, Action<float>? apply, Action? begin = null) =>
        (Target, Duration, this.apply, this.begin) = (target, duration, apply, begin);

    /// <summary>The object that moves. When it is destroyed, the motion ends.</summary>
    public SceneObject Target { get; }

    /// <summary>How many seconds one loop takes, without the delay.</summary>
    public double Duration { get; protected set; }

    public float DelaySeconds { get; private set; }
    public int Loops { get; private set; } = 1;
    public LoopKind LoopKind { get; private set; }
    public float TimeScale { get; set; } = 1;
    public bool IsPaused { get; private set; }
    public bool IsEnded { get; private set; }

    /// <summary>Whether the motion can be restarted after its end.</summary>
    public bool IsKept { get; private set; }

    internal bool IsInserted { get; set; }
    protected Easing Easing { get; private set; } = Engine.Ease.Linear;

    /// <summary>How many seconds the whole motion takes, with its delay and all loops. Infinite for an endless motion.</summary>
    internal double FullDuration => Loops < 0 ? double.PositiveInfinity : DelaySeconds + Duration * Loops;

    public Tween Ease(Easing easing) => With(Easing = easing);
    public Tween Delay(float seconds) => With(DelaySeconds = seconds);
    public Tween Loop(int count = -1, LoopKind kind = LoopKind.Restart) => With((Loops, LoopKind) = (count, kind));

    /// <summary>Lets the motion begin only when all pictures of its object are ready. Has no effect inside a sequence.</summary>
    public Tween OnceDrawn() => With(awaitsPictures = true);

    public Tween OnComplete(Action action) => With(completed += action);
    public Tween OnUpdate(Action action) => With(updated += action);
    public Tween Keep() => With(IsKept = true);

    public void Pause() => IsPaused = true;
    public void Resume() => IsPaused = false;

    public void Restart()
    {
        elapsed = 0;
        (IsPaused, IsEnded) = (false, false);
        Rewind();
    }

    /// <summary>Ends the motion where it stands.</summary>
    public void Kill() => (IsEnded, IsKept) = (true, false);

    /// <summary>
    /// Jumps to the end of the motion. An endless motion stops where it stands. A sequence's remaining calls run only with withCalls.
    /// </summary>
    public void Complete(bool withCalls = false)
    {
        if (IsEnded) return;
        if (Loops >= 0) MoveTo(FullDuration, skipCalls: !withCalls);
        End();
    }

    internal void Advance(float seconds)
    {
        if (IsPaused || IsEnded || (awaitsPictures && !Target.IsDrawn())) return;
        awaitsPictures = false;
        elapsed += seconds * TimeScale;
        MoveTo(elapsed, skipCalls: false);
        if (!IsEnded && elapsed >= FullDuration) End();
    }

    /// <summary>Brings the motion to this time, which is counted from its start, with the delay.</summary>
    internal void MoveTo(double time, bool skipCalls)
    {
        double active = time - DelaySeconds;
        if (active < 0) return;
        if (!hasBegun)
        {
            hasBegun = true;
            begin?.Invoke();
        }
        double loops = Duration > 0 ? active / Duration : 0;
        if (time >= FullDuration) Render(Loops - 1, 1, skipCalls);
        else Render((int)loops, loops - (int)loops, skipCalls);
        if (!IsEnded) updated?.Invoke();
    }

    protected virtual void Render(int loop, double share, bool skipCalls)
    {
        if (LoopKind == LoopKind.Yoyo && loop % 2 == 1) share = 1 - share;
        apply?.Invoke(share is <= 0 or >= 1 ? (float)share : Easing((float)share));
    }

    /// <summary>Brings the object back to where the motion started.</summary>
    protected virtual void Rewind()
    {
        if (hasBegun) apply?.Invoke(0);
    }

    internal void End()
    {
        IsEnded = true;
        completed?.Invoke();
    }

    /// <summary>Returns this motion after a property was changed, so that calls can stand in a chain.</summary>
    private Tween With<T>(T _) => this;
}
