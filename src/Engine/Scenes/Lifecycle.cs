namespace Bistro.Engine;

/// Calls the live components of a game frame by frame, in the order in which they came to life.
internal sealed class Lifecycle
{
    private readonly List<Component?> components = [];
    private readonly Queue<Component> toStart = new();
    private int entering;
    private bool hasGaps;

    /// Brings an object into the game: first the whole tree is filled and laid out, then it wakes.
    public void Bring(SceneObject sceneObject)
    {
        entering++;
        try { sceneObject.Enter(); }
        finally { entering--; }
        if (entering == 0) sceneObject.Refresh();
    }

    /// The same for a component that comes to an object in the game.
    public void Bring(Component component)
    {
        entering++;
        try { component.Enter(); }
        finally { entering--; }
        if (entering == 0) component.Object.Refresh();
    }

    public void Add(Component component)
    {
        const Component.Callbacks perFrame =
            Component.Callbacks.Update | Component.Callbacks.LateUpdate | Component.Callbacks.OnApplicationPause;
        if ((component.Overrides & perFrame) != 0) components.Add(component);
        if (!component.IsStarted) toStart.Enqueue(component);
    }

    public void Remove(Component component)
    {
        int index = components.IndexOf(component);
        if (index < 0) return;
        components[index] = null;
        hasGaps = true;
    }

    public void Update()
    {
        while (toStart.TryDequeue(out var component))
            if (component.IsLive && !component.IsStarted) component.Run(Component.Callbacks.Start);
        RunAll(Component.Callbacks.Update);
    }

    public void LateUpdate()
    {
        RunAll(Component.Callbacks.LateUpdate);
        if (hasGaps) components.RemoveAll(component => component == null);
        hasGaps = false;
    }

    public void Pause(bool isPaused) => RunAll(Component.Callbacks.OnApplicationPause, isPaused);

    private void RunAll(Component.Callbacks callback, bool argument = false)
    {
        int count = components.Count;
        for (int i = 0; i < count; i++)
            if (components[i] is { } component && (component.Overrides & callback) != 0) component.Run(callback, argument);
    }
}
