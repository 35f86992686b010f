namespace Bistro.Engine;

/// <summary>Does something again and again while a button or a key is held down.</summary>
public sealed class CustomHoldingInteraction : Component
{
    private Phase phase;
    private float heldTime;

    private enum Phase { Waiting, Started, Performed }

    public required Func<bool> IsHeld { get; init; }

    /// <summary>How many seconds the button must be held until Performed is called for the first time.</summary>
    public float Duration { get; init; } = 0.4f;
    public float DelayBetweenPerformed { get; init; }

    /// <summary>Whether Started is called as soon as the button goes down, and not only after Duration.</summary>
    public bool TriggerStartedOnPressPoint { get; init; }

    public Action? Started { get; init; }
    public Action? Performed { get; init; }

    /// <summary>Called after Started, when the button is let go or can't be held any more.</summary>
    public Action? Canceled { get; init; }

    protected override void Update()
    {
        if (!IsHeld())
        {
            Cancel();
            return;
        }
        heldTime += Game.Time.Delta;
        if (phase == Phase.Waiting && (heldTime >= Duration || TriggerStartedOnPressPoint)) Enter(Phase.Started, Started);
        else if (phase == Phase.Started && heldTime >= Duration) Enter(Phase.Performed, Performed);
        else if (phase == Phase.Performed && heldTime - DelayBetweenPerformed >= Duration)
        {
            heldTime -= DelayBetweenPerformed;
            Performed?.Invoke();
        }
    }

    protected override void OnDisable() => Cancel();

    private void Cancel()
    {
        heldTime = 0;
        if (phase != Phase.Waiting) Enter(Phase.Waiting, Canceled);
    }

    private void Enter(Phase next, Action? told)
    {
        phase = next;
        told?.Invoke();
    }
}
