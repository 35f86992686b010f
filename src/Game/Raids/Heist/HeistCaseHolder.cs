/*
 * Plays the life of a single case: idle, opened by the player or the monkey, shown as missed,
 * leaping after a perfect heist, and hidden. ShowCase prepares it for a heist, and the later
 * animations build on that state. Each animation begins with StandStill, which stops the running
 * motion and restores scale and opacity, and only then sets its own values. The outcome labels
 * live in a separate group with its own fade, which ClearElements resets.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.World;

namespace Bistro.Game.Raids;

/// <summary>One case of a heist. It moves gently while it is closed, and turns out full or empty when it is opened.</summary>
public sealed partial class HeistCaseHolder : Component
{
    /// <summary>How many seconds a case of the heist takes to fade away.</summary>
    public const float FadeSeconds = 0.125f;

    public LocalizationManager LocalizationManager = null!;
    public HapticController HapticController = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;

    public void SetClickableObject(bool isClickable) => ClickableObject.IsInteractable = isClickable;

    /// <summary>
    /// The reset comes before the state is chosen: an opened case goes straight to its empty idle,
    /// while a closed one starts to sway.
    /// </summary>
    public void ShowCase(bool isOpened)
    {
        Object.IsActive = true;
        StandStill();
        ClearElements();
        heistCaseAnimator.Rebind();
        SetMonkeySkin();
        // The random start delay lies between 0.35 and 0.65 seconds (0.7 to 1.3, halved), so the
        // closed cases do not sway in step.
        if (isOpened) heistCaseAnimator.SetTrigger("IdleEmpty");
        else Object.ScaleTo(new Vector2(1.033f, 0.966f), 0.35f).Loop(kind: LoopKind.Yoyo)
            .Delay(new Between(0.7f, 1.3f).Pick(Game.Random) * 0.5f);
    }

    public void PlayHeistAnimation(bool hasFound, long amount, bool isBoosted)
    {
        // Ends the idle sway and also hides the monkey, which is why the monkey is switched on
        // only further down.
        StandStill();
        var label = hasFound ? outcomeText : noLuckText;
        label.IsActive = true;
        label.Scale = Vector2.Zero;
        sparkleShineAnimation.IsActive = hasFound;
        label.Value = hasFound ? amount.ToPrice() : LocalizationManager.RaidNoLuck();
        // A boosted case opens at 0.85 seconds, after the monkey has appeared, and its label
        // follows 0.3 seconds later. A tapped case opens at once, with the label at 0.4.
        float labelAt = isBoosted ? 1.15f : 0.4f;
        // The haptic coincides with the label when coins are found, but comes at once when the
        // case is empty.
        var steps = NewSequence()
            .Call(isBoosted ? 0.85 : 0, () => Open(hasFound))
            .Call(hasFound ? labelAt : 0, HapticController.PlayHeavyHaptic)
            .Insert(labelAt, label.ScaleTo(1, 0.5f).Ease(Ease.OutQuart));
        // The monkey view exists only if SetMonkeySkin has created it; without it the case still
        // opens, on the boosted timing.
        if (!isBoosted || skeletonAnimatorMonkey == null) return;
        Object.BringToFront();
        (skeletonAnimatorMonkey.IsActive, skeletonAnimatorMonkey.Scale, skeletonAnimatorMonkey.Animation) = (true, Vector2.Zero, "Heist");
        steps.Insert(0.1, skeletonAnimatorMonkey.ScaleTo(1, 0.2f).Ease(Ease.OutBack));
    }

    /// <summary>Shows the coins that the player has missed in this case. The amount is pale, so that nobody takes it for won.</summary>
    public void ShowMissed(long amount)
    {
        // Has to come before the alpha is lowered, as it sets the alpha back to 1.
        StandStill();
        Object.Alpha = 0.7f;
        // The trigger is set directly instead of through Open, so no coins burst out for a missed
        // amount.
        heistCaseAnimator.SetTrigger("FullOpening");
        (noLuckText.IsActive, noLuckText.Scale, noLuckText.Value) = (true, Vector2.Zero, amount.ToPrice());
        noLuckText.ScaleTo(1, 0.3f).Ease(Ease.OutQuart);
    }

    /// <summary>Makes the case leap to the middle of the screen and shine, after a perfect heist.</summary>
    public void PlayHeistJumpAnimation()
    {
        StandStill();
        HideElements();
        Object.BringToFront();
        // The path is built from the position at the moment of the call, so the case must already
        // stand in its place.
        var way = new BezierPath(Object.Position, Object.Position + YUp.World(0, 1.5f), YUp.World(-0.3f, 0.5f), YUp.World(0, -0.5f));
        // The case squashes twice, flies from 0.35 to 0.9 seconds while it grows, and shines on
        // arrival. It then wobbles and settles at scale 2.25 by 1.45 seconds.
        NewSequence()
            .Insert(0, Object.ScaleTo(new Vector2(0.95f, 0.85f), 0.15f))
            .Insert(0.25, Object.ScaleTo(new Vector2(0.85f, 0.9f), 0.1f))
            .Insert(0.35, Object.MoveAlong(way, 0.55f))
            .Insert(0.35, Object.ScaleTo(new Vector2(2.125f, 2.25f), 0.55f).Ease(Ease.OutQuad))
            .Call(0.9, Shine)
            .Insert(0.9, Object.ScaleTo(new Vector2(2.5f, 2), 0.15f))
            .Insert(1.15, Object.ScaleTo(new Vector2(2.125f, 2.375f), 0.15f))
            .Insert(1.3, Object.ScaleTo(2.25f, 0.15f));
    }

    /// <summary>Fades the case out where it is, while the popup with the win appears in front of it.</summary>
    public void HideCase() => Object.FadeTo(0, FadeSeconds).OnComplete(() =>
    {
        // Restores full opacity and normal scale for the next use. The case is deactivated in the
        // same step, so it does not flash up.
        StandStill();
        Object.IsActive = false;
    });

    /// <summary>
    /// The group stays transparent afterwards, until ClearElements sets its alpha back to 1.
    /// </summary>
    public void HideElements() => elements.FadeTo(0, FadeSeconds);

    public void ResetCasePositionAndScale()
    {
        StandStill();
        ClearElements();
        Object.Position = Vector2.Zero;
    }

    private void ClearElements()
    {
        // A fade that still runs would pull the alpha down again after the reset, so it is stopped
        // first.
        elements.KillTweens();
        elements.Alpha = 1;
        outcomeText.IsActive = noLuckText.IsActive = sparkleShineAnimation.IsActive = false;
    }

    private void SetMonkeySkin()
    {
        if (!ChefSkinPlayer.IsCurrentChefMonkeyAndBoostActive) return;
        // Created once and then reused; later heists only change its chef and skin.
        if (skeletonAnimatorMonkey == null) Object.Children.Add(skeletonAnimatorMonkey = NewMonkey());
        skeletonAnimatorMonkey.Show(ChefSkinPlayer.CurrentChefId, ChefSkinPlayer.CurrentSkinId);
    }

    private void Open(bool hasFound)
    {
        heistCaseAnimator.SetTrigger(hasFound ? "FullOpening" : "EmptyOpening");
        // The burst waits a quarter of a second, so that the case has begun to open.
        if (hasFound) Invoke(heistCaseCoinSparkle.Restart, 0.25f);
    }

    private void Shine()
    {
        (heistCaseHalo.IsActive, heistCaseHalo.Scale) = (true, Vector2.Zero);
        heistCaseHalo.ScaleTo(1, 0.15f);
        heistCaseCoinSparkle.Restart();
    }

    /// <summary>
    /// The common starting point of the animations. It leaves the position and the outcome labels
    /// alone; those are reset elsewhere.
    /// </summary>
    private void StandStill()
    {
        Object.KillTweens();
        Object.Scale = Vector2.One;
        Object.Alpha = 1;
        heistCaseHalo.IsActive = false;
        skeletonAnimatorMonkey?.IsActive = false;
    }
}
