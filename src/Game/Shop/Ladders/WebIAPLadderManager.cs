using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// Asks for the ladders, and takes their free and their video steps. A paid step goes the way of all purchases.
public sealed class WebIAPLadderManager : HttpClientBase
{
    public LadderConfigReader LadderConfigReader = null!;
    public PlayerStateHandler PlayerStateHandler = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public AdConfigReader AdConfigReader = null!;
    public EnumVariableHolderAdUnitPlacement EnumVariableHolderAdUnitPlacement = null!;
    public AdInfoVariable AdInfoInternal = null!;
    public StringVariable CurrentLadderId = null!;
    public BoolVariable IsLadderStepSuccess = null!;
    public LongVariable ServerTime = null!;
    public GameEvent RequestConfigShopPrices = null!, ResponseLadderStepFree = null!;

    /// The catalogue comes first: a new ladder finds its prices there.
    [Hears("RequestConfigIAPLadder"), Hears("DayEnded"), Hears("StartLevelUpPendingRewardsQueue")]
    public void RequestIAPLadderConfig()
    {
        RequestConfigShopPrices.Raise();
        SendGetRequest("ladders", 1, isSequential: true, IAPLadderConfigResponseHandler);
    }

    /// No popup is open to notice that the step was the last.
    [Hears("DeferredPurchaseValidationSucceeded")]
    public void ObserveLatePurchase()
    {
        if (PurchaseDetails.PlayerProduct?.StoreProductLabel == StoreProductLabel.OfferLadder) RequestIAPLadderConfig();
    }

    [Hears("OnButtonClickedLadderStepFree")]
    public void RequestLadderStepFree()
    {
        if (PathSegment(CurrentLadderId.Value) is not { } id)
        {
            IsLadderStepSuccess.Value = false;
            ResponseLadderStepFree.Raise();
            return;
        }
        SendGetRequest($"ladders/{id}/step", 1, isSequential: true, LadderStepFreeResponseHandler);
    }

    [Hears("AcceptedRewardAd")]
    public void ObserveAcceptedRewardedAd()
    {
        if (EnumVariableHolderAdUnitPlacement.IsCurrentIapLadder) RequestAdLadderStepInvoke();
    }

    private void RequestAdLadderStepInvoke()
    {
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Ad);
        SendPostRequest(AdInfoInternal.Claim(AdPlacements.IapLadder, ResponseCollectRewardedAdLadder, data: CurrentLadderId.Value));
    }

    private void IAPLadderConfigResponseHandler(ServerReply answer)
    {
        var reply = answer.Read<LadderConfigDto>();
        ServerTime.Value = reply.ServerTime;
        LadderConfigReader.ParseIAPLadderConfig(reply.Ladders);
    }

    private void LadderStepFreeResponseHandler(ServerReply answer) => TakeStep<LadderStepResultDto>(answer, reply =>
    {
        LadderConfigReader.ApplyStepResult(reply);
        PlayerStateHandler.Apply(reply.State);
        return reply.IsSuccess;
    });

    private void ResponseCollectRewardedAdLadder(ServerReply answer) => TakeStep<LadderAdResponse>(answer, reply =>
    {
        AdConfigReader.CheckAndParseAdConfig(reply.AdConfig);
        PlayerStateHandler.Apply(reply.State);
        if (reply.Result != null) LadderConfigReader.ApplyStepResult(reply.Result);
        return reply.IsCallbackSuccess;
    });

    /// A reply that can't be read counts as a refusal, so that the popup doesn't wait for ever.
    private void TakeStep<T>(ServerReply answer, Func<T, bool> apply)
    {
        IsLadderStepSuccess.Value = false;
        try
        {
            IsLadderStepSuccess.Value = apply(answer.Read<T>());
        }
        finally
        {
            LockStateController.RestorePreservedLockStates(this);
            ResponseLadderStepFree.Raise();
        }
    }
}
