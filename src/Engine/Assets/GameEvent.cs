namespace Bistro.Engine;

/// <summary>
/// A named event that parts of the game raise and hear without knowing each other.
/// It carries no data: the sender writes the shared variables first, then raises.
/// </summary>
public sealed class GameEvent : Asset
{
    private readonly List<GameEventListener> listeners = [];

    /// <summary>Switched off for what happens too often to be worth a line.</summary>
    public bool IsLogged { get; set; } = true;

    public IReadOnlyList<GameEventListener> EventListeners => listeners;

    /// <summary>
    /// Calls the listeners, the most recently registered first. Listeners that come during the call wait for the next one.
    /// </summary>
    public void Raise()
    {
        // Without a name it is its owner's private event, which belongs to no game.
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

/// <summary>One response to one event. Components declare theirs with [Hears].</summary>
public sealed class GameEventListener(GameEvent gameEvent, Action response)
{
    public GameEvent Event { get; } = gameEvent;
    public Action Response { get; } = response;
    public bool IsRegistered { get; internal set; }

    /// <summary>Stays registered while its component is switched off.</summary>
    internal bool HearsAlways { get; init; }

    public void Enable() => Event.RegisterListener(this);
    public void Disable() => Event.UnregisterListener(this);
}

/// <summary>
/// Runs the method whenever the named event is raised, as long as its component is enabled.
/// An asset hears from the moment somebody first names it, which a field of its feature does at the start.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class HearsAttribute(string eventName) : Attribute
{
    public string EventName { get; } = eventName;

    /// <summary>Hear the event also while the component or its object is switched off (a closed popup that an event opens).</summary>
    public bool Always { get; init; }
}
