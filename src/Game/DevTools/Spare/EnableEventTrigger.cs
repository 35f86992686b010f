using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>Raises an event some seconds after it was enabled, unless it is disabled before.</summary>
public sealed class EnableEventTrigger : Component
{
    private Routine? trigger;

    public GameEvent? GameEvent { get; init; }
    public float TriggerDelay { get; init; }
    public Action? TriggerResponse { get; init; }

    protected override void OnEnable() => trigger = Invoke(Trigger, TriggerDelay);

    protected override void OnDisable() => trigger?.Stop();

    private void Trigger()
    {
        GameEvent?.Raise();
        TriggerResponse?.Invoke();
    }
}
