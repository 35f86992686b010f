using Bistro.Engine;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// The purchase in progress, and how it ended.
public sealed class PurchaseDetails : Asset
{
    /// One of PurchaseStatus, from the server's last reply.
    public int Status;

    /// The store's token and its order id.
    public string Payload = "", TransactionId = "";

    public bool IsValidationSuccess;

    /// The order was paid some time ago, and the screen on which it was made is gone.
    public bool IsLate;

    /// A copy of the offer, made when the purchase started.
    public PlayerProduct? PlayerProduct;

    public CurrencyStoreProduct? CurrencyStoreProduct;
    public PurchaseFailureReason PurchaseFailStatus;
}

/// The last reply that validated a purchase.
public sealed class IapResponseData : Asset
{
    public PurchaseV7ResponseDto Value { get; set; } = new();

    /// The party grid reads its section of the purchase replies here.
    public Action<TamberlyPartyDto>? ParseTamberlyParty { get; set; }
}
