using Bistro.Engine;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>The purchase in progress, and how it ended.</summary>
public sealed class PurchaseDetails : Asset
{
    /// <summary>The server's last decision about the purchase, as one of PurchaseStatus.</summary>
    public int Status;

    /// <summary>The store's token for the purchase. TransactionId is the number of the order.</summary>
    public string Payload = "", TransactionId = "";

    public bool IsValidationSuccess;

    /// <summary>Whether the order was paid some time ago, so that the screen on which it was made is gone.</summary>
    public bool IsLate;

    /// <summary>Whether the money itself came late. False for an order that was paid at once and then interrupted by a restart.</summary>
    public bool IsDeferred;

    /// <summary>Whether the order has been made, but still waits for its money.</summary>
    public bool IsPutOff;

    /// <summary>A copy of the offer, made when the purchase started.</summary>
    public PlayerProduct? PlayerProduct;

    public CurrencyStoreProduct? CurrencyStoreProduct;
    public PurchaseFailureReason PurchaseFailStatus;
}

/// <summary>The server's last reply that has validated a purchase.</summary>
public sealed class IapResponseData : Asset
{
    public PurchaseV7ResponseDto Value { get; set; } = new();

    /// <summary>Reads the part of a purchase's reply that belongs to the party game. Set by that game.</summary>
    public Action<PartyGameDto>? ParsePartyGame { get; set; }
}
