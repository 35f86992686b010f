using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The party game. One button claims a prize for free, for a video or for money.</summary>
public sealed partial class PanelHandlerRouletteGame
{
    private const int BarbecuePartyLoopCount = 2;
    private const float CheerSeconds = 1.5f, TossSeconds = 1.9f, LoopSeconds = 7.667f;

    public PartyGameConfig PartyGameConfig = null!;
    public GameEvent AnimationEndPartyGame = null!;
    public AudioClip SpatulaSFX = null!;

    private bool isPendingCollectionLockActive, isWaitingPurchaseResult;
    private Routine? routine;
    private double loopStart;

    private float SecondsIntoLoop => (float)((Game.Time.Now - loopStart) % LoopSeconds);

    /// <summary>How the player claims the next prize, as a value of ClaimTypes. A claim that he has already bought is free.</summary>
    private int ClaimType => PartyGameConfig is { ClaimType: ClaimTypes.Purchase, CanClaim: true }
        ? ClaimTypes.Free
        : PartyGameConfig.ClaimType;

    [Hears("ResponsePartyGameClaim")]
    public void ResponsePartyGameClaim()
    {
        if (!IsOpen || isArcade || !IsClaimGranted(RequestConfigPartyGame)) return;
        NoteWhatWasWon();
        isBusy = true;
        ToggleButtons(false);
        claimButton.IsActive = false;
        nextClaimText.IsActive = false;
        var animation = NewSequence();
        double stop = AddRunningLight(animation, start: 0, BarbecuePartyLoopCount, speed: 1);
        animation.Call(stop, () => cook.Play("Cheer")).Call(stop + CheerSeconds, () => cook.Play("Loop", from: SecondsIntoLoop));
        animation.Call(stop + 1, PlaySparkle).Call(stop + 1.5, AnimationEndPartyGame.Raise);
        PartyGameAnalytics.PartyGameStep(PartyGameConfig, "barbecueParty");
    }

    [Hears("AnimationEndPartyGame")]
    public void SetDataAnimationEnd()
    {
        UpdatePendingCollectionLock(true);
        Resume();
        PendingRewardsController.CheckPendingRewardsPartyGame();
    }

    [Hears("CountdownTimerTicked")]
    public void UpdateCountdown()
    {
        if (IsPanelActive && !isArcade)
            nextClaimText.Value = LocalizationManager.PopupPartyGameNextCook(TimeToNextClaim(PartyGameConfig));
    }

    public void UpdatePendingCollectionLock(bool status) => isPendingCollectionLockActive = status;

    private void SetPartyData()
    {
        bool isOffered = PartyGameConfig.IsAvailable && ClaimType is ClaimTypes.Free or ClaimTypes.Video or ClaimTypes.Purchase;
        (claimButton.IsActive, claimButton.IsOffered) = (isOffered, !isPendingCollectionLockActive);
        nextClaimText.IsActive = isOffered && ClaimType != ClaimTypes.Free;
        if (!isOffered) return;
        UpdateCountdown();
        Arrange(claimButton, nextClaimText, ClaimType);
        if (ClaimType == ClaimTypes.Free) claimButton.ShowFree(OnButtonClickedClaim);
        else if (ClaimType == ClaimTypes.Video) claimButton.ShowVideo(AdPlacements.PartyGame);
        else ShowPriceWhenKnown(claimButton, PartyGameConfig.PlayerProduct, IsForSale);

        bool IsForSale() => nextClaimText.IsActive && ClaimType == ClaimTypes.Purchase;
    }

    private void ObservePaymentStarted() =>
        (isBusy, isWaitingPurchaseResult, claimButton.IsOffered) = (true, ClaimType == ClaimTypes.Purchase, false);

    /// <summary>Claims the prize after a purchase or a video. If the player hasn't paid, he can choose again.</summary>
    private void ObservePaymentEnded(bool isPaid)
    {
        if (!isPaid) Resume();
        else if (isWaitingPurchaseResult) CheckPartyGamePurchase();
        else ObserveRewardedAdSucceeded();
    }

    private void CheckPartyGamePurchase() => SendPartyClaim(RequestPartyGameClaim);

    private void ObserveRewardedAdSucceeded() => SendPartyClaim(RequestAdPartyGame);

    private void SendPartyClaim(GameEvent request)
    {
        (isBusy, claimButton.IsOffered) = (true, false);
        request.Raise();
    }

    /// <summary>Collects the prizes that the player has won in the party game, when its popup closes.</summary>
    private void PartyGameCloseAction()
    {
        UpdatePendingCollectionLock(false);
        PendingRewardsController.CheckPendingRewardsPartyGame();
    }

    /// <summary>Plays the sound of the spatula whenever the cook turns his patty, once in every loop of his animation.</summary>
    private IEnumerator<Wait> PlaySpatulaSounds()
    {
        loopStart = Game.Time.Now;
        while (true)
        {
            yield return Wait.Seconds(TossSeconds);
            if (IsVisible) AudioSourceHolder.PlaySFX(SpatulaSFX);
            yield return Wait.Seconds(LoopSeconds - TossSeconds);
        }
    }
}
