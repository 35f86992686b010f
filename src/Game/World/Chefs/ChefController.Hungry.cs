/*
 * Keeps a cycle of two countdowns going. ShowHungryPanel lets the bubble pop up and starts
 * hideCountdown; HideHungryPanel shrinks it and then starts showCountdown, which leads back to
 * CheckHungryPanel after 90 seconds. Game events enter the same check early, for example when the
 * chef is fed or replaced.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>Lets a chef without a boost ask for food: now and then he looks hungry, and a bubble appears beside him.</summary>
public sealed partial class ChefController
{
    private const float BubbleSeconds = 5, PauseSeconds = 90, PopSeconds = 0.2f;

    public FeatureUnlockController FeatureUnlockController = null!;

    private Routine? hideCountdown, showCountdown;

    /// <summary>
    /// A chef missing from the dictionary gives null, which does not match the pattern, so he
    /// counts as not hungry.
    /// </summary>
    private bool IsHungry => ChefSkinPlayer.Chefs.GetValueOrDefault(ChefSkinPlayer.CurrentChefId) is { IsBoostActive: false };

    [Hears("LoadingScreenHid")]
    [Hears("ResponseConfigChefs")]
    [Hears("ResponseSetChefId")]
    [Hears("ResponseChefFeed")]
    [Hears("ProgressionEndWildOutcome")]
    public void CheckHungryPanel()
    {
        // In the wild game the cycle ends here without a new countdown; the return to the slot
        // machine calls this method again.
        if (!FeatureUnlockController.IsCollectibleSkinsEnabled() || CurrentGameState.Value == GameStateWild) return;
        showCountdown?.Stop();
        if (IsHungry) ShowHungryPanel();
        else if (PanelHungry.IsActive) HideHungryPanel();
    }

    public void ShowHungryPanel()
    {
        if (!IsHungry) return;
        ChefSkeletalAnimator.SetBool("IsHungry", true);
        PanelHungry.KillTweens();
        PanelHungry.Scale = Vector2.Zero;
        PanelHungry.IsActive = true;
        PanelHungry.ScaleTo(1, PopSeconds).Ease(Ease.OutBack);
        hideCountdown?.Stop();
        hideCountdown = Invoke(HideHungryPanel, BubbleSeconds);
    }

    public void HideHungryPanel()
    {
        ChefSkeletalAnimator.SetBool("IsHungry", false);
        hideCountdown?.Stop();
        PanelHungry.KillTweens();
        PanelHungry.ScaleTo(0, PopSeconds).Ease(Ease.InBack).OnComplete(() =>
        {
            PanelHungry.IsActive = false;
            showCountdown?.Stop();
            showCountdown = Invoke(CheckHungryPanel, PauseSeconds);
        });
    }
}
