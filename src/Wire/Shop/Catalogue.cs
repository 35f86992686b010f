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

    /// <summary>The ids of what he can still have from the merchant. The reply that brought the merchant told the rest.</summary>
    public List<string>? MerchantOffers { get; set; }
}

public sealed class IapConfigV7Dto
{
    public ShopCouponDto? ShopCoupon { get; set; }

    /// <summary>What is shown to a player who asks because his energy is gone. Null at other times.</summary>
    public List<string>? QueueOutOfEnergy { get; set; }

    [JsonRequired]
    public List<IapProductDto> IapProducts { get; set; } = [];
}

/// <summary>One thing that money buys. The catalogue always comes whole: what it leaves out is no longer sold.</summary>
public sealed class IapProductDto
{
    /// <summary>The type of the products that pay for the steps of ladders.</summary>
    public const string LadderType = "ladder";

    public string Id { get; set; } = "";

    /// <summary>Where the game shows it: the name of its PlayerProduct.</summary>
    public string? PlacementId { get; set; }
    public string? Type { get; set; }

    /// <summary>The price tier.</summary>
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
    /// All that its price brings. Whoever shows, names or delivers it asks here. "Choices" are positions in the cells of a custom offer.
    /// </summary>
    public List<RewardDataObject> Goods(params List<int> choices) =>
    [
        .. ((CouponContent is [_, ..] ? CouponContent : Content) ?? []).Select(item =>
            new RewardDataObject(item.Name!, item.Value + (FirstPurchaseOffer?.Find(bonus => bonus.Name == item.Name)?.Value ?? 0))),
        .. ExtraContent ?? [], .. Offer?.Content ?? [],
        .. (CustomOffer?.Cells ?? []).Zip(choices, (cell, choice) => cell.Choices![choice]),
    ];
}

/// <summary>The bonus with which an offer is advertised.</summary>
public sealed class OfferDto
{
    public int Type { get; set; }
    public int Percent { get; set; }
    public List<RewardDataObject>? Content { get; set; }
}

/// <summary>The player picks one reward in each cell.</summary>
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

    /// <summary>When the next one comes.</summary>
    public long? EndOfDay { get; set; }
    public List<RewardDataObject>? Rewards { get; set; }
    public string? OfferId { get; set; }
}

public sealed record FreePackClaimResponse(bool IsSuccess, DailyFreeOffer? DailyFreeOffer, StateDto? State);

public sealed record MerchantPurchaseBody([property: JsonPropertyName("pendingMerchantId")] string MerchantId);

public sealed record PurchaseMerchantResponseDto(bool IsSuccess, StateDto? State);
