/*
 * Turns the paid order in PurchaseDetails into a validation request and spreads the server's reply
 * over configs, player state and events. StoreManager fills PurchaseDetails and raises
 * RequestIAPPurchase; the offer's label then picks the request body and a reply handler. When the
 * reply arrives, Send records the status, runs the handler, releases the lock and raises the event
 * that the handler returned. The handler raises the verdict on its way, and StoreManager closes
 * the order when it hears that. A reply that can't be parsed never reaches a handler, so no
 * verdict is raised.
 */
using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.MiniGames;
using Bistro.Wire;
using static Bistro.Game.Shop.StoreProductLabel;

namespace Bistro.Game.Shop;

/// <summary>
/// Has the server validate a paid order, and applies the reply. How this is done depends on the offer's label: each feature takes the parts
/// of the reply that matter to it, and has an event of its own at the end.
/// </summary>
public sealed class WebIAPManager : HttpClientBase
{
    private const string PurchaseApiPath = "shop/purchase", LadderApiPath = "shop/purchase/ladder";
    private const int PurchaseApiVersion = 7;

    public PlayerStateHandler PlayerStateHandler = null!;
    public ShopConfigReader ShopConfigReader = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public IapResponseData IapResponseData = null!;
    public PlayerProducts PlayerProducts = null!;
    public IntVariable PlayerTotalPurchaseCount = null!;
    public LuckySpinConfig LuckySpinConfig = null!;
    public PiggyBankConfig PiggyBankConfig = null!;
    public DailySpinData DailySpinData = null!;
    public AchievementConfig ProgressPackConfig = null!, GoldenPassConfig = null!;
    public LadderConfigReader LadderConfigReader = null!;
    public StringVariable CurrentLadderId = null!;
    public BoolVariable IsLadderStepSuccess = null!;
    /// <summary>
    /// StoreManager hears these three. Either verdict makes it confirm the order at the store,
    /// while ResetCurrentPurchaseOngoing only ends its busy state.
    /// </summary>
    public GameEvent IAPValidationSucceeded = null!, IAPValidationFailed = null!, ResetCurrentPurchaseOngoing = null!;
    public GameEvent ResponseIAPPurchase = null!, ResponseLuckySpinPurchase = null!, ResponseDailySpinWheelPurchase = null!;
    public GameEvent ResponseIAPPurchasePiggyBank = null!, ResponseIAPPurchasePartyGame = null!, ResponseIAPPurchaseLadderStep = null!;
    public GameEvent ResponseIAPPurchaseProgressPack = null!, ResponseIAPPurchaseProgressMultipack = null!;
    public GameEvent ResponseIAPPurchaseGoldenPass = null!;

    /// <summary>Raised after every reply about a purchase, as the last event, whether the purchase is valid or not.</summary>
    public GameEvent PurchaseAnswered = null!;

    /// <summary>Raised when the reply can't be read. The order stays open and is validated again later.</summary>
    public GameEvent PurchaseFailed = null!;

    /// <summary>
    /// Must be set before RequestIAPPurchase is raised. It is a clone made by StoreManager, so
    /// changes to it don't reach the catalogue.
    /// </summary>
    private PlayerProduct Offer => PurchaseDetails.PlayerProduct!;

    [Hears("RequestIAPPurchase")]
    public void SendPurchaseRequest()
    {
        // The lock is held in this object's name, apart from the one that StoreManager holds in
        // its own name and releases after raising the request.
        LockStateController.Lock(this, LockTypes.WebRequest, requestWaitingCircle: true, typeDefault: false);
        switch (Offer.StoreProductLabel)
        {
            case MiniGamePartyGame: Send(BodyWithLuckySpin(), ResponseHandlerPartyGamePurchase); break;
            case MiniGameDailySpin: Send(BodyWithLuckySpin(), ResponseHandlerSuperSpinPurchase); break;
            case OfferPiggyBank: Send(BodyWithLuckySpin(), ResponseHandlerPiggyBankPurchase); break;
            case OfferProgressMultipack: Send(Body(), ResponseHandlerProgressMultipackPurchase); break;
            case OfferProgressPack: Send(Body(), ResponseHandlerProgressPackPurchase); break;
            case SeasonPassGoldenPass: Send(Body(), ResponseHandlerGoldenPassPurchase); break;
            case OfferLadder: RequestLadderStepPurchase(); break;
            default: RequestPurchase(); break;
        }
    }

    private void RequestPurchase()
    {
        // The body has to be built before the flag is cleared below, because it copies
        // LuckySpinConfig.IsAvailable. The reply decides in TakeLuckySpin whether a spin is
        // available again.
        var body = BodyWithLuckySpin();
        body.CustomOffer = Offer.IsPersonalized ? new(Offer.SelectedPersonalizedRewards) : null;
        LuckySpinConfig.IsAvailable = false;
        Send(body, PurchaseResponseHandler);
    }

    private void RequestLadderStepPurchase()
    {
        var body = Body();
        // For an order paid earlier, StoreManager has put the ladder of that time back into
        // CurrentLadderId before the request.
        body.LadderId = CurrentLadderId.Value;
        Send<PurchaseLadderV7ResponseDto>(LadderApiPath, body, ResponseHandlerLadderStepPurchase);
    }

    private ShopPurchaseV7RequestBody Body() =>
        new() { ProductId = Offer.Id, TransactionId = PurchaseDetails.TransactionId, PurchaseToken = PurchaseDetails.Payload };

    private ShopPurchaseV7RequestBody BodyWithLuckySpin()
    {
        var body = Body();
        body.IsLuckySpin = LuckySpinConfig.IsAvailable;
        return body;
    }

    private void Send(ShopPurchaseV7RequestBody body, Func<PurchaseV7ResponseDto, GameEvent?> take) => Send(PurchaseApiPath, body, take);

    /// <summary>Sends a purchase for validation. Take applies the reply and returns the event that is raised then.</summary>
    private void Send<T>(string path, ShopPurchaseV7RequestBody body, Func<T, GameEvent?> take) where T : PurchaseResponse =>
        SendPostRequest(path, PurchaseApiVersion, WireJson.Write(body), isSequential: true, answer =>
        {
            // Throws if the reply is unreadable, and then nothing below runs. The status must be
            // stored before the handler is called, since the handlers and RaiseVerdict go by
            // IsValidationSuccess and not by the reply's own success flag.
            var reply = ReadOrLeavePending<T>(answer);
            (PurchaseDetails.Status, PurchaseDetails.IsValidationSuccess) = (reply.Status, reply.Status == PurchaseStatus.Validated);
            var end = take(reply);
            LockStateController.Unlock(this);
            // Null after a refused daily spin; PurchaseAnswered is raised even so.
            end?.Raise();
            PurchaseAnswered.Raise();
        });

    /// <summary>
    /// Raises no verdict on a parsing error, because StoreManager would confirm the order at the
    /// store on either one. Unconfirmed, the order can be found among the open ones and sent again.
    /// </summary>
    private T ReadOrLeavePending<T>(ServerReply answer)
    {
        try
        {
            return answer.Read<T>();
        }
        catch (JsonException)
        {
            PurchaseDetails.PurchaseFailStatus = Platform.PurchaseFailureReason.ExistingPurchasePending;
            // Comes before PurchaseFailed, so that StoreManager is no longer validating when the
            // listeners of that event run.
            ResetCurrentPurchaseOngoing.Raise();
            PurchaseFailed.Raise();
            // Keeps the callback in Send from going on to the handler without a reply.
            throw;
        }
    }

    private GameEvent PurchaseResponseHandler(PurchaseV7ResponseDto reply)
    {
        // Has to precede the shop config: it adds one to the offer's count, and a catalogue in the
        // reply then overwrites that with the server's number. The other way round, the purchase
        // would be counted twice.
        RaiseVerdict(reply);
        ShopConfigReader.CheckAndParseShopConfig(reply.IapProducts);
        TakeParty(reply);
        PiggyBankConfig.ParseInPassing(reply.PiggyBank);
        TakeStateAndCount(reply);
        ShopConfigReader.CheckAndParseCouponConfig(reply.ShopCoupon);
        TakeLuckySpin(reply);
        return reply.LuckySpinResult == null ? ResponseIAPPurchase : ResponseLuckySpinPurchase;
    }

    private void TakeLuckySpin(PurchaseV7ResponseDto reply)
    {
        // True only for an offered spin without a result. A reply with both LuckySpin and
        // LuckySpinResult gives false, as does one with neither, but the wheel values are still
        // taken from the former.
        LuckySpinConfig.IsAvailable = reply is { LuckySpin: not null, LuckySpinResult: null };
        if (reply.LuckySpin is { } offer)
        {
            LuckySpinConfig.ProductID = offer.ProductId;
            LuckySpinConfig.SetWheelValues(offer.WheelValues ?? []);
            // An unknown or missing id keeps the product that was set before.
            LuckySpinConfig.PlayerProduct =
                PlayerProducts.AllPlayerProducts.GetValueOrDefault(offer.ProductId ?? "") ?? LuckySpinConfig.PlayerProduct;
        }
        if (reply.LuckySpinResult is { } result)
            (LuckySpinConfig.RewardIndex, LuckySpinConfig.Multiplier) = (result.RewardIndex, result.Multiplier);
    }

    private GameEvent ResponseHandlerPartyGamePurchase(PurchaseV7ResponseDto reply) =>
        TakePartyOrPiggyBank(reply, ResponseIAPPurchasePartyGame);

    private GameEvent ResponseHandlerPiggyBankPurchase(PurchaseV7ResponseDto reply) =>
        TakePartyOrPiggyBank(reply, ResponseIAPPurchasePiggyBank);

    private GameEvent ResponseHandlerProgressMultipackPurchase(PurchaseV7ResponseDto reply) =>
        TakePass(reply, null, ResponseIAPPurchaseProgressMultipack);

    private GameEvent ResponseHandlerProgressPackPurchase(PurchaseV7ResponseDto reply) =>
        TakePass(reply, ProgressPackConfig, ResponseIAPPurchaseProgressPack);

    private GameEvent ResponseHandlerGoldenPassPurchase(PurchaseV7ResponseDto reply) =>
        TakePass(reply, GoldenPassConfig, ResponseIAPPurchaseGoldenPass);

    private GameEvent TakePartyOrPiggyBank(PurchaseV7ResponseDto reply, GameEvent end)
    {
        // Empties the earlier reply, as RaiseVerdict stores a new one only for a valid purchase.
        // After a refusal, listeners thus find no rewards of a previous order here.
        IapResponseData.Value = new();
        RaiseVerdict(reply);
        ShopConfigReader.CheckAndParseShopConfig(reply.IapProducts);
        TakeParty(reply);
        PiggyBankConfig.ParsePlayerPiggyBankConfig(reply.PiggyBank);
        TakeStateAndCount(reply);
        return end;
    }

    /// <summary>Applies the purchase of a pass. If it is refused, a pass that was paid before stays paid.</summary>
    private GameEvent TakePass(PurchaseV7ResponseDto reply, AchievementConfig? pass, GameEvent end)
    {
        // Only ever sets the flag, and does so before the verdict, so that its listeners see the
        // pass as paid. The multipack passes null and changes no pass.
        if (PurchaseDetails.IsValidationSuccess) pass?.IsPaid = true;
        pass?.SetCollectibleAmount();
        RaiseVerdict(reply);
        TakeStateAndCount(reply);
        return end;
    }

    private GameEvent? ResponseHandlerSuperSpinPurchase(PurchaseV7ResponseDto reply)
    {
        IapResponseData.Value = new();
        RaiseVerdict(reply);
        // A refused spin stops here: catalogue, player state and wheel stay as they were, and
        // there is no event of its own.
        if (!PurchaseDetails.IsValidationSuccess) return null;
        ShopConfigReader.CheckAndParseShopConfig(reply.IapProducts);
        TakeStateAndCount(reply);
        DailySpinData.TakeGoldSpin(reply.Product?.Metadata);
        return ResponseDailySpinWheelPurchase;
    }

    private GameEvent ResponseHandlerLadderStepPurchase(PurchaseLadderV7ResponseDto reply)
    {
        // Copies the ladder's reply into the common type, which RaiseVerdict needs to store it in
        // IapResponseData. Parts that a ladder reply lacks, such as LuckySpin and PartyGame, stay
        // unset.
        RaiseVerdict(new()
        {
            IsSuccess = reply.IsPurchaseSuccess, Status = reply.Status, Product = reply.Product, State = reply.State,
            PlayerPurchaseCounts = reply.PlayerPurchaseCounts, ShopCoupon = reply.ShopCoupon, IapProducts = reply.IapProducts,
        });
        TakeStateAndCount(reply);
        // Separate from the verdict: the payment is judged by Status, the ladder step by this
        // flag.
        IsLadderStepSuccess.Value = reply.IsStepSuccess;
        LadderConfigReader.ApplyStepResult(new()
        {
            LadderId = reply.LadderId, LadderType = reply.LadderType, CurrentStep = reply.CurrentStep,
            CurrentMission = reply.CurrentMission, CurrentPoints = reply.CurrentPoints,
        });
        ShopConfigReader.CheckAndParseShopConfig(reply.IapProducts);
        return ResponseIAPPurchaseLadderStep;
    }

    /// <summary>
    /// Call it once per reply, since each call counts a valid purchase and closes the order. The
    /// reply is stored and counted before the event, so that listeners can read both.
    /// </summary>
    private void RaiseVerdict(PurchaseV7ResponseDto reply)
    {
        if (PurchaseDetails.IsValidationSuccess)
        {
            IapResponseData.Value = reply;
            CountPurchase();
        }
        (PurchaseDetails.IsValidationSuccess ? IAPValidationSucceeded : IAPValidationFailed).Raise();
    }

    /// <summary>Counts the purchase of this offer. If the reply brings the catalogue, the number in there replaces this one.</summary>
    private void CountPurchase()
    {
        // Counts on the catalogue's entry, not on the clone in PurchaseDetails. An offer that has
        // left the catalogue isn't counted.
        if (PlayerProducts.AllPlayerProducts.TryGetValue(Offer.Name, out var offered)) offered.Bought++;
    }

    private void TakeParty(PurchaseV7ResponseDto reply)
    {
        if (reply.PartyGame != null) IapResponseData.ParsePartyGame?.Invoke(reply.PartyGame);
    }

    private void TakeStateAndCount(PurchaseResponse reply)
    {
        PlayerStateHandler.Apply(reply.State);
        // The server sends a total, not an increase: if it says 12, the value becomes 12 whatever
        // it was. Without counts in the reply, the old total stays.
        if (reply.PlayerPurchaseCounts is { } counts) PlayerTotalPurchaseCount.Value = counts.TotalPurchases;
    }
}
