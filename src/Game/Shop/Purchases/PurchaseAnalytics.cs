using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Platform;
using Bistro.Game.Raids;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>Reports every purchase to analytics, from its start to its end, and what it has earned.</summary>
public sealed class PurchaseAnalytics : AnalyticsEvents
{
    private const int LongestToken = 90;

    public PurchaseDetails PurchaseDetails = null!;
    public LiveEventConfig LiveEventConfig = null!;
    public TournamentConfig TournamentConfig = null!;
    public IntVariable CurrentLadderType = null!, PlayerTotalPurchaseCount = null!, TotalPurchasePoint = null!;
    public LongVariable PlayerCoin = null!;
    public BoolVariable IsPlayerTester = null!;

    private bool isLuckySpin, isPurchaseDeferred;

    private PlayerProduct Offer => PurchaseDetails.PlayerProduct!;
    private string? LadderType => Offer.StoreProductLabel == StoreProductLabel.OfferLadder ? $"{CurrentLadderType.Value}" : null;

    [Hears("PurchaseStarted")]
    public void PurchaseStarted() => Send("purchase_started", () => [("package", Offer.Id)]);

    public void OnPurchaseFailed(PurchaseFailureReason reason, string? message)
    {
        if (reason == PurchaseFailureReason.UserCancelled) Send("purchase_cancelled", Context);
        else PurchaseFailed(NameOf(reason), message);
    }

    public void PurchaseFailed(string reason, string? message = null) =>
        Send("purchase_failed", () => [.. Context(), ("reason", reason), ("message", message ?? "no_message")]);

    public void SendProcessPurchaseStatus(string status) => Send("process_purchase_status", () => [("status", status)]);

    [Hears("ResponseLuckySpinPurchase")]
    public void ObserveResponseLuckySpinPurchase() => isLuckySpin = true;

    [Hears("DeferredPurchaseValidationSucceeded")]
    public void ObserveDeferredPurchaseValidationSucceeded() => isPurchaseDeferred = PurchaseDetails.IsDeferred;

    [Hears("PurchaseAnswered")]
    public void CheckAndSendIAPResponseData()
    {
        if (!PurchaseDetails.IsValidationSuccess) Send("purchase_failed", Context);
        else if (!IsPlayerTester.Value) PurchaseCompleted();
        isLuckySpin = isPurchaseDeferred = false;
    }

    [Hears("ResponseIAPCoinShopPurchase")]
    public void BuyChestWithCoin() => Send("coin_shop_chest", () =>
    [
        ("chest_type", PurchaseDetails.CurrencyStoreProduct!.GenericId), ("coin", PlayerCoin.Value),
        ("previous_coin", PlayerCoin.PreviousValue),
        ("coin_spent", PlayerCoin.PreviousValue - PlayerCoin.Value), Level,
    ]);

    private static string NameOf(PurchaseFailureReason reason) => reason switch
    {
        PurchaseFailureReason.PurchasingUnavailable => "purchasing_unavailable",
        PurchaseFailureReason.ExistingPurchasePending => "existing_purchase_pending",
        PurchaseFailureReason.ProductUnavailable => "product_unavailable",
        PurchaseFailureReason.SignatureInvalid => "signature_invalid",
        PurchaseFailureReason.PaymentDeclined => "payment_declined",
        PurchaseFailureReason.DuplicateTransaction => "duplicate_transaction",
        PurchaseFailureReason.Unknown => "unknown",
        _ => "no_reason",
    };

    private void PurchaseCompleted()
    {
        string token = PurchaseDetails.Payload;
        Send("purchase", () =>
        [
            ("package", Offer.Id), ("price", Offer.StoreProduct!.GenericPrice), Level, ("purchase_count", PlayerTotalPurchaseCount.Value),
            ("placement", LadderType == null ? Offer.Name : "ladder"), ("ladder_type", LadderType),
            ("queue", AnalyticsManager.CheckActiveQueue()),
            ("is_lucky_spin", isLuckySpin ? 1 : 0), ("is_deferred", isPurchaseDeferred ? 1 : 0),
            ("transaction_id", PurchaseDetails.TransactionId),
            ("purchase_token", token[..Math.Min(token.Length, LongestToken)]), .. Picks(),
        ]);
        Attribute("af_purchase", () =>
            [("af_currency", "USD"), ("af_revenue", StoreTiers.TagOf(Offer.StoreProduct!.GenericPrice)), ("af_quantity", "1")]);
        Guard(() => AttributeMilestones(Offer.StoreProduct!));
    }

    private IEnumerable<(string, EventValue)> Picks()
    {
        if (!Offer.IsPersonalized) yield break;
        foreach (var (cell, position) in Offer.SelectedPersonalizedRewards.Index())
        {
            var pick = Offer.PersonalizedRewards[cell].ContainedRewards[position];
            yield return ($"personalizedRewardName{cell}", pick.Name);
            yield return ($"personalizedRewardValue{cell}", pick.Value);
        }
    }

    private void AttributeMilestones(StoreProduct tier)
    {
        TotalPurchasePoint.ApplyChange((int)tier.GenericPrice);
        if (TotalPurchasePoint.Value / 10 > TotalPurchasePoint.PreviousValue / 10)
            Attribute($"purchase_count_{TotalPurchasePoint.Value / 10 * 10}");
        if (tier.ProductId.Split('_') is [_, var tag and ("4.99" or "11.99" or "14.99" or "19.99" or "39.99" or "99.99"), ..])
            Attribute($"purchase_{(int)double.Parse(tag, CultureInfo.InvariantCulture) + 1}_special");
    }

    /// <summary>What analytics should know about the player when his purchase has failed.</summary>
    private (string, EventValue)[] Context()
    {
        long goal = LiveEventConfig.Missions.Count > LiveEventConfig.CurrentMissionIndex ? LiveEventConfig.CurrentPointGoal : 0;
        var miniGame = AnalyticsManager.GetLastMiniGameInfo();
        return
        [
            ("package", Offer.StoreProduct?.ProductId), Level, ("placement", LadderType ?? Offer.Name),
            ("live_event_progress", goal == 0 ? 0 : LiveEventConfig.CurrentPoint / goal),
            ("live_event_remaining_time", LiveEventConfig.CountdownData.RemainingTimeCountdown),
            ("tournament_rank", TournamentConfig.Rank),
            ("tournament_remaining_time", TournamentConfig.CountdownData.RemainingTimeCountdown),
            ("meta_progress", AnalyticsManager.CalculateUpgradedItems()), ("last_mini_game_name", miniGame.Name),
            ("last_mini_game_mission", miniGame.Mission), ("last_mini_game_progress", miniGame.Progress),
            ("last_mini_game_mission_limit", miniGame.MissionLimit), ("queue", AnalyticsManager.CheckActiveQueue()),
        ];
    }
}
