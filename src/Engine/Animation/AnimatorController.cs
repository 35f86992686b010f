using System.Collections;

namespace Bistro.Engine;

/// <summary>
/// What an object can do, and what leads from one thing to the next. It starts with the first state:
///
/// <code>
///     public static AnimatorController Chest => new()
///     {
///         new("Closed"),
///         new("Opening") { On = "Open", Next = "Opened" },
///         new("Opened") { Exits = { ["Close"] = "Closed" } },
///     };
/// </code>
/// </summary>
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

/// <summary>One thing that an object does: an animation of its skeleton, or a motion of the object itself.</summary>
public sealed class AnimatorState(string name)
{
    public string Name { get; } = name;

    /// <summary>The trigger that leads here from any state.</summary>
    public string? On { get; init; }

    /// <summary>Leads here from any other state while it holds: When = animator => animator.GetBool("IsJumping").</summary>
    public Func<Animator, bool>? When { get; init; }

    /// <summary>Triggers that lead from here to other states.</summary>
    public Dictionary<string, string> Exits { get; } = [];

    /// <summary>The state that follows when this one has played to its end.</summary>
    public string? Next { get; init; }

    /// <summary>The skeleton's animation; unless set, the one with the state's name.</summary>
    public string? Animation { get; init; }

    /// <summary>What an object without a skeleton does: Motion = target => target.PunchScale(0.2f, 0.4f).</summary>
    public Func<SceneObject, Tween>? Motion { get; init; }

    /// <summary>Seconds in which the skeleton changes over from what it did before.</summary>
    public float Mix { get; init; } = 0.15f;

    /// <summary>The float parameter that this state's speed is multiplied by.</summary>
    public string? SpeedParameter { get; init; }

    public AnimatorBehaviour? Behaviour { get; init; }
}

/// <summary>Code that goes along with a state of one animator.</summary>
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
