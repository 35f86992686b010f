using Bistro.Engine;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>The purchase in progress, and how it ended.</summary>
public sealed class PurchaseDetails : Asset
{
    /// <summary>One of PurchaseStatus, from the server's last reply.</summary>
    public int Status;

    /// <summary>The store's token and its order id.</summary>
    public string Payload = "", TransactionId = "";

    public bool IsValidationSuccess;

    /// <summary>The order was paid some time ago, and the screen on which it was made is gone.</summary>
    public bool IsLate;

    /// <summary>The money itself came late. An order that only a restart interrupted was paid at once.</summary>
    public bool IsDeferred;

    /// <summary>The order has been made, and waits for its money.</summary>
    public bool IsPutOff;

    /// <summary>A copy of the offer, made when the purchase started.</summary>
    public PlayerProduct? PlayerProduct;

    public CurrencyStoreProduct? CurrencyStoreProduct;
    public PurchaseFailureReason PurchaseFailStatus;
}

/// <summary>The last reply that validated a purchase.</summary>
public sealed class IapResponseData : Asset
{
    public PurchaseV7ResponseDto Value { get; set; } = new();

    /// <summary>The party grid reads its section of the purchase replies here.</summary>
    public Action<PartyGameDto>? ParsePartyGame { get; set; }
}
