namespace Bistro.Engine;

/// <summary>
/// A named event, by which parts of the game reach each other without knowing each other. It carries no data: the sender first writes the
/// shared variables, then raises the event.
/// </summary>
public sealed class GameEvent : Asset
{
    private readonly List<GameEventListener> listeners = [];

    /// <summary>Whether the log has a line each time the event is raised. This is off for events that come too often.</summary>
    public bool IsLogged { get; set; } = true;

    public IReadOnlyList<GameEventListener> EventListeners => listeners;

    /// <summary>
    /// Calls the listeners, the most recently registered first. A listener that is added during the call hears only the next one.
    /// </summary>
    public void Raise()
    {
        // An event without a name is its owner's private event, and belongs to no game.
        if (IsLogged && Name != "" && Log.Sink != null) Log.Write($"GameEvent {Name} Raised {Game.Scenes.Active?.Name}", "GameEvent");
        using var walk = new Walk<GameEventListener>(listeners);
        for (int i = walk.Count - 1; i >= 0; i--)
            if (walk[i].IsRegistered) walk[i].Response();
    }

    public void RegisterListener(GameEventListener listener)
    {
        if (listener.IsRegistered) return;
        listener.IsRegistered = true;
        listeners.Add(listener);
    }

    public void UnregisterListener(GameEventListener listener)
    {
        if (!listener.IsRegistered) return;
        listener.IsRegistered = false;
        listeners.Remove(listener);
    }
}

/// <summary>The response to an event. Components declare their responses with [Hears].</summary>
public sealed class GameEventListener(GameEvent gameEvent, Action response)
{
    public GameEvent Event { get; } = gameEvent;
    public Action Response { get; } = response;
    public bool IsRegistered { get; internal set; }

    /// <summary>Whether the listener also hears the event while its component is switched off.</summary>
    internal bool HearsAlways { get; init; }

    public void Enable() => Event.RegisterListener(this);
    public void Disable() => Event.UnregisterListener(this);
}

/// <summary>
/// Marks a method that runs whenever the named event is raised. The method can belong to a component, which must be enabled, or to an
/// asset, which hears events as soon as it exists.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class HearsAttribute(string eventName) : Attribute
{
    public string EventName { get; } = eventName;

    /// <summary>Whether the method also runs while its component is switched off, as for a closed popup that an event opens.</summary>
    public bool Always { get; init; }
}
