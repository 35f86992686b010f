/*
 * Draws one shell as an animated body with a hole, a pearl and sparkles around it.
 * PearlGameController triggers the entry, glow, tap and trident animations, while ShowRewards and
 * HideRewards switch the contents. A shell opened earlier skips all this through ShowAsOpened and
 * goes straight to its hole.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>A shell of the pearl game. A trident opens it, and it leaves a hole in the sand.</summary>
public sealed class PearlGameShellObject : PhaseShellObject
{
    private static readonly string[] ShellSkinNames = ["Pink", "Purple", "Orange", "Teal"], HoleSprites = ["hole1", "hole2", "hole3"];

    /// <summary>
    /// The state names are also the triggers used below. Entry, Glow and Boing fall back to the
    /// idle Reset, while Trident ends in Hole, which has no next state, so an opened shell stays
    /// open.
    /// </summary>
    private static readonly AnimatorController States = new()
    {
        State("Hole"), State("Entry", next: "Reset"), State("Glow", next: "Reset"), State("Reset", animation: "Idle"),
        State("Boing", next: "Reset"), State("Trident", next: "Hole"),
    };

    private readonly Picture holeImage = new() { Source = "pearl/SandHole", Position = new(0, 30), Size = new(170, 85) };
    private readonly Picture pearlObject = new() { Source = "pearl/Pearl", Position = new(0, -14), Size = new(130) };
    private readonly Particles sparkles = Bursts.Sparkles();

    public PearlGameShellObject() : base("Clam", ShellSkinNames, States)
    {
        Children.Add(holeImage, pearlObject, sparkles);
        // Moved to the front of the list, so that the hole lies behind the body that the base
        // class has added.
        Children.Move(holeImage, 0);
    }

    public override void InitializeShell(int index, Vector2 position, float size, float animationSpeed)
    {
        base.InitializeShell(index, position, size, animationSpeed);
        // A shell starts closed; ShowAsOpened or ShowRewards brings the hole back.
        DisableHole();
    }

    public override void ShowAsOpened()
    {
        base.ShowAsOpened();
        // The hole follows from the index, as in ShowRewards, so a shell has the same one after
        // the scene is rebuilt: shell 4 gives 4 % 3 = 1, which is "pit hole2".
        SetHoleIndex(ShellIndex % HoleSprites.Length);
        PlayShellHoleAnimation();
    }

    public override void HideRewards()
    {
        base.HideRewards();
        pearlObject.IsActive = false;
    }

    public override void ShowRewards()
    {
        base.ShowRewards();
        SetHoleIndex(ShellIndex % HoleSprites.Length);
        // Only a won phase shows the pearl, but every outcome other than Empty gets sparkles.
        if (RewardType == ShellOutcome.PhaseWon) PopIn(pearlObject, 1);
        if (RewardType != ShellOutcome.Empty) sparkles.Restart();
    }

    public void SetHoleIndex(int index) => (holeImage.ShownLayers, holeImage.IsActive) = ($"pit {HoleSprites[index]}", true);
    public void DisableHole() => holeImage.IsActive = false;

    public void PlayShellEntryAnimation() => Animator.SetTrigger("Entry");
    public void PlayShellGlowAnimation() => Animator.SetTrigger("Glow");
    public void PlayShellHoleAnimation() => Animator.SetTrigger("Hole");
    public void PlayShellBoingAnimation() => Animator.SetTrigger("Boing");

    /// <summary>Opens the shell with the trident. If the animation of the player's tap ("Boing") hasn't begun yet, it's left out.</summary>
    public void PlayShellTridentAnimation()
    {
        Animator.ResetTrigger("Boing");
        Animator.SetTrigger("Trident");
    }
}
