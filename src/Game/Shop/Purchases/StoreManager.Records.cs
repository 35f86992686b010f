using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>
/// Paid orders that the server hasn't answered yet. They are written to a file, found again at every start, and validated one at a time
/// while the player is at the slot machine: after the login's greetings, and whenever he comes back there.
/// </summary>
public sealed partial class StoreManager
{
    public PlayerProducts PlayerProducts = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!;
    public GameEvent RequestPartyGameClaim = null!, DeferredPurchaseValidationSucceeded = null!;

    private StoreFile<PurchaseRecord> Purchases => new(Game, "PurchasesV2.json");
    private DateTime Now => Game.Time.Calendar.GetUtcNow().UtcDateTime;

    /// <summary>Whether paid orders may be waiting to be validated at the next quiet moment.</summary>
    private bool isDeliveryDue;

    [Hears("PopupPriorityQueueManagerEnded")]
    public void ObserveGreetingsEnded() => isDeliveryDue = true;

    [Hears("CountdownTimerTicked")]
    public void DeliverInQuietMoment()
    {
        if (!isDeliveryDue || CurrentGameState.Value != GameStateCore || IsBusy
            || LockStateController.IsPlayerInteractionLocked() || LockStateController.IsPageTurning()) return;
        isDeliveryDue = false;
        SendDeferredIAPValidationRequest();
    }

    /// <summary>Sends a paid order to the server for validation, when the player comes to the slot machine.</summary>
    [Hears("ScreenStateChangedSwipe"), Hears("OnButtonClickedCornerSlot")]
    public void ObserveScreenStateChangedSwipe() => Game.Post(() =>
    {
        if (CurrentGameState.Value == GameStateCore && !IsBusy) SendDeferredIAPValidationRequest();
    });

    [Hears("IAPValidationSucceeded")]
    public void ObserveIAPValidationSucceeded()
    {
        if (FinishOrder() is not { } tier) return;
        PurchaseDetails.IsDeferred = Purchases.Remove(tier)?.IsDeferred == true;
        if (!PurchaseDetails.IsLate) return;
        isDeliveryDue = true;
        if (PurchaseDetails.PlayerProduct!.StoreProductLabel == StoreProductLabel.MiniGamePartyGame) RequestPartyGameClaim.Raise();
        else DeferredPurchaseValidationSucceeded.Raise();
    }

    /// <summary>Closes an order that the server has refused. Its record stays in the file, but isn't sent again.</summary>
    [Hears("IAPValidationFailed")]
    public void ObserveIAPValidationFailed()
    {
        if (FinishOrder() is not { } tier) return;
        AppendPurchaseRecordLocal(new()
        {
            StoreProductId = tier, PlayerProductId = PurchaseDetails.PlayerProduct!.Id, TransactionId = PurchaseDetails.TransactionId,
            Payload = PurchaseDetails.Payload, Status = PurchaseValidationStatus.ValidationFailed, Timestamp = Now,
        });
    }

    private static AndroidReceiptItems? ReceiptOf(StoreOrderDto order)
    {
        try { return AndroidReceipt.Read(order.Receipt!) is { OrderId: [_, ..], PurchaseToken: [_, ..] } items ? items : null; }
        catch (Exception exception) when (exception is JsonException or ArgumentNullException) { return null; }
    }

    private StoreOrderDto? OpenOrderOf(string? tier) => StoreService.OpenOrders.Find(order => order.Tier == tier);

    private string? FinishOrder()
    {
        isValidating = false;
        if (PurchaseDetails.PlayerProduct?.StoreProduct?.ProductId is not { } tier) return null;
        Log.Write($"Confirming the product: {tier}", "IAP");
        StoreService.ConfirmPendingPurchase(PurchaseDetails.TransactionId);
        LatestPlayerProductMap.Remove(tier);
        return tier;
    }

    private void CheckPurchaseDataOnInitialize()
    {
        foreach (var order in StoreService.OpenOrders)
            if (order.State == StoreOrderState.Paid) KeepForLater(order);
    }

    /// <summary>
    /// Writes a record of a paid order, so that the server can validate it later. If nobody knows what was bought with the order, this
    /// returns null, and the order stays open at the store.
    /// </summary>
    private PurchaseRecord? KeepForLater(StoreOrderDto order)
    {
        if (ReceiptOf(order) is not { } receipt || DetailsOf(order) is not { } details)
        {
            Log.Write($"Missing PrePurchaseDetails for {order.Tier}.", "IAP");
            return null;
        }
        bool isDeferred = Purchases.Find(order.Tier) is not { } known || known.TransactionId != receipt.OrderId || known.IsDeferred;
        return AppendPurchaseRecordLocal(new()
        {
            StoreProductId = order.Tier, PlayerProductId = details.PlayerProductId, PlayerProductTieredId = details.PlayerProductTieredId,
            TransactionId = receipt.OrderId, Payload = receipt.PurchaseToken, Status = PurchaseValidationStatus.NotValidated,
            PrePurchaseDetails = details, IsDeferred = isDeferred, Timestamp = Now,
        });
    }

    /// <summary>Returns what was bought with this order: by the order's own note, or else by the file of the latest purchases.</summary>
    private PrePurchaseDetails? DetailsOf(StoreOrderDto order)
    {
        try
        {
            if (order.Note != null) return JsonSerializer.Deserialize<PrePurchaseDetails>(order.Note);
        }
        catch (JsonException)
        {
            Log.Write($"The note of {order.Tier} is damaged", "IAP");
        }
        return LatestPlayerProductMap.Find(order.Tier);
    }

    /// <summary>Writes a record of a purchase. Tokens and order numbers stay out of the log.</summary>
    private PurchaseRecord AppendPurchaseRecordLocal(PurchaseRecord record)
    {
        Log.Write($"Purchase record: {record.StoreProductId} {record.Status} {record.Timestamp:O}", "IAP");
        Purchases.Put(record.StoreProductId!, record);
        // What the player has paid for must be on the disk before the game goes on.
        Game.Files.Finish();
        return record;
    }

    /// <summary>
    /// Sends the next paid order to the server for validation. The orders come from the store, so a lost file is no loss.
    /// </summary>
    private void SendDeferredIAPValidationRequest()
    {
        foreach (var order in StoreService.OpenOrders.FindAll(open => open.State == StoreOrderState.Paid))
        {
            if (KeepForLater(order) is not { } record || OfferOf(record) is not { } offer) continue;
            (PurchaseDetails.PlayerProduct, PurchaseDetails.TransactionId, PurchaseDetails.Payload) =
                (offer, record.TransactionId!, record.Payload!);
            PurchaseDetails.IsValidationSuccess = false;
            PurchaseDetails.IsLate = true;
            isValidating = true;
            LuckySpinConfig.IsAvailable = record.PrePurchaseDetails!.IsLuckySpin;
            if (offer.StoreProductLabel == StoreProductLabel.OfferLadder) CurrentLadderId.Value = record.PrePurchaseDetails.LadderId ?? "";
            Log.Write($"SendDeferredIAPValidationRequest: {order.Tier}", "IAP");
            RequestIAPPurchase.Raise();
            return;
        }
    }

    /// <summary>The offer as it was bought. The one that the game shows now may be different, or gone.</summary>
    private PlayerProduct? OfferOf(PurchaseRecord record)
    {
        var details = record.PrePurchaseDetails!;
        if (!StoreProducts.AllProducts.TryGetValue(record.StoreProductId!, out var tier)) return null;
        string placement = details.PlayerProductId ?? "";
        var offer = Clone(PlayerProducts.AllPlayerProducts.GetValueOrDefault(placement) ?? Game.Assets.Get<PlayerProduct>(placement));
        (offer.Id, offer.StoreProductLabel, offer.StoreProduct) = (details.PlayerProductTieredId ?? "", details.Label, tier);
        (offer.IsPersonalized, offer.SelectedPersonalizedRewards) = (details.CustomOffer != null, details.CustomOffer?.Choices ?? []);
        return offer;
    }
}
