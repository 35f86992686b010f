using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>
/// Feeds and trains chefs: the tap, the server's reply, the food that flies to the chef, and his reaction. The page is locked meanwhile.
/// </summary>
public sealed partial class PanelHandlerChefSkinSelect
{
    private const float EatingSeconds = 2.21f;

    public IntVariable PlayerChefFood = null!, PlayerChefExp = null!, PlayerStar = null!;
    public BoolVariable IsRewardedAdReady = null!;
    public EnumVariableHolderAdUnitPlacement EnumVariableHolderAdUnitPlacement = null!;

    /// <summary>Where food flies: from ChefFoodTarget, the button that the player has tapped, to ChefFoodPopupTarget, the chef.</summary>
    public GameObjectLocator ChefFoodTarget = null!, ChefFoodPopupTarget = null!;
    public GameObjectLocator ChefExpTarget = null!;
    public GameEvent RequestChefFeedFree = null!, RequestChefFeedFood = null!, RequestChefUseExp = null!, ShowRewardedAd = null!;
    public GameEvent OutOfChefFood = null!, OutOfChefExp = null!, PlayChefScreenExpParticleAnimation = null!;
    public GameEvent PlayChefScreenFreeFoodParticleAnimation = null!, PlayChefScreenWalletFoodParticleAnimation = null!;

    private int starsGained;
    private bool isFoodAnimationPlaying, isExpAnimationPlaying, isFreeFoodParticleAnimation;

    private bool IsBusy => isFoodAnimationPlaying || isExpAnimationPlaying;
    private bool CanFeed => IsButtonsInteractable && FocusedChef.IsChefAvailable;

    public void OnButtonClickedChefFeedFree()
    {
        if (!CanFeed) return;
        if (ChefSkinPlayer.IsFreeFoodAvailable) Feed("free", buttonChefBoostFree, RequestChefFeedFree);
        else if (ChefSkinPlayer.IsAdAvailable && IsRewardedAdReady.Value)
        {
            EnumVariableHolderAdUnitPlacement.SetCurrentDailyChefFood();
            Feed("ad", buttonChefBoostFree, ShowRewardedAd);
        }
    }

    public void OnButtonClickedChefFeedFood()
    {
        if (!CanFeed) return;
        if (PlayerChefFood.Value <= 0)
        {
            OutOfChefFood.Raise();
            return;
        }
        buttonChefBoost.CountTo(--PlayerChefFood.Value);
        Feed("food", buttonChefBoost, RequestChefFeedFood);
    }

    public void OnButtonClickedChefUseExp()
    {
        if (!CanFeed || FocusedChef.IsMaxLevel) return;
        if (PlayerChefExp.Value <= 0)
        {
            OutOfChefExp.Raise();
            return;
        }
        isExpAnimationPlaying = true;
        starsGained = -PlayerStar.Value;
        Ask(RequestChefUseExp);
        ChefAnalytics.ChefLevelUp(activeChef);
    }

    [Hears("RejectedRewardAd"), Hears("RewardedAdInterrupted")]
    public void RewardedAdFailed()
    {
        if (!EnumVariableHolderAdUnitPlacement.IsCurrentDailyChefFood) return;
        TogglePanelInteractions(true);
        Finish();
    }

    [Hears("ResponseChefFeed")]
    public void ResponseChefFeed()
    {
        if (!isFoodAnimationPlaying) return;
        UpdateFeedingButtons();
        UpdateBoostInfoTexts();
        ToggleSelectedPanelsWithConfig();
        if (!IsChefRequestAccepted.Value) Finish();
        else (isFreeFoodParticleAnimation ? PlayChefScreenFreeFoodParticleAnimation : PlayChefScreenWalletFoodParticleAnimation).Raise();
    }

    [Hears("AnimationEndChefScreenFoodParticle")]
    public void AnimationEndChefScreenFoodParticle()
    {
        if (!isFoodAnimationPlaying) return;
        SetChefHungryPanel();
        AnimatorCurrentChef.SetTrigger("Food");
        ChefSkinSelectAudioManager.PlayEatFoodSfx();
        Invoke(Finish, EatingSeconds);
    }

    [Hears("ResponseChefUseExp")]
    public void ResponseChefUseExp()
    {
        if (!isExpAnimationPlaying) return;
        starsGained += PlayerStar.Value;
        UpdateFeedingButtons();
        if (IsChefRequestAccepted.Value) PlayChefScreenExpParticleAnimation.Raise();
        else Finish();
    }

    [Hears("AnimationEndChefScreenExpParticle")]
    public void AnimationEndChefScreenExpParticle()
    {
        if (!isExpAnimationPlaying) return;
        UpdateBoostInfoTexts();
        levelBar.Grow(FocusedChef, starsGained, Cheer, Finish);

        void Cheer()
        {
            AnimatorCurrentChef.SetTrigger("Exp");
            ChefSkinSelectAudioManager.PlayLevelUpSfx();
        }
    }

    /// <summary>Shows how much food and experience the player has. He may also buy or win some while the page is open.</summary>
    [Hears("ResponseAdConfig"), Hears("RewardBatchEnded")]
    public void UpdateFeedingButtons()
    {
        if (!content.IsActive) return;
        buttonChefBoost.CountTo(PlayerChefFood.Value);
        buttonChefExperience.SetLook(FocusedChef.IsMaxLevel ? ButtonColor.Grey : ButtonColor.Green, RewardPictures.Of("chef_exp"));
        buttonChefExperience.CountTo(PlayerChefExp.Value);
        bool isFree = ChefSkinPlayer.IsFreeFoodAvailable, isForAd = !isFree && ChefSkinPlayer.IsAdAvailable;
        buttonChefBoostFree.SetLook(
            isFree ? ButtonColor.Green : isForAd ? ButtonColor.Blue : ButtonColor.Grey, isFree ? RewardPictures.Of("chef_food") : "AdClip");
        buttonChefBoostFree.Caption.Value =
            isFree ? LocalizationManager.PopupGeneralFree() : isForAd ? LocalizationManager.PopupGeneralWatch() : "";
        panelHandlerTimerFeedButton.IsActive = !isFree && !isForAd;
    }

    private void Feed(string type, FeedButton button, GameEvent request)
    {
        (isFoodAnimationPlaying, isFreeFoodParticleAnimation) = (true, button == buttonChefBoostFree);
        ChefFoodTarget.ObjectHeld = button.Picture;
        Ask(request);
        ChefAnalytics.ChefFed(type, activeChef);
    }

    /// <summary>Locks the chefs' page, and then raises the event that sends the request.</summary>
    private void Ask(GameEvent request)
    {
        SelectedChefId.Value = activeChef;
        LockStateController.Lock(this, LockTypes.Animation);
        SetFeedingButtons(areEnabled: false);
        request.Raise();
    }

    private void Finish()
    {
        isFoodAnimationPlaying = isExpAnimationPlaying = false;
        ChefFoodTarget.ObjectHeld = buttonChefBoost.Picture;
        LockStateController.Unlock(this);
        SetFeedingButtons(areEnabled: true);
    }

    /// <summary>The buttons are grey as long as they ignore taps.</summary>
    private void SetFeedingButtons(bool areEnabled) =>
        buttonChefBoostFree.IsInteractable = buttonChefBoost.IsInteractable = buttonChefExperience.IsInteractable = areEnabled;
}
