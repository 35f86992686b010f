using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>
/// One thing that money buys. The placement is the name of the client's PlayerProduct, the price one of StoreTiers.Prices.
/// It is saved with every order of its price, and delivered as it stood then.
/// </summary>
public sealed record Product(string Id, string Placement, double Price)
{
    public List<RewardDataObject> Content { get; init; } = [];

    /// <summary>Shown beside the content, and delivered with it.</summary>
    public List<RewardDataObject>? Extra { get; init; }

    /// <summary>The advertised bonus. Its content is delivered too.</summary>
    public OfferDto? Bonus { get; init; }

    /// <summary>Delivered in place of the content.</summary>
    public List<RewardDataObject>? WithCoupon { get; init; }

    /// <summary>Delivered with the content.</summary>
    public List<RewardDataObject>? FirstPurchaseBonus { get; init; }

    /// <summary>It brings more by the coupon or as the player's first order, and uses both up. See RowBonuses.</summary>
    public bool HoldsBonuses { get; init; }

    /// <summary>The player picks one reward from each of these cells.</summary>
    public List<List<RewardDataObject>>? Choices { get; init; }

    /// <summary>Names this run of the offer: its purchases are counted anew for each.</summary>
    public string? OfferId { get; init; }

    /// <summary>How often it can be bought; 0 for no limit.</summary>
    public int Limit { get; init; }

    /// <summary>0 for no end.</summary>
    public long EndsAt { get; init; }

    /// <summary>Of its row or its icon.</summary>
    public int Order { get; init; }

    /// <summary>The name under which its feature has called Rulebook.Sell. The catalogue fills it in.</summary>
    public string Kind { get; init; } = "";
}

/// <summary>A paid order on its way to the player.</summary>
public sealed class Sale(Product product, ShopPurchaseV7RequestBody request, long orderedAt)
{
    public Product Product => product;
    public ShopPurchaseV7RequestBody Request => request;
    public long OrderedAt => orderedAt;

    /// <summary>All that the product promised, with the player's picks. The reply names what stands here in the end.</summary>
    public List<RewardDataObject> Rewards { get; } = [];

    // What a wheel has drawn, or the purchase has brought along. A repeated validation gets it again.
    public SuperSpinProductMetadataDto? Metadata { get; set; }
    public LuckySpinResult? LuckySpinResult { get; set; }
    public LuckySpinDto? LuckySpin { get; set; }
}

/// <summary>What a used token was answered.</summary>
public sealed record Delivery(ProductDto Product, LuckySpinResult? LuckySpinResult);

/// <summary>Hands over what was paid for. False, before anything is changed, has the money refunded.</summary>
public delegate bool Deliver(Turn turn, Sale sale);

internal sealed record Seller(Func<Turn, IEnumerable<Product>> Products, Deliver Deliver);
