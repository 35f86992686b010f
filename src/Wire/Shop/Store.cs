using System.Globalization;
using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>The prices that the store can charge. Each offer of the game is paid as one of these price tiers.</summary>
public static class StoreTiers
{
    /// <summary>The beginning of the ids that the local server gives to the price tiers.</summary>
    public const string LocalPrefix = "com.example.bistro";

    /// <summary>The price of each tier in US dollars.</summary>
    public static readonly double[] Prices =
    [
        0.99, 1.99, 2.49, 2.99, 3.49, 3.99, 4.99, 5.99, 6.99, 7.99, 8.99, 9.99, 10.99, 11.99, 12.99, 13.99, 14.99, 15.99, 16.99, 17.99,
        19.99, 22.99, 23.99, 24.99, 27.99, 29.99, 31.99, 32.99, 34.99, 35.99, 39.99, 49.99, 59.99, 74.99, 99.99,
    ];

    /// <summary>What each player of a friends' server can spend in 30 days, in dollars.</summary>
    public const int PocketMoney = 100;

    public static string IdOf(double price, string prefix = LocalPrefix) => $"{prefix}.tamberlypack_{TagOf(price)}";

    public static string TagOf(double price) => price.ToString(CultureInfo.InvariantCulture);

    /// <summary>The price as money, rounded to the cent. From .NET 11 on, a plain conversion turns 99.99 into 99.9899999999999….</summary>
    public static decimal MoneyOf(double price) => Math.Round((decimal)price, 2);
}

public enum StoreOrderState
{
    /// <summary>The player pays later. There is no receipt yet.</summary>
    Waiting,

    /// <summary>The order is paid. It keeps its receipt until the game confirms it.</summary>
    Paid,
    Finished,
    Refunded,
}

/// <summary>Asks the store what these price tiers cost.</summary>
public sealed record StoreProductsRequest(List<string> Ids);

/// <summary>Opens an order. The store returns the note with it, so that the game knows what was bought even without its files.</summary>
public sealed record StoreOrderRequest(string Tier, bool PaysLater = false, string? Note = null);

public sealed record StoreConfirmRequest(string OrderId);

public sealed record StoreProductDto(string Id, string PriceText, decimal Price, string Currency, string Title, string Description);

public sealed record StoreOrderDto(string OrderId, string Tier, StoreOrderState State, string? Receipt, string? Note);

/// <summary>The store's answer to every request.</summary>
public sealed class StoreReply
{
    /// <summary>The requested price tiers, without those that the store doesn't know.</summary>
    public List<StoreProductDto> Products { get; set; } = [];

    /// <summary>All orders of the account that wait for payment, or are paid and not yet confirmed.</summary>
    public List<StoreOrderDto> OpenOrders { get; set; } = [];

    /// <summary>The order that this request has opened. Null if the tier has an open order already, or money is missing.</summary>
    public string? NewOrderId { get; set; }

    /// <summary>How many dollars the account can still spend. Null if it can pay for everything.</summary>
    public decimal? MoneyLeft { get; set; }
}

/// <summary>A receipt of the store. It is three objects, each written as a text into the one around it.</summary>
public sealed record AndroidReceipt([property: JsonPropertyName("Payload")] string Payload)
{
    public static string Write(AndroidReceiptItems items) =>
        WireJson.Write(new AndroidReceipt(WireJson.Write(new ReceiptPayload(WireJson.Write(items)))));

    public static AndroidReceiptItems Read(string receipt) =>
        WireJson.Read<AndroidReceiptItems>(WireJson.Read<ReceiptPayload>(WireJson.Read<AndroidReceipt>(receipt).Payload).Json);
}

public sealed record ReceiptPayload(string Json);

public sealed record AndroidReceiptItems(string OrderId, string PurchaseToken);
