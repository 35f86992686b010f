using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>
/// Makes purchases, one at a time, from the tap to the request for validation. An order stays open until the server has answered.
/// </summary>
public sealed partial class StoreManager
{
    private static readonly BaseObjectID BaseObjectID = new(nameof(StoreManager));

    public LocalizationManager LocalizationManager = null!;
    public LockStateController LockStateController = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public PurchaseAnalytics PurchaseAnalytics = null!;
    public LuckySpinConfig LuckySpinConfig = null!;
    public StringVariable CurrentLadderId = null!;

    /// <summary>The events of a purchase. PurchaseSucceeded means that the store was paid; the server hasn't been asked yet.</summary>
    public GameEvent PurchaseStarted = null!, PurchaseSucceeded = null!, PurchaseFailed = null!, RequestIAPPurchase = null!;
    public GameEvent RequestConfigShopPrices = null!;

    private bool isPurchaseInProgress;

    /// <summary>Whether the server is being asked about the order in PurchaseDetails.</summary>
    private bool isValidating;

    /// <summary>Whether a purchase is under way. A tap on a price does nothing then.</summary>
    public bool IsBusy => isPurchaseInProgress || isValidating;

    private StoreFile<PrePurchaseDetails> LatestPlayerProductMap => new(Game, "LatestPlayerProductMapV2.json");

    /// <summary>Buys an offer. In the end, PurchaseFailed or PurchaseAnswered is raised. While IsBusy is true, nothing happens.</summary>
    public void BuyProductID(PlayerProduct offer)
    {
        if (IsBusy) return;
        var copy = PurchaseDetails.PlayerProduct = Clone(offer);
        // The catalogue may list something else, or nothing, by the time the order is paid and answered.
        (copy.StoreProduct, copy.SelectedPersonalizedRewards) = (offer.StoreProduct, [.. offer.SelectedPersonalizedRewards]);
        PurchaseDetails.IsLate = PurchaseDetails.IsPutOff = PurchaseDetails.IsValidationSuccess = false;
        if (!IsPurchasingInitialized.Value)
        {
            Fail(PurchaseFailureReason.PurchasingUnavailable);
            PurchaseAnalytics.PurchaseFailed("purchasing_not_initialized");
            return;
        }
        isPurchaseInProgress = true;
        GetStoreProductsDetails(
            [copy], () => BuyProduct(copy), () => Fail(PurchaseFailureReason.ProductUnavailable), isNeedForPurchasing: true);
    }

    [Hears("ResetCurrentPurchaseOngoing")]
    public void ResetCurrentPurchaseOngoing() => isPurchaseInProgress = isValidating = false;

    bool IStoreListener.ProcessPurchase(StoreOrderDto order)
    {
        if (order.State != StoreOrderState.Paid)
        {
            bool isWaiting = order.State == StoreOrderState.Waiting;
            PurchaseAnalytics.SendProcessPurchaseStatus(
                isWaiting ? "deferred" : order.State == StoreOrderState.Refunded ? "refunded" : "cancelled");
            return !isWaiting;
        }
        if (isPurchaseInProgress && order.Tier == PurchaseDetails.PlayerProduct?.StoreProduct?.ProductId) TakePayment(order);
        else KeepForLater(order);
        return false;
    }

    void IStoreListener.OnDeferredPurchase(string productId)
    {
        Log.Write($"OnDeferredPurchase: {productId}", "IAP");
        PurchaseDetails.IsPutOff = true;
        Fail(PurchaseFailureReason.ExistingPurchasePending);
        PurchaseAnalytics.SendProcessPurchaseStatus("deferred");
        // The bonus that this order was promised isn't offered to the next one.
        RequestConfigShopPrices.Raise();
    }

    void IStoreListener.OnPurchaseFailed(string productId, PurchaseFailureReason reason, string? message)
    {
        Log.Write($"{productId} failed: {(int)reason}", "IAP");
        Fail(reason);
        PurchaseAnalytics.OnPurchaseFailed(reason, message);
    }

    private void BuyProduct(PlayerProduct offer)
    {
        PurchaseStarted.Raise();
        LockStateController.Lock(BaseObjectID, LockTypes.WebRequest, requestWaitingCircle: true, typeDefault: false);
        if (offer.StoreProduct?.ProductId is not { } tier || !StoreService.Products.ContainsKey(tier))
        {
            Fail(PurchaseFailureReason.ProductUnavailable);
            PurchaseAnalytics.PurchaseFailed("purchase_product_not_found");
            return;
        }
        var details = Describe(offer);
        // If the tier has an open order, the store will refuse this purchase, and the entry of that order must stay.
        if (OpenOrderOf(tier) == null) LatestPlayerProductMap.Put(tier, details);
        StoreService.InitiatePurchase(tier, note: JsonSerializer.Serialize(details), NameOf(offer), offer.Goods);
    }

    /// <summary>The name that the store shows for goods that come later or by luck. Null for a plain bundle.</summary>
    private string? NameOf(PlayerProduct offer) => offer.StoreProductLabel switch
    {
        StoreProductLabel.OfferProgressPack => LocalizationManager.AchievementTitle("progress_pack"),
        StoreProductLabel.OfferProgressMultipack => LocalizationManager.AchievementTitle("progress_multipack"),
        StoreProductLabel.SeasonPassGoldenPass => LocalizationManager.AchievementTitle("golden_pass"),
        StoreProductLabel.OfferPremiumCalendar => LocalizationManager.PopupGenericOfferTitle($"premium_calendar_{offer.Name[^1]}"),
        StoreProductLabel.OfferPiggyBank => LocalizationManager.PopupGenericOfferTitle("piggy_bank"),
        StoreProductLabel.MiniGameDailySpin => LocalizationManager.DailySpinBonus(),
        _ when offer.Name == "LuckySpin" => LocalizationManager.PopupShopLuckySpinTitle(),
        _ => null,
    };

    private PrePurchaseDetails Describe(PlayerProduct offer) => new()
    {
        PlayerProductId = offer.Name,
        PlayerProductTieredId = offer.Id,
        Label = offer.StoreProductLabel,
        IsLuckySpin = LuckySpinConfig.IsAvailable,
        LadderId = CurrentLadderId.Value,
        CustomOffer = offer.IsPersonalized ? new(offer.SelectedPersonalizedRewards) : null,
        AppVersion = ServerConnection.Settings.AppVersion,
    };

    private void TakePayment(StoreOrderDto order)
    {
        if (ReceiptOf(order) is not { } receipt)
        {
            Fail(PurchaseFailureReason.SignatureInvalid);
            return;
        }
        (PurchaseDetails.TransactionId, PurchaseDetails.Payload) = (receipt.OrderId, receipt.PurchaseToken);
        AppendPurchaseRecordLocal(new()
        {
            StoreProductId = order.Tier, PlayerProductId = PurchaseDetails.PlayerProduct!.Id, TransactionId = receipt.OrderId,
            Payload = receipt.PurchaseToken, Status = PurchaseValidationStatus.NotValidated, PrePurchaseDetails = new(), Timestamp = Now,
        });
        (isPurchaseInProgress, isValidating) = (false, true);
        PurchaseSucceeded.Raise();
        RequestIAPPurchase.Raise();
        LockStateController.Unlock(BaseObjectID);
    }

    private void Fail(PurchaseFailureReason reason)
    {
        isPurchaseInProgress = false;
        LockStateController.Unlock(BaseObjectID);
        PurchaseDetails.PurchaseFailStatus = reason;
        PurchaseFailed.Raise();
    }
}
