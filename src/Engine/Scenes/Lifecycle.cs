namespace Bistro.Engine;

/// <summary>Calls the live components of a game frame by frame, in the order in which they came to life.</summary>
internal sealed class Lifecycle
{
    private readonly List<Component?> components = [];
    private readonly Queue<Component> toStart = new();
    private readonly List<SceneObject> newcomers = [];
    private int layoutsRunning;
    private bool hasGaps, isResting;

    /// <summary>Brings an object into the game. It and its children first get their assets and layouts, then Awake is called.</summary>
    public void Bring(SceneObject sceneObject) => Bring(sceneObject, sceneObject.Enter);

    /// <summary>Brings a component into the game that was added to an object of the game.</summary>
    public void Bring(Component component) => Bring(component.Object, component.Enter);

    /// <summary>Brings a large scene into the game. It is laid out in steps, and then wakes as a whole if it still exists.</summary>
    public IEnumerable<Action> BringInSteps(SceneObject scene, GameHost game)
    {
        List<SceneObject> asleep = [scene];
        foreach (var step in scene.EnterInSteps(game))
        {
            if (scene.IsDestroyed) yield break;
            yield return () =>
            {
                LayOut(step);
                asleep.AddRange(newcomers);
                newcomers.Clear();
            };
        }
        if (scene.IsDestroyed) yield break;
        yield return () =>
        {
            Wake(asleep);
            // Its components start with the next frame.
            isResting = game.WorksInBackground;
        };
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
        StartNewcomers();
        RunAll(Component.Callbacks.Update);
    }

    public void LateUpdate()
    {
        StartNewcomers();
        RunAll(Component.Callbacks.LateUpdate);
        if (hasGaps) components.RemoveAll(component => component == null);
        hasGaps = isResting = false;
    }

    public void Pause(bool isPaused) => RunAll(Component.Callbacks.OnApplicationPause, isPaused);

    private void Bring(SceneObject place, Action enter)
    {
        newcomers.Add(place);
        LayOut(enter);
        if (layoutsRunning == 0) Wake(newcomers);
    }

    private void LayOut(Action enter)
    {
        layoutsRunning++;
        try { enter(); }
        finally { layoutsRunning--; }
    }

    /// <summary>Calls Awake and OnEnable on all new objects, wherever in the game a layout has added them.</summary>
    private static void Wake(List<SceneObject> asleep)
    {
        using var waking = new Walk<SceneObject>(asleep);
        asleep.Clear();
        for (int i = 0; i < waking.Count; i++) waking[i].Refresh();
    }

    private void StartNewcomers()
    {
        while (!isResting && toStart.TryDequeue(out var component))
            if (component.IsLive && !component.IsStarted) component.Run(Component.Callbacks.Start);
    }

    private void RunAll(Component.Callbacks callback, bool argument = false)
    {
        int count = components.Count;
        for (int i = 0; i < count; i++)
        {
            if (components[i] is not { } component || (component.Overrides & callback) == 0) continue;
            if (component.IsStarted || callback == Component.Callbacks.OnApplicationPause) component.Run(callback, argument);
        }
    }
}
