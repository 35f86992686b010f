namespace Bistro.Engine;

/// What a routine waits for before its next step.
public readonly struct Wait
{
    internal enum Kinds : byte { Frame, Seconds, RealSeconds, FrameEnd, Routine, Condition }

    internal Kinds Kind { get; private init; }
    internal float Duration { get; private init; }
    internal object? Target { get; private init; }

    public static Wait Frame => default;
    public static Wait FrameEnd => new() { Kind = Kinds.FrameEnd };
    public static Wait Seconds(float seconds) => new() { Kind = Kinds.Seconds, Duration = seconds };

    /// Unaffected by the game's time scale.
    public static Wait RealSeconds(float seconds) => new() { Kind = Kinds.RealSeconds, Duration = seconds };

    public static Wait For(Routine routine) => new() { Kind = Kinds.Routine, Target = routine };
    public static Wait Until(Func<bool> condition) => new() { Kind = Kinds.Condition, Target = condition };
}

/// Work that goes on over several frames.
public sealed class Routine
{
    private readonly IEnumerator<Wait>? steps;
    private readonly Action? action;
    private double wakeTime;

    internal Routine(IEnumerator<Wait> steps, Component? owner) => (this.steps, Owner) = (steps, owner);

    internal Routine(Action action, float seconds, Component? owner)
    {
        (this.action, Owner) = (action, owner);
        Next = Wait.Seconds(seconds);
    }

    public bool IsRunning { get; private set; } = true;
    internal Component? Owner { get; }
    internal Wait Next { get; private set; }

    /// Delayed calls outlast their object being switched off, routines don't.
    internal bool StopsWhenInactive => steps != null;

    public void Stop() => IsRunning = false;

    internal void Schedule(Time time) =>
        wakeTime = Next.Duration + (Next.Kind == Wait.Kinds.RealSeconds ? time.RealNow : time.Now);

    internal bool IsDue(Time time) => Next.Kind switch
    {
        Wait.Kinds.Seconds => time.Now >= wakeTime,
        Wait.Kinds.RealSeconds => time.RealNow >= wakeTime,
        Wait.Kinds.Routine => !((Routine)Next.Target!).IsRunning,
        Wait.Kinds.Condition => ((Func<bool>)Next.Target!)(),
        Wait.Kinds.FrameEnd => false,
        _ => true,
    };

    /// Runs up to the next wait. A routine without further steps has ended.
    internal void Step(Time time)
    {
        if (action != null)
        {
            Stop();
            action();
            return;
        }
        bool goesOn = false;
        try { goesOn = steps!.MoveNext(); }
        finally { if (!goesOn) Stop(); }
        if (!goesOn) return;
        Next = steps.Current;
        Schedule(time);
    }
}

/// Runs the routines and delayed calls of one game, each on behalf of the component that started it.
public sealed class Routines
{
    private readonly List<Routine> routines = [];
    private Time time = new();

    internal Action<Exception> Failed { get; set; } = static _ => { };

    /// Starts the steps at once: the first part runs before this returns.
    public Routine Start(IEnumerator<Wait> steps, Component? owner = null)
    {
        var routine = new Routine(steps, owner);
        Step(routine);
        if (routine.IsRunning) routines.Add(routine);
        return routine;
    }

    public Routine Delay(Action action, float seconds, Component? owner = null)
    {
        var routine = new Routine(action, seconds, owner);
        routine.Schedule(time);
        routines.Add(routine);
        return routine;
    }

    public void StopAll(Component owner)
    {
        foreach (var routine in routines)
            if (routine.Owner == owner && routine.StopsWhenInactive) routine.Stop();
    }

    internal void StopInactive(SceneObject sceneObject)
    {
        foreach (var routine in routines)
            if (routine.StopsWhenInactive && routine.Owner?.Object == sceneObject) routine.Stop();
    }

    internal void Forget(Component owner)
    {
        foreach (var routine in routines)
            if (routine.Owner == owner) routine.Stop();
    }

    internal void Update(Time now)
    {
        time = now;
        int count = routines.Count;
        for (int i = 0; i < count; i++)
            if (IsDue(routines[i])) Step(routines[i]);
        routines.RemoveAll(static routine => !routine.IsRunning);
    }

    internal void EndFrame()
    {
        int count = routines.Count;
        for (int i = 0; i < count; i++)
            if (routines[i].IsRunning && routines[i].Next.Kind == Wait.Kinds.FrameEnd) Step(routines[i]);
    }

    private bool IsDue(Routine routine)
    {
        if (!routine.IsRunning) return false;
        try { return routine.IsDue(time); }
        catch (Exception exception)
        {
            routine.Stop();
            Failed(exception);
            return false;
        }
    }

    private void Step(Routine routine)
    {
        try { routine.Step(time); }
        catch (Exception exception) { Failed(exception); }
    }
}
