namespace Bistro.Engine;

/// <summary>
/// Motions and calls at fixed times on one time line, which runs, pauses, loops and restarts as a whole. When a Yoyo loop runs backwards,
/// the motions do, too, and the calls are left out.
/// </summary>
public sealed class Sequence : Tween
{
    private readonly List<Entry> entries = [];
    private double position = -1;
    private int currentLoop;

    internal Sequence(SceneObject target) : base(target, 0, null)
    {
    }

    /// <summary>Adds a motion that starts at this second of the time line.</summary>
    public Sequence Insert(double at, Tween tween)
    {
        tween.IsInserted = true;
        return Add(new Entry(at, at + tween.FullDuration, tween, null));
    }

    /// <summary>Adds a motion to the time line that starts after everything added so far.</summary>
    public Sequence Append(Tween tween) => Insert(Duration, tween);

    public Sequence Call(double at, Action action) => Add(new Entry(at, at, null, action));

    /// <summary>Adds a call to the time line, after everything added so far.</summary>
    public Sequence AppendCall(Action action) => Call(Duration, action);

    /// <summary>Makes the sequence last at least this many seconds. It rests after its last motion.</summary>
    public Sequence LastAtLeast(double seconds) => Call(seconds, static () => { });

    protected override void Render(int loop, double share, bool skipCalls)
    {
        if (loop != currentLoop)
        {
            if (!IsBackwards(currentLoop)) PlayTo(Duration, skipCalls);
            if (!IsBackwards(loop)) Rewind();
            currentLoop = loop;
        }
        double time = (IsBackwards(loop) ? 1 - share : share) * Duration;
        if (time < position) PlayBackTo(time);
        else PlayTo(time, skipCalls);
    }

    protected override void Rewind()
    {
        position = -1;
        currentLoop = 0;
        for (int i = entries.Count - 1; i >= 0; i--) entries[i].Tween?.Restart();
    }

    private bool IsBackwards(int loop) => LoopKind == LoopKind.Yoyo && loop % 2 == 1;

    private void PlayBackTo(double time)
    {
        for (int i = entries.Count - 1; i >= 0; i--)
        {
            if (entries[i] is not { Tween: { Target.IsDestroyed: false } tween } entry || entry.At > position || entry.End < time) continue;
            tween.MoveTo(Math.Max(time - entry.At, tween.DelaySeconds), skipCalls: true);
        }
        position = time;
    }

    private void PlayTo(double time, bool skipCalls)
    {
        double from = position;
        position = time;
        for (int i = 0; i < entries.Count && entries[i].At <= time; i++)
        {
            Play(entries[i], from, time, skipCalls);
            if (IsEnded || position != time) return;
        }
    }

    /// <summary>Plays one entry of the time line. If it fails, the others go on: they may be what lets the game continue.</summary>
    private void Play(Entry entry, double from, double time, bool skipCalls)
    {
        try
        {
            if (entry.Tween is { IsEnded: false, Target.IsDestroyed: false } tween) Play(tween, entry, time, skipCalls);
            else if (entry.At > from && !skipCalls) entry.Action?.Invoke();
        }
        catch (Exception exception)
        {
            entry.Tween?.Kill();
            Target.Game.Report(exception);
        }
    }

    private static void Play(Tween tween, Entry entry, double time, bool skipCalls)
    {
        if (time < entry.End)
        {
            tween.MoveTo(time - entry.At, skipCalls);
            return;
        }
        tween.MoveTo(tween.FullDuration, skipCalls);
        tween.End();
    }

    private Sequence Add(Entry entry)
    {
        // Entries of the same time keep the order in which they were added.
        int index = entries.FindLastIndex(other => other.At <= entry.At) + 1;
        entries.Insert(index, entry);
        if (!double.IsPositiveInfinity(entry.End)) Duration = Math.Max(Duration, entry.End);
        return this;
    }

    private readonly record struct Entry(double At, double End, Tween? Tween, Action? Action);
}
