using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// One thing that money buys. The placement is the name of the client's PlayerProduct, the price one of StoreTiers.Prices.
/// It is saved with every order of its price, and delivered as it stood then.
public sealed record Product(string Id, string Placement, double Price)
{
    public List<RewardDataObject> Content { get; init; } = [];

    /// Shown beside the content, and delivered with it.
    public List<RewardDataObject>? Extra { get; init; }

    /// The advertised bonus. Its content is delivered too.
    public OfferDto? Bonus { get; init; }

    /// Delivered in place of the content.
    public List<RewardDataObject>? WithCoupon { get; init; }

    /// Shown as the bonus of the first purchase. Who sells it delivers it, since only one purchase can be the first.
    public List<RewardDataObject>? FirstPurchaseBonus { get; init; }

    /// The player picks one reward from each of these cells.
    public List<List<RewardDataObject>>? Choices { get; init; }

    /// Names this run of the offer: its purchases are counted anew for each.
    public string? OfferId { get; init; }

    /// How often it can be bought; 0 for no limit.
    public int Limit { get; init; }

    /// 0 for no end.
    public long EndsAt { get; init; }

    /// Of its row or its icon.
    public int Order { get; init; }

    /// The name under which its feature has called Rulebook.Sell. The catalogue fills it in.
    public string Kind { get; init; } = "";
}

/// A paid order on its way to the player.
public sealed class Sale(Product product, ShopPurchaseV7RequestBody request, long orderedAt)
{
    public Product Product => product;
    public ShopPurchaseV7RequestBody Request => request;
    public long OrderedAt => orderedAt;

    /// All that the product promised, with the player's picks. The reply names what stands here in the end.
    public List<RewardDataObject> Rewards { get; } = [];

    // What a wheel has drawn, or the purchase has brought along. A repeated validation gets it again.
    public SuperSpinProductMetadataDto? Metadata { get; set; }
    public LuckySpinResult? LuckySpinResult { get; set; }
    public LuckySpinDto? LuckySpin { get; set; }
}

/// What a used token was answered.
public sealed record Delivery(ProductDto Product, LuckySpinResult? LuckySpinResult);

/// Hands over what was paid for. False, before anything is changed, has the money refunded.
public delegate bool Deliver(Turn turn, Sale sale);

internal sealed record Seller(Func<Turn, IEnumerable<Product>> Products, Deliver Deliver);
