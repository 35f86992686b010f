namespace Bistro.Engine;

/// <summary>Sets a random trigger now and then while its state lasts, so that a waiting figure doesn't look frozen.</summary>
public sealed class AnimationStateDelayController(params string[] triggers) : AnimatorBehaviour
{
    /// <summary>Whether a trigger is set each time the state begins, and at no other time.</summary>
    public bool IsLooping { get; init; }

    public Between Pause { get; init; } = new(5, 15);

    /// <summary>Seconds until the animation's next trigger. They pass only while the state lasts.</summary>
    public float Timer { get; set; }

    public void PlayAnimation(Animator animator) => animator.SetTrigger(triggers[animator.Game.Random.Next(triggers.Length)]);

    protected internal override void OnStateEnter(Animator animator)
    {
        if (IsLooping) PlayAnimation(animator);
    }

    protected internal override void OnStateUpdate(Animator animator)
    {
        if (IsLooping || (Timer -= animator.Game.Time.Delta) > 0) return;
        PlayAnimation(animator);
        Timer = Pause.Pick(animator.Game.Random);
    }
}
