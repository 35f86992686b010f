using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>Why the store has sold nothing.</summary>
public enum PurchaseFailureReason
{
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown,
}

/// <summary>Called by the store to tell the game about its orders.</summary>
public interface IStoreListener
{
    /// <summary>Called with a paid order. Returns true if the order is finished. If not, the store sends it again at every start.</summary>
    bool ProcessPurchase(StoreOrderDto order);

    /// <summary>Called when the player pays later. The order comes to ProcessPurchase when he has paid.</summary>
    void OnDeferredPurchase(string productId);

    void OnPurchaseFailed(string productId, PurchaseFailureReason reason, string? message);
}

/// <summary>
/// Stands in for the platform's store. Its orders are kept by our own game server, which takes no money. Other servers don't know these
/// requests, so nothing is sold there.
/// </summary>
public sealed class StoreService : StandIn
{
    private const float LookAgainSeconds = 5;

    public ServerConnection ServerConnection = null!;
    public StringVariable PlayerId = null!, Jwt = null!;

    private readonly HashSet<string> delivered = [], confirmed = [];
    private IStoreListener listener = null!;
    private bool isSelling, isLookDue;

    /// <summary>The price tiers that can be bought, by their ids.</summary>
    public Dictionary<string, StoreProductDto> Products { get; } = [];

    /// <summary>The store's orders that wait for their money, and the paid ones that the game hasn't confirmed yet.</summary>
    public List<StoreOrderDto> OpenOrders { get; private set; } = [];

    /// <summary>How much the player can still spend, in dollars. Null if he can pay for everything.</summary>
    private decimal? moneyLeft;

    /// <summary>Starts the store. Paid orders of earlier runs are delivered after "ready" was called.</summary>
    public void Start(List<string> ids, IStoreListener storeListener, Action ready, Action<string> failed)
    {
        listener = storeListener;
        FetchAdditionalProducts(ids, ready, failed);
    }

    public void FetchAdditionalProducts(List<string> ids, Action fetched, Action<string> failed) =>
        Call("products", new StoreProductsRequest(ids), failed: failed, answered: reply =>
        {
            foreach (var product in reply.Products) Products[product.Id] = product;
            fetched();
        });

    /// <summary>Asks the player to pay. The sheet shows the name, or the goods if that is null. The note stays with the order.</summary>
    public void InitiatePurchase(string productId, string note, string? name, RewardData goods)
    {
        if (OpenOrders.Exists(order => order.Tier == productId))
        {
            Later(() => listener.OnPurchaseFailed(productId, PurchaseFailureReason.ExistingPurchasePending, null));
            return;
        }
        isSelling = true;
        // The money grows again with time, so the last known amount may be too old.
        if (moneyLeft == null) Ask();
        else Call("orders", body: null, _ => Ask(), failed: _ => Ask());

        void Ask() => ServiceSheet.Show(
            Game, new StoreSheet(Products[productId], moneyLeft, name, goods, answer => TakeAnswer(answer, productId, note)));
    }

    public void ConfirmPendingPurchase(string orderId)
    {
        confirmed.Add(orderId);
        OpenOrders.RemoveAll(order => order.OrderId == orderId);
        Call("confirm", new StoreConfirmRequest(orderId), failed: _ => Later(() => ConfirmPendingPurchase(orderId), LookAgainSeconds));
    }

    private void TakeAnswer(StoreAnswer answer, string productId, string note)
    {
        if (answer == StoreAnswer.Cancel && moneyLeft < Products[productId].Price) Fail(productId, PurchaseFailureReason.PaymentDeclined);
        else if (answer == StoreAnswer.Cancel) Fail(productId, PurchaseFailureReason.UserCancelled);
        else if (answer == StoreAnswer.Decline) Fail(productId, PurchaseFailureReason.PaymentDeclined, "The card was declined");
        else Order(new(productId, answer == StoreAnswer.PayLater, note));
    }

    private void Order(StoreOrderRequest order) => Call("order", order, reply => TakeOrder(order.Tier, reply), failed: message =>
    {
        // The order may have been made all the same.
        LookAgain();
        Fail(order.Tier, PurchaseFailureReason.Unknown, message);
    });

    private void TakeOrder(string productId, StoreReply reply)
    {
        isSelling = false;
        var order = OpenOrders.Find(open => open.OrderId == reply.NewOrderId);
        if (order == null) Fail(productId, OpenOrders.Exists(open => open.Tier == productId)
            ? PurchaseFailureReason.ExistingPurchasePending : PurchaseFailureReason.PaymentDeclined);
        else if (order.State == StoreOrderState.Waiting) listener.OnDeferredPurchase(productId);
        else Deliver(order);
    }

    private void Fail(string productId, PurchaseFailureReason reason, string? message = null)
    {
        isSelling = false;
        listener.OnPurchaseFailed(productId, reason, message);
    }

    private void Call(string path, object? body, Action<StoreReply>? answered = null, Action<string>? failed = null)
    {
        if (ServerConnection.IsServerOurs) Run(Calling(path, body, answered, failed));
        else Later(() => failed?.Invoke("There is no store"));
    }

    private IEnumerator<Wait> Calling(string path, object? body, Action<StoreReply>? answered, Action<string>? failed)
    {
        var call = ServerConnection.Send($"store/{PlayerId.Value}/{path}", body, Jwt.Value);
        yield return Wait.Frame;
        foreach (var wait in call.WaitForEnd()) yield return wait;
        if (call.Result.ReadOrNull<StoreReply>() is not { OpenOrders: not null, Products: not null } reply)
        {
            failed?.Invoke("The store doesn't answer");
            yield break;
        }
        (OpenOrders, moneyLeft) = (reply.OpenOrders.FindAll(order => !confirmed.Contains(order.OrderId)), reply.MoneyLeft);
        answered?.Invoke(reply);
        DeliverWhatIsPaid();
    }

    /// <summary>
    /// Delivers the paid orders to the game. While the player buys, this waits, as he would get the goods of an old order.
    /// </summary>
    private void DeliverWhatIsPaid()
    {
        if (!isSelling)
            foreach (var order in OpenOrders.FindAll(order => order.State == StoreOrderState.Paid)) Deliver(order);
        if (OpenOrders.Exists(order => !delivered.Contains(order.OrderId))) LookAgain();
    }

    private void Deliver(StoreOrderDto order)
    {
        if (delivered.Add(order.OrderId) && listener.ProcessPurchase(order)) ConfirmPendingPurchase(order.OrderId);
    }

    private void LookAgain()
    {
        if (isLookDue) return;
        isLookDue = true;
        Later(Look, LookAgainSeconds);
    }

    private void Look()
    {
        isLookDue = false;
        Call("orders", body: null, failed: _ => LookAgain());
    }
}
