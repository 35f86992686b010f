using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>Passes on what the rest of the game reports: finished steps, watched ads, purchases, and ends of mini-games.</summary>
public sealed partial class PendingRewardsController
{
    private static readonly Trigger[] PendingAdRewards =
    [
        Trigger.RewardedAdVideoPack, Trigger.RewardedAdDailySpin, Trigger.RewardedAdEnergyGrind, Trigger.RewardedAdVideoMania,
        Trigger.RewardedAdHeistRecover, Trigger.WatchAdTrailGrindReward, Trigger.WatchAdCoinShop1,
    ];

    public TransitionStateMachine TransitionStateMachine = null!;

    private bool isLadderPurchaseConfirmed, isStorePurchaseConfirmed;

    [Hears("ResponseCollectPendingRewards")]
    public void ReceivedResponseCollectPendingRewards() => PendingRewardsStateMachine.Received(RewardSteps.Collect);

    [Hears("AnimationEndPendingRewardParticles")]
    public void ReceivedAnimationEndPendingRewardParticles() => PendingRewardsStateMachine.Received(RewardSteps.RewardParticles);

    [Hears("AnimationEndStarParticles")]
    public void ReceivedAnimationEndStarParticles() => PendingRewardsStateMachine.Received(RewardSteps.StarParticles);

    [Hears("ChestOpeningPhaseEnded")]
    public void ReceivedChestOpeningPhaseEnded() => PendingRewardsStateMachine.Received(RewardSteps.Chest);

    [Hears("CardOpeningPhaseEnded")]
    public void ReceivedCardOpeningPhaseEnded() => PendingRewardsStateMachine.Received(RewardSteps.CardOpening);

    [Hears("PopupAnimationPhaseEnded")]
    public void ReceivedPopupAnimationPhaseEnded() => PendingRewardsStateMachine.Received(RewardSteps.CardPopup | RewardSteps.JokerPopup);

    /// <summary>
    /// Goes on when the player has closed the popup with a new outfit. If the outfit has earned a reward of the wardrobe, that is shown
    /// next, unless a queue of rewards is running, which shows it at its end.
    /// </summary>
    [Hears("ChefSkinWonPanelClosed")]
    public void ReceivedChefSkinWonPanelClosed()
    {
        if (PlayerPendingRewards.Has(Trigger.WardrobeReward) && !IsQueueLeadingToWardrobe.Value) Show(Trigger.WardrobeReward);
        PendingRewardsStateMachine.Received(RewardSteps.ChefSkin);
    }

    [Hears("ResponseRestaurantConfig")]
    public void ReceivedResponseRestaurantConfig() => PendingRewardsStateMachine.ReceivedResponseRestaurantConfig();

    [Hears("ResponseConfigBoosters")]
    public void ObserveResponseConfigBoosters() => PendingRewardsStateMachine.ReceivedResponseBoosterConfig();

    [Hears("AnimationEndCoinCraze")]
    public void ReceivedAnimationEndCoinCraze() => PendingRewardsStateMachine.Received(RewardSteps.CoinCrazeAnimation);

    [Hears("OnClosedMerchantPopup")]
    public void ReceivedOnClosedMerchantPopup() => PendingRewardsStateMachine.ReceivedOnClosedMerchantPopup();

    /// <summary>Goes on with the next reward, because the player closed the start card of a mini-game instead of playing.</summary>
    [Hears("MinigameQueueCancellation")]
    public void ReceivedMiniGameCancelled() => PendingRewardsStateMachine.Received(RewardSteps.ShellGame | RewardSteps.EagleGame);

    [Hears("RequestPendingRewardsForShellGame")]
    public void CheckAndInsertPendingRewardsShellGame() => Show(Trigger.ShellGameReward);

    [Hears("RequestPendingRewardsForEagleGame")]
    public void CheckAndInsertPendingRewardsEagleGame() => Show(Trigger.EagleGameReward);

    [Hears("RequestPendingRewardsForMerchant")]
    public void CheckAndInsertPendingRewardsMerchant() => Show(Trigger.Merchant);

    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        if (TransitionStateMachine.IsTransitionEagleGame) PendingRewardsStateMachine.ReceivedEagleGameEnd();
        else if (TransitionStateMachine.IsTransitionShellGame) PendingRewardsStateMachine.ReceivedShellGameEnd();
        else if (TransitionStateMachine.IsTransitionFriendsWheel) CheckPendingRewardsFriendsWheelMultiplier();
        else if (TransitionStateMachine.IsTransitionTreasureTomb) CheckPendingRewardsTreasureTombRewards();
        else if (TransitionStateMachine.IsTransitionPearlGame) CheckPendingRewardsPearlGameRewards();
        else if (TransitionStateMachine.IsTransitionTrail) Show(Trigger.TrailItemToEnergy);
    }

    [Hears("ResponseCollectPendingRewardedAds")]
    public void ReceivedCollectPendingRewardedAdsResponse()
    {
        int first = Array.FindIndex(PendingAdRewards, PlayerPendingRewards.Has);
        if (first >= 0) Show(PendingAdRewards[first]);
    }

    [Hears("IAPLadderPurchaseConfirmation")]
    public void ReceivedIAPLadderPurchaseConfirmation() => isLadderPurchaseConfirmed = true;

    [Hears("IAPPurchaseConfirmation")]
    public void ObserveIAPPurchaseConfirmation() => isStorePurchaseConfirmed = true;

    /// <summary>Shows what was bought, when the player has closed the popup that says whether the purchase went through.</summary>
    [Hears("OnClosedPurchaseResultInfo")]
    public void ObserveOnClosedPurchaseResultInfo()
    {
        CheckPendingRewardsLadderStepIAPAfterPopupDisplayed();
        CheckPendingRewardsIAPAfterPopupDisplayed();
    }

    public void CheckPendingRewardsLadderStepIAPAfterPopupDisplayed()
    {
        if (!isLadderPurchaseConfirmed) return;
        isLadderPurchaseConfirmed = false;
        CheckPendingRewardsLadderStep();
    }

    public void CheckPendingRewardsIAPAfterPopupDisplayed()
    {
        if (!isStorePurchaseConfirmed) return;
        isStorePurchaseConfirmed = false;
        CheckPendingRewardsIAP();
    }
}
