using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Shop;
using Bistro.Game.World;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The screen of the daily wheel. It offers a free spin, then one for a video, and then the gold wheel for money. The wheel stops where the
/// server has decided. When the player has collected the prize, the next offer comes.
/// </summary>
public sealed partial class DailySpinController : MiniGameScene
{
    private const float ParticleEffectStartTimestamp = 0.5f, OpeningSeconds = 0.75f;

    public LocalizationManager LocalizationManager = null!;
    public DailySpinData DailySpinData = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public DailySpinAnalytics DailySpinAnalytics = null!;
    public DesignConfigDailySpin DesignConfigDailySpinDefault = null!;
    public StoreManager StoreManager = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public EnumVariableHolderAdUnitPlacement EnumVariableHolderAdUnitPlacement = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateDailySpinWheel = null!, GameStateCore = null!;
    public BoolVariable IsUIBlockingWorldObjects = null!, IsRewardedAdReady = null!;
    public IntVariable ScreenIndex = null!;
    public GameEvent RequestDailySpinWheel = null!, RequestDailySpinConfig = null!, RequestAdConfig = null!, ShowRewardedAd = null!;
    public GameEvent OnButtonClickedDailySpinCollect = null!, OnButtonClickedCloseSpinWheel = null!;
    public GameEvent DailySpinWheelAnimationStarted = null!, DailySpinSpriteSetOperationCompleted = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CoinCollectSFX = null!, EnergyCollectSFX = null!, CoinBoilSFX = null!, EnergyBoilSFX = null!, WheelWin = null!;
    public AudioClip SpinButtonClickSFX = null!, WheelMoveSFX = null!;

    /// <summary>The offer that the spin button shows. A tap takes this offer, even if the server has changed it since.</summary>
    private Offer shownOffer;
    private Phase phase = Phase.Closed;
    private bool isReportDue, wasAdReady;

    private enum Offer { Free, Video, Gold }

    /// <summary>What the daily wheel does now. Asking: waits for the server, a video or the store. Collecting: a chest is open.</summary>
    private enum Phase { Closed, Offering, Asking, Spinning, Won, Collecting, Changing }

    private Offer DueOffer => DailySpinData.IsAvailable ? Offer.Free : DailySpinData.IsAdSpinAvailable ? Offer.Video : Offer.Gold;

    private bool CanBeTaken => shownOffer switch
    {
        Offer.Video => IsRewardedAdReady.Value,
        Offer.Gold => DailySpinData.PlayerStoreProduct.PriceText != "",
        _ => true,
    };

    [Hears("ResponseConfigDailySpin"), Hears("ResponseAdConfig")]
    public void SetAndShowDailySpin()
    {
        if (phase is not (Phase.Closed or Phase.Offering)) return;
        if (phase == Phase.Offering && DueOffer == Offer.Free && shownOffer != Offer.Free)
        {
            PlayChangeToDefaultWheel();
            return;
        }
        SetOffer(DueOffer);
        SetWheel();
    }

    [Hears(nameof(TransitionType.SceneTransitionToDisplayDailySpinScreenClosed) + "Covered")]
    public void SetButtonClickableWithDelay() => Invoke(OfferSpin, OpeningSeconds);

    public void SpinButtonClicked()
    {
        if (phase != Phase.Offering || !CanBeTaken || IsUIBlockingWorldObjects.Value) return;
        if (shownOffer == Offer.Gold && StoreManager.IsBusy) return;
        Enter(Phase.Asking);
        AudioSourceHolder.PlaySFX(SpinButtonClickSFX);
        switch (shownOffer)
        {
            case Offer.Free: RequestDailySpinWheel.Raise(); break;
            case Offer.Gold: StoreManager.BuyProductID(DailySpinData.PlayerStoreProduct); break;
            case Offer.Video:
                EnumVariableHolderAdUnitPlacement.SetCurrentDailySpin();
                ShowRewardedAd.Raise();
                break;
        }
    }

    [Hears("ResponseDailySpinWheel")]
    public void PlaySpinningAnimation()
    {
        if (phase != Phase.Asking) return;
        if (DailySpinData.IsClaimSuccess)
        {
            // This happens now, because a shell game may leave this screen before the next offer is shown.
            if (shownOffer == Offer.Free) DailySpinData.IsAvailable = false;
            PlaySpin();
            return;
        }
        // If the server refuses a spin, it was probably already used.
        OfferSpin();
        (shownOffer == Offer.Free ? RequestDailySpinConfig : RequestAdConfig).Raise();
    }

    /// <summary>Starts a spin that was just bought. One that was bought on an earlier visit comes as a normal reward instead.</summary>
    [Hears("ResponseDailySpinWheelPurchase")]
    public void PurchaseSpinResponse()
    {
        if (shownOffer == Offer.Gold && PurchaseDetails.IsValidationSuccess) PlaySpinningAnimation();
    }

    [Hears("PurchaseFailed"), Hears("IAPValidationFailed")]
    public void FailedIAP()
    {
        if (phase == Phase.Asking && shownOffer == Offer.Gold) OfferSpin();
    }

    [Hears("RejectedRewardAd"), Hears("RewardedAdInterrupted")]
    public void ObserveMissedRewardedAd()
    {
        if (phase == Phase.Asking && EnumVariableHolderAdUnitPlacement.IsCurrentDailySpin) OfferSpin();
    }

    public void CollectButtonClicked()
    {
        if (phase != Phase.Won) return;
        Enter(Phase.Collecting);
        isReportDue = true;
        buttonCollect.ScaleTo(0, 0.5f).Ease(Ease.InBack);
        string? prize = DailySpinData.ItemToBeClaimed.Name;
        OnButtonClickedDailySpinCollect.Raise();
        if (prize is "chest" or "shell_game") return;
        if (prize is "coin" or "energy")
            AudioSourceHolder.PlaySFX(prize == "coin" ? CoinCollectSFX : EnergyCollectSFX, ParticleEffectStartTimestamp);
        RewardChestCollectionCompleted();
    }

    [Hears("ResponseCollectPendingRewards")]
    public void ReportPrize()
    {
        if (isReportDue) DailySpinAnalytics.DailySpin();
        isReportDue = false;
    }

    [Hears("RewardBatchEnded")]
    public void RewardChestCollectionCompleted()
    {
        if (phase != Phase.Collecting) return;
        if (DueOffer == Offer.Gold) PlayChangeToGoldWheel();
        else PlayChangeToDefaultWheelAfterCollect();
    }

    [Hears("CountdownTimerTicked")]
    public void UpdateCountdown()
    {
        if (DailySpinData.IsAvailable) return;
        long seconds = DailySpinData.CountdownData.RemainingTimeCountdown;
        remainingTimeText.Value = seconds <= 0
            ? LocalizationManager.DailySpinReady()
            : LocalizationManager.DailySpinCountdown(TimeFormat.ToHMS(seconds, shouldAlwaysDisplayMinutes: true));
    }

    [Hears("OnButtonClickedTopBarBack")]
    public void CloseSpinWheel()
    {
        if (phase == Phase.Closed || !closeButton.IsInteractable) return;
        LockStateController.Unlock(this);
        Enter(Phase.Closed);
        ScreenIndex.Value = (int)GamePage.Slot;
        SetPreviousGameStateToCore();
        OnButtonClickedCloseSpinWheel.Raise();
    }

    public void SetPreviousGameStateToCore() => CurrentGameState.PreviousValue = GameStateCore;

    public void ReceivedScreenStateChanged() => dailySpinCanvas.IsActive = CurrentGameState.Value == GameStateDailySpinWheel;

    protected override void Start()
    {
        Hear(CurrentGameState.GameStateChanged, ReceivedScreenStateChanged);
        SetSprites();
        SetAndShowDailySpin();
        DailySpinSpriteSetOperationCompleted.Raise();
    }

    protected override void Update()
    {
        if (wasAdReady != IsRewardedAdReady.Value) CheckRewardedAdAvailability();
    }

    private void CheckRewardedAdAvailability()
    {
        wasAdReady = IsRewardedAdReady.Value;
        if (shownOffer == Offer.Video) SetSpinButton();
    }

    /// <summary>Lets the player spin again. If the server's offer has changed while the screen was busy, the new one is shown.</summary>
    private void OfferSpin()
    {
        Enter(Phase.Offering);
        if (shownOffer != DueOffer) SetAndShowDailySpin();
    }

    /// <summary>Shows an offer on the spin button. The button is grey until the store has told the price of the offer.</summary>
    private void SetOffer(Offer offer)
    {
        shownOffer = offer;
        SetSpinButton();
        if (offer == Offer.Gold) StoreManager.GetStoreProductsDetails([DailySpinData.PlayerStoreProduct], ShowPrice);

        void ShowPrice()
        {
            if (!IsDestroyed) SetSpinButton();
        }
    }

    private void Enter(Phase next)
    {
        phase = next;
        closeButton.IsInteractable = next is Phase.Offering or Phase.Closed;
        SetSpinButton();
    }
}
