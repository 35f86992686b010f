using System.Reflection;

namespace Bistro.Engine;

/// <summary>
/// A behaviour that is attached to a scene object and lives with it. The order of calls: asset fields are filled, Layout builds the
/// picture, then Awake, OnEnable, Start, Update in every frame, OnDisable, OnDestroy.
/// </summary>
public abstract class Component
{
    private SceneObject? sceneObject;
    private GameEventListener[] listeners = [];
    private bool isEnabled = true;

    /// <summary>
    /// The object that this component is attached to. A component that was added to no object gets one of its own, so that a layout can
    /// say: new SpinButton { Object = { Position = new(0, 400) } }.
    /// </summary>
    public SceneObject Object
    {
        get
        {
            if (sceneObject == null) new SceneObject { Name = GetType().Name }.Components.Add(this);
            return sceneObject!;
        }
        internal set => sceneObject = sceneObject == null ? value : throw new InvalidOperationException($"{this} has an object already");
    }

    public GameHost Game => Object.Game;
    public bool IsDestroyed => Object.IsDestroyed;

    /// <summary>Whether the component takes part in the game: it is enabled, on an active object in a loaded scene.</summary>
    public bool IsLive { get; private set; }

    public bool Enabled
    {
        get => isEnabled;
        set
        {
            isEnabled = value;
            Refresh();
        }
    }

    internal bool IsAwake { get; private set; }
    internal bool IsStarted { get; private set; }
    internal Callbacks Overrides { get; private set; }

    public static implicit operator SceneObject(Component component) => component.Object;

    /// <summary>Builds what the component shows, below Object. A large class does this in a file of its own, named .Layout.cs.</summary>
    protected virtual void Layout()
    {
    }

    protected virtual void Awake()
    {
    }

    protected virtual void OnEnable()
    {
    }

    protected virtual void Start()
    {
    }

    protected virtual void Update()
    {
    }

    protected virtual void LateUpdate()
    {
    }

    protected virtual void OnDisable()
    {
    }

    protected virtual void OnDestroy()
    {
    }

    /// <summary>Called when the game goes to the background (true) or comes back (false).</summary>
    protected virtual void OnApplicationPause(bool isPaused)
    {
    }

    /// <summary>Runs the steps over time. They stop when the object is switched off or destroyed.</summary>
    public Routine StartRoutine(IEnumerator<Wait> steps) => Game.Routines.Start(this, steps);

    public void StopRoutines() => Game.Routines.StopAll(this);

    /// <summary>Runs the action after this many seconds of game time. The object may be switched off by then, but not destroyed.</summary>
    public Routine Invoke(Action action, float seconds) => Game.Routines.Delay(this, action, seconds);

    /// <summary>
    /// Calls the response whenever the event is raised, as [Hears] does; with always, even while the component is switched off. Must be
    /// called only once, in Layout or Awake.
    /// </summary>
    protected void Hear(GameEvent gameEvent, Action response, bool always = false)
    {
        var listener = new GameEventListener(gameEvent, response) { HearsAlways = always };
        listeners = [.. listeners, listener];
        if (always || IsLive) listener.Enable();
    }

    /// <summary>Creates a sequence of motions. It stops when the object of this component is destroyed.</summary>
    public Sequence NewSequence() => Object.NewSequence();

    /// <summary>Finds out ahead which methods a class overrides, as this would delay the frame of its first component.</summary>
    internal static void ReadClass(Type type) => ComponentType.Of(type);

    internal void Enter() => Run(Callbacks.Layout);

    /// <summary>Updates IsLive after the object has changed, and calls Awake, OnEnable or OnDisable where they are due.</summary>
    internal void Refresh()
    {
        if (sceneObject is { IsLive: true } && !IsAwake)
        {
            IsAwake = true;
            Run(Callbacks.Awake);
        }
        bool shouldLive = sceneObject is { IsLive: true } && isEnabled;
        if (shouldLive == IsLive || IsDestroyed) return;
        IsLive = shouldLive;
        if (IsLive) TurnOn();
        else TurnOff();
    }

    internal void Leave()
    {
        if (IsLive)
        {
            IsLive = false;
            TurnOff();
        }
        foreach (var listener in listeners) listener.Disable();
        if (IsAwake) Run(Callbacks.OnDestroy);
        Game.Routines.Forget(this);
    }

    internal void Run(Callbacks callback, bool argument = false)
    {
        try
        {
            switch (callback)
            {
                case Callbacks.Layout: Connect(); Layout(); break;
                case Callbacks.Awake: Awake(); break;
                case Callbacks.OnEnable: OnEnable(); break;
                case Callbacks.Start: IsStarted = true; Start(); break;
                case Callbacks.Update: Update(); break;
                case Callbacks.LateUpdate: LateUpdate(); break;
                case Callbacks.OnDisable: OnDisable(); break;
                case Callbacks.OnDestroy: OnDestroy(); break;
                case Callbacks.OnApplicationPause: OnApplicationPause(argument); break;
            }
        }
        catch (Exception exception)
        {
            Game.Report(exception);
        }
    }

    /// <summary>Fills the asset fields of the component, and connects its methods to the events that they hear.</summary>
    private void Connect()
    {
        Overrides = ComponentType.Of(GetType()).Overrides;
        Game.Assets.Fill(this);
        listeners = [.. listeners, .. HeardEvents.Of(this, Game.Assets)];
        foreach (var listener in listeners)
            if (listener.HearsAlways) listener.Enable();
    }

    private void TurnOn()
    {
        foreach (var listener in listeners) listener.Enable();
        Game.Lifecycle.Add(this);
        Run(Callbacks.OnEnable);
    }

    private void TurnOff()
    {
        foreach (var listener in listeners)
            if (!listener.HearsAlways) listener.Disable();
        Game.Lifecycle.Remove(this);
        Run(Callbacks.OnDisable);
    }

    public override string ToString() => $"{GetType().Name} on {sceneObject?.Name}";

    [Flags]
    internal enum Callbacks
    {
        None = 0, Layout = 1, Awake = 2, OnEnable = 4, Start = 8, Update = 16, LateUpdate = 32, OnDisable = 64, OnDestroy = 128,
        OnApplicationPause = 256,
    }

    /// <summary>Knows which callbacks a component class overrides. Each class is examined only once.</summary>
    private sealed class ComponentType
    {
        private static readonly Dictionary<Type, ComponentType> Types = [];
        private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

        private ComponentType(Type type)
        {
            foreach (var callback in Enum.GetValues<Callbacks>())
                if (callback != Callbacks.None && type.GetMethod(callback.ToString(), Members)!.DeclaringType != typeof(Component))
                    Overrides |= callback;
        }

        public Callbacks Overrides { get; }

        public static ComponentType Of(Type type)
        {
            lock (Types)
            {
                return Types.TryGetValue(type, out var known) ? known : Types[type] = new ComponentType(type);
            }
        }
    }
}
