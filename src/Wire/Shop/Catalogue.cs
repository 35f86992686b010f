using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public List<IapProductDto>? IapProducts { get; set; }
    public ShopCouponDto? ShopCoupon { get; set; }
    public CoinShopDto? CoinShop { get; set; }
    public DailyFreeOffer? DailyFreeOffer { get; set; }
}

public sealed partial class InitPlayerV5
{
    public PlayerPurchaseCountConfig? PlayerPurchaseCounts { get; set; }

    /// <summary>The ids of the merchant's offers that the player can still buy. An earlier reply has described them.</summary>
    public List<string>? MerchantOffers { get; set; }
}

public sealed class IapConfigV7Dto
{
    public ShopCouponDto? ShopCoupon { get; set; }

    /// <summary>The popups to show if the player asked for the catalogue because he had no energy left; otherwise null.</summary>
    public List<string>? QueueOutOfEnergy { get; set; }

    [JsonRequired]
    public List<IapProductDto> IapProducts { get; set; } = [];
}

/// <summary>A product that is sold for money. Every reply has all of them: one that is missing is no longer sold.</summary>
public sealed class IapProductDto
{
    /// <summary>The type of the products that pay for the steps of ladders.</summary>
    public const string LadderType = "ladder";

    public string Id { get; set; } = "";

    /// <summary>Where the game shows the product: the name of its PlayerProduct.</summary>
    public string? PlacementId { get; set; }
    public string? Type { get; set; }

    /// <summary>The id of the store's price tier that the product costs.</summary>
    public string? ProductIdGoogle { get; set; }
    public string? ProductIdApple { get; set; }
    public double Price { get; set; }
    public int Order { get; set; }
    public bool? IsLimited { get; set; }
    public int? Limit { get; set; }
    public int Purchased { get; set; }
    public long? EndTime { get; set; }
    public List<RewardDataObject>? Content { get; set; }
    public List<RewardDataObject>? ExtraContent { get; set; }
    public List<RewardDataObject>? CouponContent { get; set; }
    public List<RewardDataObject>? FirstPurchaseOffer { get; set; }
    public string? OfferId { get; set; }
    public OfferDto? Offer { get; set; }
    public CustomOfferDto? CustomOffer { get; set; }

    /// <summary>
    /// All that the player gets for the price, with every bonus. "Choices" are the positions that he has picked in the cells of a custom
    /// offer.
    /// </summary>
    public List<RewardDataObject> Goods(params List<int> choices) =>
    [
        .. ((CouponContent is [_, ..] ? CouponContent : Content) ?? []).Select(item =>
            new RewardDataObject(item.Name!, item.Value + (FirstPurchaseOffer?.Find(bonus => bonus.Name == item.Name)?.Value ?? 0))),
        .. ExtraContent ?? [], .. Offer?.Content ?? [],
        .. (CustomOffer?.Cells ?? []).Zip(choices, (cell, choice) => cell.Choices![choice]),
    ];
}

/// <summary>A bonus that comes with a product, and the percentage that advertises it.</summary>
public sealed class OfferDto
{
    public int Type { get; set; }
    public int Percent { get; set; }
    public List<RewardDataObject>? Content { get; set; }
}

/// <summary>An offer in which the player picks one reward from each cell.</summary>
public sealed record CustomOfferDto(List<CellDto>? Cells);

public sealed record CellDto(List<RewardDataObject>? Choices);

public sealed class ShopCouponDto
{
    public bool IsAvailable { get; set; }
    public string? LiveEventId { get; set; }
    public long EventEndsAt { get; set; }
    public int CouponId { get; set; }
    public int Percent { get; set; }
    public int UsedCount { get; set; }
    public int Limit { get; set; }
}

public sealed record PlayerPurchaseCountConfig(int TotalCount);

public sealed record CoinShopDto(List<CoinShopProductDto>? Products)
{
    public const int MostAtOnce = 10;
}

public sealed record CoinShopProductDto(string Name, int Price, int Order, List<RewardDataObject>? Rewards);

public sealed record CoinShopBuyResponseDto(StateDto? State);

public sealed class DailyFreeOffer
{
    public bool IsAvailable { get; set; }
    public bool? IsClaimable { get; set; }

    /// <summary>When the next free offer comes.</summary>
    public long? EndOfDay { get; set; }
    public List<RewardDataObject>? Rewards { get; set; }
    public string? OfferId { get; set; }
}

public sealed record FreePackClaimResponse(bool IsSuccess, DailyFreeOffer? DailyFreeOffer, StateDto? State);

public sealed record MerchantPurchaseBody([property: JsonPropertyName("pendingMerchantId")] string MerchantId);

public sealed record PurchaseMerchantResponseDto(bool IsSuccess, StateDto? State);
