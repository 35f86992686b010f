namespace Bistro.Engine;

/// <summary>
/// Leads an object through the states of its controller. The game sets triggers and parameters, the controller says what they mean.
/// Switching the object off and on starts from the beginning.
/// </summary>
public sealed class Animator : Component
{
    private readonly Dictionary<string, float> parameters = [];
    private readonly HashSet<string> triggers = [];
    private AnimatorController? controller;
    private AnimatorState? state;
    private Tween? motion;

    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            controller = value;
            if (IsLive) Rebind();
        }
    }

    public float Speed { get; set; } = 1;

    /// <summary>Sets a trigger, which waits until a state reacts to it. That is also possible while the object is switched off.</summary>
    public void SetTrigger(string name) => triggers.Add(name);

    /// <summary>Takes back a trigger that no state has reacted to yet.</summary>
    public void ResetTrigger(string name) => triggers.Remove(name);

    public void SetBool(string name, bool value) => parameters[name] = value ? 1 : 0;
    public void SetInt(string name, int value) => parameters[name] = value;
    public void SetFloat(string name, float value) => parameters[name] = value;

    public bool GetBool(string name) => parameters.GetValueOrDefault(name) != 0;
    public int GetInt(string name) => (int)parameters.GetValueOrDefault(name);

    public bool IsInState(string name) => state?.Name == name;

    /// <summary>Starts the animation again from the first state, at once, and forgets all triggers.</summary>
    public void Rebind()
    {
        triggers.Clear();
        motion?.Restart();
        Restart();
    }

    /// <summary>Starts the animation from the beginning and follows the trigger at once, so that no frame shows the first state.</summary>
    public void Rebind(string trigger)
    {
        Rebind();
        SetTrigger(trigger);
        if (IsLive) Update();
    }

    protected override void OnEnable() => Restart();

    protected override void OnDisable()
    {
        triggers.Clear();
        LeaveState();
    }

    protected override void Update()
    {
        if (state == null) return;
        if (FindNext(state) is { } next) EnterState(next, next.Mix);
        ApplySpeed();
        state.Behaviour?.OnStateUpdate(this);
    }

    private void Restart()
    {
        LeaveState();
        if (controller != null) EnterState(controller.Start, mix: 0);
    }

    private AnimatorState? FindNext(AnimatorState current)
    {
        foreach (var other in controller!)
        {
            if (other.On != null && triggers.Remove(other.On)) return other;
            if (other != current && other.When?.Invoke(this) == true) return other;
        }
        foreach (var (trigger, next) in current.Exits)
            if (triggers.Remove(trigger)) return controller[next];
        return current.Next != null && HasEnded ? controller[current.Next] : null;
    }

    private bool HasEnded => motion?.IsEnded ?? (Object as Skeleton)?.IsAtEnd ?? true;

    private void EnterState(AnimatorState next, float mix)
    {
        LeaveState();
        state = next;
        if (next.Motion != null) motion = next.Motion(Object);
        else if (Object is Skeleton skeleton) skeleton.Play(next.Animation ?? next.Name, mix);
        ApplySpeed();
        next.Behaviour?.OnStateEnter(this);
    }

    private void LeaveState()
    {
        var left = state;
        state = null;
        motion?.Kill();
        motion = null;
        left?.Behaviour?.OnStateExit(this);
    }

    private void ApplySpeed()
    {
        float speed = state?.SpeedParameter is { } parameter ? Speed * parameters.GetValueOrDefault(parameter, 1) : Speed;
        if (motion != null) motion.TimeScale = speed;
        else if (Object is Skeleton skeleton) skeleton.Speed = speed;
    }
}
