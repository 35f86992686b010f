namespace Bistro.Engine;

/// Motions and calls at fixed times on one time line, which runs, pauses, loops and restarts as a whole.
public sealed class Sequence : Tween
{
    private readonly List<Entry> entries = [];
    private double position = -1;
    private int currentLoop;

    public Sequence() : base(0, null)
    {
    }

    /// Runs the motion from that second on.
    public Sequence Insert(float at, Tween tween)
    {
        tween.IsInserted = true;
        return Add(new Entry(at, tween, null), at + tween.FullDuration);
    }

    /// Runs the motion after everything added so far.
    public Sequence Append(Tween tween) => Insert(Duration, tween);

    public Sequence Call(float at, Action action) => Add(new Entry(at, null, action), at);

    /// Calls the action after everything added so far.
    public Sequence AppendCall(Action action) => Call(Duration, action);

    /// Leaves the time line empty for that long.
    public Sequence AppendPause(float seconds)
    {
        Duration += seconds;
        return this;
    }

    protected override void Render(int loop, float share, bool skipCalls)
    {
        if (loop != currentLoop)
        {
            PlayTo(Duration, skipCalls);
            Rewind();
            currentLoop = loop;
        }
        PlayTo(share * Duration, skipCalls);
    }

    protected override void Rewind()
    {
        base.Rewind();
        position = -1;
        currentLoop = 0;
        for (int i = entries.Count - 1; i >= 0; i--) entries[i].Tween?.Restart();
    }

    private void PlayTo(double time, bool skipCalls)
    {
        double from = position;
        position = time;
        for (int i = 0; i < entries.Count; i++)
        {
            var (at, tween, action) = entries[i];
            if (at > time) break;
            if (tween != null)
            {
                if (tween.IsEnded) continue;
                tween.MoveTo(time - at, skipCalls);
                if (time - at >= tween.FullDuration) tween.End();
            }
            else if (at > from && !skipCalls) action!();
            if (IsEnded || position != time) return;
        }
    }

    private Sequence Add(Entry entry, double end)
    {
        // Entries of the same time keep the order in which they were added.
        int index = entries.FindLastIndex(other => other.At <= entry.At) + 1;
        entries.Insert(index, entry);
        if (!double.IsPositiveInfinity(end)) Duration = Math.Max(Duration, (float)end);
        return this;
    }

    private readonly record struct Entry(float At, Tween? Tween, Action? Action);
}
