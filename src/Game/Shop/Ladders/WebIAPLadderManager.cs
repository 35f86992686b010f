using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>Asks the server for the ladders, and takes their free steps and video steps. Paid steps are ordinary purchases.</summary>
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

    /// <summary>Asks for the ladders, and also for the catalogue, which has the prices of a new ladder.</summary>
    [Hears("RequestConfigIAPLadder")]
    public void RequestIAPLadderConfig()
    {
        RequestConfigShopPrices.Raise();
        SendGetRequest("ladders", 1, isSequential: true, IAPLadderConfigResponseHandler);
    }

    /// <summary>Asks for the ladders after a step was paid late. The ladder's popup, which usually does this, is closed then.</summary>
    [Hears("DeferredPurchaseValidationSucceeded")]
    public void ObserveLatePurchase()
    {
        if (PurchaseDetails.PlayerProduct?.StoreProductLabel == StoreProductLabel.OfferLadder) RequestIAPLadderConfig();
    }

    /// <summary>Asks the server for a free step of a ladder. A reply that can't be read counts as a refusal.</summary>
    [Hears("OnButtonClickedLadderStepFree")]
    public void RequestLadderStepFree()
    {
        IsLadderStepSuccess.Value = false;
        if (PathSegment(CurrentLadderId.Value) is not { } id) ResponseLadderStepFree.Raise();
        else SendGetRequest($"ladders/{id}/step", 1, isSequential: true,
            ThenRaise<LadderStepResultDto>(LadderStepFreeResponseHandler, ResponseLadderStepFree));
    }

    [Hears("AcceptedRewardAd")]
    public void ObserveAcceptedRewardedAd()
    {
        if (EnumVariableHolderAdUnitPlacement.IsCurrentIapLadder) RequestAdLadderStepInvoke();
    }

    private void RequestAdLadderStepInvoke()
    {
        IsLadderStepSuccess.Value = false;
        SendPostRequest(AdInfoInternal.Claim(AdPlacements.IapLadder, LockUntilTaken<LadderAdResponse>(
            LockTypes.Ad, ResponseCollectRewardedAdLadder, ResponseLadderStepFree), data: CurrentLadderId.Value));
    }

    private void IAPLadderConfigResponseHandler(ServerReply answer)
    {
        var reply = answer.Read<LadderConfigDto>();
        ServerTime.Value = reply.ServerTime;
        LadderConfigReader.ParseIAPLadderConfig(reply.Ladders);
    }

    private void LadderStepFreeResponseHandler(LadderStepResultDto reply)
    {
        LadderConfigReader.ApplyStepResult(reply);
        PlayerStateHandler.Apply(reply.State);
        IsLadderStepSuccess.Value = reply.IsSuccess;
    }

    private void ResponseCollectRewardedAdLadder(LadderAdResponse reply)
    {
        AdConfigReader.CheckAndParseAdConfig(reply.AdConfig);
        PlayerStateHandler.Apply(reply.State);
        if (reply.Result != null) LadderConfigReader.ApplyStepResult(reply.Result);
        IsLadderStepSuccess.Value = reply.IsCallbackSuccess;
    }
}
