using System.Collections;

namespace Bistro.Engine;

/// <summary>
/// The states of an object, and what leads from one to the next. The object starts with the first state:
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

/// <summary>One state of an animated object: an animation of its skeleton, or a motion of the object itself.</summary>
public sealed class AnimatorState(string name)
{
    public string Name { get; } = name;

    /// <summary>The trigger that leads to this state, whichever state comes before.</summary>
    public string? On { get; init; }

    /// <summary>The condition that leads to this state from any other, such as animator => animator.GetBool("IsJumping").</summary>
    public Func<Animator, bool>? When { get; init; }

    /// <summary>The triggers that lead from this state to others. The value is the name of the next state.</summary>
    public Dictionary<string, string> Exits { get; } = [];

    /// <summary>The name of the state that follows when this one has played to its end.</summary>
    public string? Next { get; init; }

    /// <summary>The skeleton's animation in this state. If it is null, the animation has the state's name.</summary>
    public string? Animation { get; init; }

    /// <summary>The motion of an object without a skeleton, such as target => target.PunchScale(0.2f, 0.4f).</summary>
    public Func<SceneObject, Tween>? Motion { get; init; }

    /// <summary>How many seconds the skeleton takes to change smoothly from its former animation to this one.</summary>
    public float Mix { get; init; } = 0.15f;

    /// <summary>The name of the float parameter by which the speed of this state is multiplied.</summary>
    public string? SpeedParameter { get; init; }

    public AnimatorBehaviour? Behaviour { get; init; }
}

/// <summary>Code that runs while an animator is in one of its states.</summary>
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
