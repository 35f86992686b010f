namespace Bistro.Engine;

/// <summary>What a routine waits for before its next step.</summary>
public readonly struct Wait
{
    internal enum Kinds : byte { Frame, Seconds, RealSeconds, FrameEnd, Routine, Condition }

    internal Kinds Kind { get; private init; }
    internal float Duration { get; private init; }
    internal object? Target { get; private init; }

    public static Wait Frame => default;
    public static Wait FrameEnd => new() { Kind = Kinds.FrameEnd };
    public static Wait Seconds(float seconds) => new() { Kind = Kinds.Seconds, Duration = seconds };

    /// <summary>Waits for seconds of real time, which the game's time scale doesn't change.</summary>
    public static Wait RealSeconds(float seconds) => new() { Kind = Kinds.RealSeconds, Duration = seconds };

    public static Wait For(Routine routine) => new() { Kind = Kinds.Routine, Target = routine };
    public static Wait Until(Func<bool> condition) => new() { Kind = Kinds.Condition, Target = condition };
}

/// <summary>Work that goes on over several frames, or a single call that comes later.</summary>
public sealed class Routine
{
    private readonly IEnumerator<Wait>? steps;
    private readonly Action? action;
    private Wait next;
    private double startTime;
    private int startFrame = -1;

    internal Routine(Component owner, IEnumerator<Wait> steps) => (Owner, this.steps) = (owner, steps);

    internal Routine(Component owner, Action action, float seconds)
    {
        (Owner, this.action) = (owner, action);
        WaitFor(Wait.Seconds(seconds));
    }

    public bool IsRunning { get; private set; } = true;
    internal Component Owner { get; }

    /// <summary>Whether the routine stops when its object is switched off. Delayed calls don't.</summary>
    internal bool StopsWhenInactive => steps != null;

    private Time Time => Owner.Game.Time;

    public void Stop() => IsRunning = false;

    internal bool IsDue(bool isFrameEnd) => next.Kind switch
    {
        Wait.Kinds.FrameEnd => isFrameEnd,
        _ when isFrameEnd => false,
        Wait.Kinds.Seconds => Time.Now >= startTime + next.Duration,
        Wait.Kinds.RealSeconds => Time.RealNow >= startTime + next.Duration,
        Wait.Kinds.Routine => !((Routine)next.Target!).IsRunning,
        Wait.Kinds.Condition => ((Func<bool>)next.Target!)(),
        _ => Time.FrameCount > startFrame,
    };

    /// <summary>Runs the routine up to its next wait. If it has no further steps, it ends.</summary>
    internal void Step()
    {
        if (steps != null && steps.MoveNext())
        {
            WaitFor(steps.Current);
            return;
        }
        Stop();
        action?.Invoke();
    }

    private void WaitFor(Wait wait)
    {
        next = wait;
        startFrame = Time.FrameCount;
        startTime = wait.Kind == Wait.Kinds.RealSeconds ? Time.RealNow : Time.Now;
    }
}

/// <summary>Runs the routines and delayed calls of one game, each on behalf of the component that started it.</summary>
internal sealed class Routines
{
    private readonly List<Routine> routines = [];

    /// <summary>Starts a routine. Its first part runs before this method returns.</summary>
    public Routine Start(Component owner, IEnumerator<Wait> steps)
    {
        // The routine is listed first, so that its first part can stop it by switching the object off.
        var routine = Add(new Routine(owner, steps));
        StepWhenDue(routine, isFrameEnd: false);
        return routine;
    }

    public Routine Delay(Component owner, Action action, float seconds) => Add(new Routine(owner, action, seconds));

    public void StopAll(Component owner)
    {
        foreach (var routine in routines)
            if (routine.Owner == owner && routine.StopsWhenInactive) routine.Stop();
    }

    public void StopInactive(SceneObject sceneObject)
    {
        foreach (var routine in routines)
            if (routine.StopsWhenInactive && routine.Owner.Object == sceneObject) routine.Stop();
    }

    public void Forget(Component owner)
    {
        foreach (var routine in routines)
            if (routine.Owner == owner) routine.Stop();
    }

    public void Update() => StepAll(isFrameEnd: false);

    public void EndFrame() => StepAll(isFrameEnd: true);

    private void StepAll(bool isFrameEnd)
    {
        for (int i = 0, count = routines.Count; i < count; i++) StepWhenDue(routines[i], isFrameEnd);
        routines.RemoveAll(static routine => !routine.IsRunning);
    }

    private static void StepWhenDue(Routine routine, bool isFrameEnd)
    {
        try
        {
            if (routine.IsRunning && routine.IsDue(isFrameEnd)) routine.Step();
        }
        catch (Exception exception)
        {
            routine.Stop();
            routine.Owner.Game.Report(exception);
        }
    }

    private Routine Add(Routine routine)
    {
        routines.Add(routine);
        return routine;
    }
}
