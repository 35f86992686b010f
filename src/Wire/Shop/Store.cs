using System.Globalization;
using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// The store sells prices, not goods: every offer of the game is paid through one of these tiers.
public static class StoreTiers
{
    /// What the local server's ids begin with.
    public const string LocalPrefix = "com.example.bistro";

    /// In US dollars.
    public static readonly double[] Prices =
    [
        0.99, 1.99, 2.49, 2.99, 3.49, 3.99, 4.99, 5.99, 6.99, 7.99, 8.99, 9.99, 10.99, 11.99, 12.99, 13.99, 14.99, 15.99, 16.99, 17.99,
        19.99, 22.99, 23.99, 24.99, 27.99, 29.99, 31.99, 32.99, 34.99, 35.99, 39.99, 49.99, 59.99, 74.99, 99.99,
    ];

    public static string IdOf(double price, string prefix = LocalPrefix) => $"{prefix}.tamberlypack_{TagOf(price)}";

    public static string TagOf(double price) => price.ToString(CultureInfo.InvariantCulture);
}

public enum StoreOrderState
{
    /// The payer has put it off. There is no receipt yet.
    Waiting,

    /// It keeps its receipt until the game confirms it.
    Paid,
    Finished,
    Refunded,
}

/// Asks for the prices of these tiers.
public sealed record StoreProductsRequest(List<string> Ids);

/// The note comes back with the order: it tells the game what was bought, whatever has become of its own files.
public sealed record StoreOrderRequest(string Tier, bool PaysLater = false, string? Note = null);

public sealed record StoreConfirmRequest(string OrderId);

public sealed record StoreProductDto(string Id, string PriceText, decimal Price, string Currency, string Title, string Description);

public sealed record StoreOrderDto(string OrderId, string Tier, StoreOrderState State, string? Receipt, string? Note);

/// The store's answer to every request.
public sealed class StoreReply
{
    /// Those asked for that it knows.
    public List<StoreProductDto> Products { get; set; } = [];

    /// All of the account that wait or are paid.
    public List<StoreOrderDto> OpenOrders { get; set; } = [];

    /// The order that this request has opened; null when the tier has an open one already.
    public string? NewOrderId { get; set; }
}

/// A receipt is three objects, each written as a text into the one around it.
public sealed record AndroidReceipt([property: JsonPropertyName("Payload")] string Payload)
{
    public static string Write(AndroidReceiptItems items) =>
        WireJson.Write(new AndroidReceipt(WireJson.Write(new ReceiptPayload(WireJson.Write(items)))));

    public static AndroidReceiptItems Read(string receipt) =>
        WireJson.Read<AndroidReceiptItems>(WireJson.Read<ReceiptPayload>(WireJson.Read<AndroidReceipt>(receipt).Payload).Json);
}

public sealed record ReceiptPayload(string Json);

public sealed record AndroidReceiptItems(string OrderId, string PurchaseToken);
