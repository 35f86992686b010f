/*
 * Drives one rocket's skeleton, animator and sounds. SabotageController calls IdleAnimation to
 * light it, Anim00 to launch it, then one of the two Anim25 methods to bring it down, and
 * DisableGameObject to hide it. All but the last go through Play, which first silences the fuse,
 * then shows and places the rocket and triggers its state.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;

namespace Bistro.Game.Raids;

/// <summary>One rocket of an attack: it waits with a burning fuse, takes off, and comes down on an item or a shield.</summary>
public sealed class SabotageFireworkController : Component
{
    private const float ImpactSoundDelay = 0.6f;

    private static readonly string[] UltraSkins = ["Base", "Silver", "Gold", "Black"];

    /// <summary>
    /// Entry and TakeOff lead on by themselves, to Idle and Away. Hit and Blocked name no next
    /// state, so the controller hides the rocket after them.
    /// </summary>
    private static readonly AnimatorController States = new()
    {
        new("Away") { Mix = 0 },
        new("Entry") { On = "Entry", Next = "Idle", Mix = 0 },
        new("Idle"),
        new("TakeOff") { On = "StartSabotage", Next = "Away", Mix = 0 },
        new("Hit") { On = "SabotageSuccess", Mix = 0 },
        new("Blocked") { On = "SabotageFail", Mix = 0 },
    };

    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip AttackSFX = null!, FuseBurningSFX = null!, DamageSFX = null!, ShieldBreakSFX = null!;
    public FloatVariable FireworkPosY = null!;

    private readonly Animator animator = new() { Controller = States };
    private readonly Skeleton skeletalSabotageAnimation = new("Firework") { Name = "Firework", Size = new(190, 252), IsActive = false };
    private bool isFuseBurning;

    /// <summary>
    /// Calculated at each use, so a changed FireworkPosY counts from the next animation on.
    /// </summary>
    private Vector2 Pad => YUp.World(0, FireworkPosY.Value - 0.28f);

    /// <summary>
    /// Without an active booster the skin is "Base", and so it is for a type outside the list, such
    /// as 4.
    /// </summary>
    public static string SkinOf(BoosterConfig ultraAttack) =>
        UltraSkins.ElementAtOrDefault(ultraAttack.CurrentStatus ? ultraAttack.Type : 0) ?? "Base";

    public void SetSkin(BoosterConfig ultraAttack) => skeletalSabotageAnimation.Skin = SkinOf(ultraAttack);

    public void IdleAnimation()
    {
        Play("Entry", Pad);
        // Must follow Play, which would stop the sound again.
        AudioSourceHolder.PlaySFXContinuously(FuseBurningSFX);
        isFuseBurning = true;
    }

    public void Anim00()
    {
        Play("StartSabotage", Pad);
        AudioSourceHolder.PlaySFX(AttackSFX);
    }

    public void Anim25Success(Vector2 target)
    {
        Play("SabotageSuccess", target);
        AudioSourceHolder.PlaySFX(DamageSFX, ImpactSoundDelay);
    }

    public void Anim25Fail()
    {
        // A shield has no item to aim at, so the rocket comes down at the origin.
        Play("SabotageFail", Vector2.Zero);
        AudioSourceHolder.PlaySFX(ShieldBreakSFX, ImpactSoundDelay);
    }

    public void DisableGameObject()
    {
        StopSFXFuseBurning();
        skeletalSabotageAnimation.IsActive = false;
    }

    protected override void Layout()
    {
        skeletalSabotageAnimation.Components.Add(animator);
        Object.Children.Add(skeletalSabotageAnimation);
    }

    private void Play(string trigger, Vector2 place)
    {
        StopSFXFuseBurning();
        (skeletalSabotageAnimation.IsActive, skeletalSabotageAnimation.Position) = (true, place);
        animator.Rebind(trigger);
    }

    private void StopSFXFuseBurning()
    {
        // The flag keeps a rocket from stopping a fuse sound that it did not start, and makes
        // repeated calls harmless.
        if (isFuseBurning) AudioSourceHolder.StopSFXContinuous(FuseBurningSFX);
        isFuseBurning = false;
    }
}
