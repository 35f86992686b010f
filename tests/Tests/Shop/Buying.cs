using Bistro.GameServer.Shop;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Shop;

/// <summary>How tests of everything that sells pay for it.</summary>
internal static class Buying
{
    /// <summary>Answers the store's sheet, which a tap on a price has just asked for.</summary>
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

    /// <summary>Pays, validates and confirms, as the game would.</summary>
    public static PurchaseV7ResponseDto Buy(this ServerPlayer player, double price, string productId)
    {
        var order = player.Order(price);
        var reply = player.Validate(order, productId);
        player.Post<StoreReply>("store/confirm", Store.Version, new StoreConfirmRequest(order.OrderId));
        return reply;
    }

    /// <summary>Gives the token also of an order that has no receipt yet.</summary>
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
