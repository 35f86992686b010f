using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// Claims the prizes for watched ads that become pending rewards. If the server hasn't heard from the ad service yet, it is asked again.
/// </summary>
public sealed partial class WebPendingRewardManager
{
    private const int MaxRetryCount = 3;
    private const float RetrySeconds = 1;

    public EnumVariableHolderAdUnitPlacement EnumVariableHolderAdUnitPlacement = null!;
    public AdInfoVariable AdInfoInternal = null!;
    public AdConfigReader AdConfigReader = null!;
    public HeistRecoverConfig HeistRecoverConfig = null!;
    public DailySpinAdResult DailySpinAdResult = null!;
    public GameEvent ResponseCollectPendingRewardedAds = null!, SuccessfulMetaItemRepairWithAd = null!, RequestConfigIAPLadder = null!;
    public GameEvent ResponseDailySpinAd = null!, FailedDailySpinAdWatch = null!;

    private PostRequestRecord? lastAdRequestSent;
    private int collectAdRewardRetryCount;

    /// <summary>Claims the prize for an ad that was just watched, unless the feature that offered the ad does this itself.</summary>
    [Hears("AcceptedRewardAd")]
    public void ObserveAcceptedRewardedAd()
    {
        string placement = EnumVariableHolderAdUnitPlacement.GetCurrentPlacementString();
        Action<ServerReply>? handler = placement switch
        {
            AdPlacements.DailySpin => TakeDailySpinAd,
            AdPlacements.SabotageRecover => TakeSabotageRecoverAd,
            AdPlacements.RewardCalendarDoubleReward => TakeCalendarAd,
            AdPlacements.VideoPack or AdPlacements.VideoMania or AdPlacements.HeistRecover or AdPlacements.EnergyGrind
                or AdPlacements.CoinShop => reply => TakeAd(placement, reply),
            _ => null,
        };
        if (handler == null) return;
        collectAdRewardRetryCount = 0;
        LockStateController.Lock(this, LockTypes.Ad);
        string? data = placement == AdPlacements.HeistRecover ? $"{HeistRecoverConfig.ShownAmount}" : null;
        SendPostRequest(lastAdRequestSent = AdInfoInternal.Claim(placement, handler, data));
    }

    private void TakeAd(string placement, ServerReply reply)
    {
        var response = TryRead<AdWatchResponse>(reply);
        if (response is { IsCallbackSuccess: false } && AsksAgain()) return;
        bool isConfirmed = Apply(response);
        if (isConfirmed && placement == AdPlacements.VideoMania)
            PendingRewardsStateMachine.CurrentRewardType = (int)Trigger.RewardedAdVideoMania;
        EndAd(ResponseCollectPendingRewardedAds);
        if (isConfirmed && placement == AdPlacements.VideoPack && EnumVariableHolderAdUnitPlacement.IsCurrentVideoPack)
            RequestConfigIAPLadder.Raise();
    }

    private void TakeCalendarAd(ServerReply reply)
    {
        var response = TryRead<AdWatchResponse>(reply);
        if (response is { IsCallbackSuccess: false } && AsksAgain()) return;
        Apply(response);
        PendingRewardsStateMachine.CurrentRewardType = (int)(response != null ? Trigger.Calendar : Trigger.RewardedAdVideoPack);
        EndAd(ResponseCollectPendingRewards);
    }

    private void TakeSabotageRecoverAd(ServerReply reply)
    {
        var response = TryRead<SabotageRecoverAdResponse>(reply);
        PendingRewardsStateMachine.CurrentRewardType = (int)Trigger.RewardedAdVideoPack;
        if (response is { Repair.IsSuccess: true })
        {
            SuccessfulMetaItemRepairWithAd.Raise();
            AdConfigReader.CheckAndParseAdConfig(response.AdConfig);
            PlayerStateHandler.Apply(response.State);
        }
        else if (response != null && AsksAgain()) return;
        EndAd(ResponseCollectPendingRewards);
    }

    private void TakeDailySpinAd(ServerReply reply)
    {
        var response = TryRead<DailySpinAdResponse>(reply);
        if (response is { IsCallbackSuccess: false } && AsksAgain()) return;
        if (response is not { IsCallbackSuccess: true, DailySpin: not null })
        {
            EndAd(FailedDailySpinAdWatch);
            return;
        }
        AdConfigReader.CheckAndParseAdConfig(response.AdConfig);
        DailySpinAdResult.Value = response.DailySpin;
        ResponseDailySpinAd.Raise();
        PlayerStateHandler.Apply(response.State);
        EndAd(ResponseCollectPendingRewards);
    }

    /// <summary>Sends the request once more, a second later. Returns false if that has been done often enough.</summary>
    private bool AsksAgain()
    {
        if (collectAdRewardRetryCount >= MaxRetryCount) return false;
        collectAdRewardRetryCount++;
        Invoke(() => SendPostRequest(lastAdRequestSent!), RetrySeconds);
        return true;
    }

    private bool Apply(AdWatchResponse? response)
    {
        if (response is not { IsCallbackSuccess: true }) return false;
        AdConfigReader.CheckAndParseAdConfig(response.AdConfig);
        PlayerStateHandler.Apply(response.State);
        return true;
    }

    private void EndAd(GameEvent response)
    {
        LockStateController.Unlock(this, LockTypes.Ad);
        response.Raise();
    }

    private static T? TryRead<T>(ServerReply reply) where T : class
    {
        try
        {
            return reply.Read<T>();
        }
        catch (JsonException exception)
        {
            Log.Error(exception, "Rewards");
            return null;
        }
    }
}
