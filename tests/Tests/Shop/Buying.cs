using Bistro.GameServer.Shop;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Shop;

/// <summary>Buys things for tests, whatever sells them.</summary>
internal static class Buying
{
    /// <summary>Taps a button on the store's payment sheet, which comes up after a tap on a price.</summary>
    public static void AnswerStore(this TestGame game, string button = "StorePay")
    {
        game.Advance(0.4);
        game.Tap(button);
        game.Advance(0.8);
    }

    public static void ClosePurchaseResult(this TestGame game)
    {
        game.Tap(((Game.Ui.Notice)game.Find("PurchaseResult")).Button);
        game.Advance(0.5);
    }

    /// <summary>
    /// Buys a product in the steps that the game takes: it orders and pays, sends the receipt to the server, which delivers the goods, and
    /// confirms that it has them.
    /// </summary>
    public static PurchaseV7ResponseDto Buy(this ServerPlayer player, double price, string productId)
    {
        var order = player.Order(price);
        var reply = player.Validate(order, productId);
        player.Post<StoreReply>("store/confirm", Store.Version, new StoreConfirmRequest(order.OrderId));
        return reply;
    }

    /// <summary>
    /// Orders something for this price and returns the receipt. If the player pays later, the real store would give him none yet, but a
    /// test may want to show it all the same.
    /// </summary>
    public static AndroidReceiptItems Order(this ServerPlayer player, double price, bool paysLater = false)
    {
        string id =
            player.Post<StoreReply>("store/order", Store.Version, new StoreOrderRequest(StoreTiers.IdOf(price), paysLater)).NewOrderId!;
        return new(id, player.Act(turn => Store.OrdersOf(turn).Single(order => order.Id == id).Token));
    }

    public static PurchaseV7ResponseDto Validate(this ServerPlayer player, AndroidReceiptItems order, string productId,
        CustomOfferForm? picks = null) =>
        player.Post<PurchaseV7ResponseDto>("shop/purchase", 7, new ShopPurchaseV7RequestBody
        {
            ProductId = productId, TransactionId = order.OrderId, PurchaseToken = order.PurchaseToken, CustomOffer = picks,
        });
}
