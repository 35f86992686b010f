using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// Buys with the game's own money: chests for coins, the merchant's wares for diamonds. The goods come as pending rewards.
public sealed class WebHardCurrencyManager : HttpClientBase
{
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public IntVariable SelectedPurchasedChestAmount = null!;
    public StringVariable PurchasedMerchant = null!;
    public BoolVariable IsMerchantPurchaseSuccess = null!;
    public GameEvent ResponseIAPCoinShopPurchase = null!, ResponsePendingMerchantPurchase = null!, UpdateTopBarCoin = null!;

    [Hears("RequestIAPCoinShopPurchase")]
    public void RequestCoinShopPurchase() => BuyWithCoins("buy");

    [Hears("RequestMultipleIAPCoinShopPurchase")]
    public void RequestMultipleCoinShopPurchase() => BuyWithCoins($"buy/{SelectedPurchasedChestAmount.Value}");

    [Hears("RequestPendingMerchantPurchase")]
    public void RequestMerchantPurchase()
    {
        string path = $"merchant/{Segment(PurchasedMerchant.Value)}/pay";
        LockStateController.PreserveCurrentLockStates(this, LockTypes.WebRequest, requestWaitingCircle: true);
        string body = WireJson.Write(new MerchantPurchaseBody(PurchasedMerchant.Value));
        SendPostRequest(path, ApiVersion, body, isSequential: true, ResponseHandlerMerchantPurchase);
    }

    /// An id comes from a reply, and must not lead to another route.
    private static string Segment(string? id) => PathSegment(id ?? "") ?? throw new ArgumentException($"\"{id}\" is no id", nameof(id));

    private void BuyWithCoins(string action)
    {
        string path = $"coin-shop/{Segment(PurchaseDetails.CurrencyStoreProduct?.GenericId)}/{action}";
        LockStateController.PreserveCurrentLockStates(this, LockTypes.WebRequest, requestWaitingCircle: true);
        SendGetRequest(path, ApiVersion, isSequential: true, ResponseHandlerCoinShopPurchase);
    }

    private void ResponseHandlerCoinShopPurchase(ServerReply answer)
    {
        try
        {
            PlayerStateHandler.Apply(answer.Read<CoinShopBuyResponseDto>().State);
        }
        finally
        {
            LockStateController.RestorePreservedLockStates(this);
            UpdateTopBarCoin.Raise();
            ResponseIAPCoinShopPurchase.Raise();
        }
    }

    private void ResponseHandlerMerchantPurchase(ServerReply answer)
    {
        var reply = answer.Read<PurchaseMerchantResponseDto>();
        IsMerchantPurchaseSuccess.Value = reply.IsSuccess;
        PlayerStateHandler.Apply(reply.State);
        ResponsePendingMerchantPurchase.Raise();
        LockStateController.RestorePreservedLockStates(this);
    }
}
