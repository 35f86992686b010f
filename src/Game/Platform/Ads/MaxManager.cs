using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>
/// Keeps one ad ready and shows it for the current placement. Every ShowRewardedAd ends in one of three events: AcceptedRewardAd (it was
/// watched, so the prize can be claimed), RewardedAdInterrupted (it was closed early) or RejectedRewardAd (there was none).
/// </summary>
public sealed class MaxManager : Component
{
    /// <summary>The longest pause before an ad is loaded again, as a power of two, in seconds. The pauses are 2, 4, 8 and so on.</summary>
    private const int LongestRetryPower = 6;

    public AdService AdService = null!;
    public AdAnalytics AdAnalytics = null!;
    public ScreenAnalytics ScreenAnalytics = null!;
    public ServerConnection ServerConnection = null!;
    public LockStateController LockStateController = null!;
    public EnumVariableHolderAdUnitPlacement EnumVariableHolderAdUnitPlacement = null!;
    public AdInfoVariable AdInfoInternal = null!;
    public SabotageRecoverConfig SabotageRecoverConfig = null!;
    public StringVariable PlayerId = null!, CurrentLadderId = null!;
    public IntVariable CurrentLadderType = null!;
    public BoolVariable IsRewardedAdReady = null!, IsMusicEnabled = null!, IsAudioEnabled = null!;
    public GameEvent MaxSdkInitialized = null!, RewardedAdLoadingStarted = null!, RewardedAdLoadingFinished = null!;
    public GameEvent RewardedAdDisplayed = null!, RewardedAdRewarded = null!, RewardedAdPlacementError = null!;
    public GameEvent AcceptedRewardAd = null!, RewardedAdInterrupted = null!, RejectedRewardAd = null!;

    private bool isShowing, isRewardedAdCompleted;
    private int retryAttemptRewarded;

    protected override void Start() => AdService.Initialize(PlayerId.Value, OnSdkInitialized);

    [Hears("ShowRewardedAd")]
    public void ShowRewardedAd()
    {
        // The ad that is on the screen also ends the waiting of whoever asked twice.
        if (isShowing) return;
        if (!AdService.IsRewardedAdReady)
        {
            RewardedAdPlacementError.Raise();
            RejectedRewardAd.Raise();
            return;
        }
        isShowing = true;
        string name = EnumVariableHolderAdUnitPlacement.GetCurrentPlacementString();
        LockStateController.Lock(this, LockTypes.Ad, requestWaitingCircle: true);
        var (placement, customData) = name switch
        {
            AdPlacements.IapLadder => ($"{name}_{CurrentLadderType.Value}", CurrentLadderId.Value),
            AdPlacements.SabotageRecover => (name, SabotageRecoverConfig.Structure),
            _ => (name, null),
        };
        AdService.ShowRewardedAd(ServerConnection.Settings.RewardedAdUnitId, placement, customData);
        ScreenAnalytics.AdScreenViewed();
        AdAnalytics.AdStarted(name);
    }

    /// <summary>Mutes the ads if the player has switched off both music and sounds.</summary>
    [Hears("RefreshAudioSettings")]
    public void SetMuted() => AdService.SetMuted(!IsAudioEnabled.Value && !IsMusicEnabled.Value);

    private void OnSdkInitialized()
    {
        SetMuted();
        MaxSdkInitialized.Raise();
        AdService.Loaded += OnLoaded;
        AdService.LoadFailed += OnLoadFailed;
        AdService.Displayed += _ => RewardedAdDisplayed.Raise();
        AdService.Clicked += ad => Log.Write($"Clicked {ad.CreativeIdentifier}", "MaxManager");
        AdService.RevenuePaid += AdAnalytics.RewardedAdRewardedRevenue;
        AdService.RewardReceived += OnRewardReceived;
        AdService.Hidden += OnHidden;
        AdService.DisplayFailed += OnDisplayFailed;
        LoadRewardedAd();
    }

    private void LoadRewardedAd()
    {
        IsRewardedAdReady.Value = false;
        AdService.LoadRewardedAd();
        RewardedAdLoadingStarted.Raise();
    }

    private void OnLoaded()
    {
        retryAttemptRewarded = 0;
        IsRewardedAdReady.Value = true;
        RewardedAdLoadingFinished.Raise();
    }

    private void OnLoadFailed(string error)
    {
        Log.Write($"No ad: {error}", "MaxManager");
        retryAttemptRewarded++;
        Invoke(LoadRewardedAd, 1 << Math.Min(LongestRetryPower, retryAttemptRewarded));
    }

    private void OnRewardReceived(AdInfoInternal ad)
    {
        isRewardedAdCompleted = true;
        RewardedAdRewarded.Raise();
    }

    /// <summary>Ends an ad. The lock is released and the next ad loaded first, so the game goes on even if a listener fails.</summary>
    private void OnHidden(AdInfoInternal ad)
    {
        bool isWatched = isRewardedAdCompleted;
        EndShowing();
        if (isWatched)
        {
            AdInfoInternal.Value = ad;
            AdAnalytics.AdSuccess(ad.Placement);
            AcceptedRewardAd.Raise();
        }
        else
        {
            AdAnalytics.AdFailed(ad.Placement);
            RewardedAdInterrupted.Raise();
        }
    }

    private void OnDisplayFailed(AdInfoInternal ad)
    {
        EndShowing();
        AdAnalytics.AdFailedToDisplay(ad.Placement);
        RejectedRewardAd.Raise();
    }

    private void EndShowing()
    {
        isShowing = isRewardedAdCompleted = false;
        LockStateController.Unlock(this);
        LoadRewardedAd();
    }
}
