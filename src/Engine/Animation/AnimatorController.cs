using System.Collections;

namespace Bistro.Engine;

/// What an object can do, and what leads from one thing to the next. It starts with the first state:
///
///     public static AnimatorController Chest => new()
///     {
///         new("Closed"),
///         new("Opening") { On = "Open", Next = "Opened" },
///         new("Opened") { Exits = { ["Close"] = "Closed" } },
///     };
public sealed class AnimatorController : IEnumerable<AnimatorState>
{
    private readonly List<AnimatorState> states = [];

    public AnimatorState Start => states[0];

    public AnimatorState this[string name]
    {
        get
        {
            foreach (var state in states)
                if (state.Name == name) return state;
            throw new ArgumentException($"There is no state {name}");
        }
    }

    public void Add(AnimatorState state) => states.Add(state);

    public List<AnimatorState>.Enumerator GetEnumerator() => states.GetEnumerator();
    IEnumerator<AnimatorState> IEnumerable<AnimatorState>.GetEnumerator() => states.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => states.GetEnumerator();
}

/// One thing that an object does: an animation of its skeleton, or a motion of the object itself.
public sealed class AnimatorState(string name)
{
    public string Name { get; } = name;

    /// The trigger that leads here from any state.
    public string? On { get; init; }

    /// Leads here from any other state while it holds: When = animator => animator.GetBool("IsJumping").
    public Func<Animator, bool>? When { get; init; }

    /// Triggers that lead from here to other states.
    public Dictionary<string, string> Exits { get; } = [];

    /// The state that follows when this one has played to its end.
    public string? Next { get; init; }

    /// The skeleton's animation; unless set, the one with the state's name.
    public string? Animation { get; init; }

    /// What an object without a skeleton does: Motion = target => target.PunchScale(0.2f, 0.4f).
    public Func<SceneObject, Tween>? Motion { get; init; }

    /// Seconds in which the skeleton changes over from what it did before.
    public float Mix { get; init; } = 0.15f;

    /// The float parameter that this state's speed is multiplied by.
    public string? SpeedParameter { get; init; }

    public AnimatorBehaviour? Behaviour { get; init; }
}

/// Code that goes along with a state of one animator.
public abstract class AnimatorBehaviour
{
    protected internal virtual void OnStateEnter(Animator animator)
    {
    }

    protected internal virtual void OnStateUpdate(Animator animator)
    {
    }

    protected internal virtual void OnStateExit(Animator animator)
    {
    }
}
