using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>
/// A product that is sold for money. Placement is the name of the offer in the game, which shows the product there. Price is one of
/// StoreTiers.Prices.
/// </summary>
public sealed record Product(string Id, string Placement, double Price)
{
    public List<RewardDataObject> Content { get; init; } = [];

    /// <summary>Goods that the game shows beside the product's content. The player gets them too.</summary>
    public List<RewardDataObject>? Extra { get; init; }

    /// <summary>The bonus that the game advertises with this product. The player gets its goods too.</summary>
    public OfferDto? Bonus { get; init; }

    /// <summary>The goods that are delivered in place of the content while a coupon runs.</summary>
    public List<RewardDataObject>? WithCoupon { get; init; }

    /// <summary>The goods that the player gets in addition if this is his first order.</summary>
    public List<RewardDataObject>? FirstPurchaseBonus { get; init; }

    /// <summary>Whether the product contains more because of a coupon or the player's first order. Buying it uses up both.</summary>
    public bool HoldsBonuses { get; init; }

    /// <summary>The lists from which the player picks one reward each, or null if there is nothing to pick.</summary>
    public List<List<RewardDataObject>>? Choices { get; init; }

    /// <summary>The id of the offer's current run. The limit on purchases begins anew with each run.</summary>
    public string? OfferId { get; init; }

    /// <summary>How many times the product can be bought, or 0 if there is no limit.</summary>
    public int Limit { get; init; }

    /// <summary>When the offer ends, or 0 if it doesn't.</summary>
    public long EndsAt { get; init; }

    /// <summary>The position of the product's row in the shop, or of its icon, among the others.</summary>
    public int Order { get; init; }

    /// <summary>The name with which the product's feature has called Rulebook.Sell. The catalogue sets it.</summary>
    public string Kind { get; init; } = "";
}

/// <summary>A paid order that is being delivered to the player.</summary>
public sealed class Sale(Product product, ShopPurchaseV7RequestBody request, long orderedAt)
{
    public Product Product => product;
    public ShopPurchaseV7RequestBody Request => request;
    public long OrderedAt => orderedAt;

    /// <summary>The goods to deliver, including the player's picks. The reply lists what they are after the delivery.</summary>
    public List<RewardDataObject> Rewards { get; } = [];

    // What a wheel has drawn, or the purchase has unlocked. If the game asks again, it gets the same answer.
    public SuperSpinProductMetadataDto? Metadata { get; set; }
    public LuckySpinResult? LuckySpinResult { get; set; }
    public LuckySpinDto? LuckySpin { get; set; }
}

/// <summary>What the server has delivered for a purchase token. A repeated request for the token gets the same answer.</summary>
public sealed record Delivery(ProductDto Product, LuckySpinResult? LuckySpinResult);

/// <summary>Delivers a paid order. To have the money refunded, it returns false before it changes anything.</summary>
public delegate bool Deliver(Turn turn, Sale sale);

internal sealed record Seller(Func<Turn, IEnumerable<Product>> Products, Deliver Deliver);
