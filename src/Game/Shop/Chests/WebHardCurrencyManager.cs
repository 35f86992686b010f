using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>
/// Buys things for the game's own money: chests for coins, and the merchant's wares for diamonds. The goods come as pending rewards.
/// </summary>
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
        IsMerchantPurchaseSuccess.Value = false;
        string path = $"merchant/{Segment(PurchasedMerchant.Value)}/pay";
        string body = WireJson.Write(new MerchantPurchaseBody(PurchasedMerchant.Value));
        SendPostRequest(path, ApiVersion, body, isSequential: true, LockUntilTaken<PurchaseMerchantResponseDto>(
            LockTypes.WebRequest, ResponseHandlerMerchantPurchase, ResponsePendingMerchantPurchase, showsCircle: true));
    }

    /// <summary>Returns the id as a part of a request's path. Throws an exception if the id would change the rest of the path.</summary>
    private static string Segment(string? id) => PathSegment(id ?? "") ?? throw new ArgumentException($"\"{id}\" is no id", nameof(id));

    private void BuyWithCoins(string action)
    {
        string path = $"coin-shop/{Segment(PurchaseDetails.CurrencyStoreProduct?.GenericId)}/{action}";
        SendGetRequest(path, ApiVersion, isSequential: true, LockUntilTaken<CoinShopBuyResponseDto>(
            LockTypes.WebRequest, ResponseHandlerCoinShopPurchase, ResponseIAPCoinShopPurchase, showsCircle: true));
    }

    private void ResponseHandlerCoinShopPurchase(CoinShopBuyResponseDto reply)
    {
        PlayerStateHandler.Apply(reply.State);
        UpdateTopBarCoin.Raise();
    }

    private void ResponseHandlerMerchantPurchase(PurchaseMerchantResponseDto reply)
    {
        IsMerchantPurchaseSuccess.Value = reply.IsSuccess;
        PlayerStateHandler.Apply(reply.State);
    }
}
