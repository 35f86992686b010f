using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.MiniGames;

/// <summary>A chest in the treasure game. The trigger "Reset" shows it open and empty.</summary>
public sealed class TreasureTombShellObject() : PhaseShellObject("TombChest", ShellSkinNames, States)
{
    private static readonly string[] ShellSkinNames = ["Blue", "Red", "Teal"];

    private static readonly AnimatorController States = new()
    {
        State("Reset"), State("Entry"), State("Full"), State("Empty"), State("Piggy"), State("PiggyEmpty", animation: "Empty"),
        State("Snake", animation: "Piggy"),
    };

    public void SetSkinPiggy() => SkeletonAnimator.Skin = "HeadTurn";
    public void SetSkinSnake() => SkeletonAnimator.Skin = "Snake";

    public void PlayShellEntryAnimation()
    {
        // Played directly, or the open chest would be seen for a frame.
        SkeletonAnimator.Play("Entry", mix: 0);
        Animator.SetTrigger("Entry");
        Scale = new Vector2(TargetSize);
    }

    public void PlayShellFullAnimation() => Animator.SetTrigger("Full");
    public void PlayShellEmptyAnimation() => Animator.SetTrigger("Empty");
    public void PlayShellPiggyAnimation() => Animator.SetTrigger("Piggy");
    public void PlayShellResetAnimation() => Animator.SetTrigger("Reset");
    public void PlayShellPiggyEmptyAnimation() => Animator.SetTrigger("PiggyEmpty");
    public void PlayShellSnakeAnimation() => Animator.SetTrigger("Snake");
}
