using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>The server's answers to a purchase. With any answer but Validated, the game gives up the order.</summary>
public static class PurchaseStatus
{
    public const int Unknown = 0, Validated = 1, Refused = 2, Cancelled = 3, FirstPending = 4, LastPending = 6;
}

public sealed class ShopPurchaseV7RequestBody
{
    public int DeviceType { get; set; }
    public string? PurchaseToken { get; set; }
    public string? ProductId { get; set; }
    public string? TransactionId { get; set; }

    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public bool? IsLuckySpin { get; set; }

    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public CustomOfferForm? CustomOffer { get; set; }

    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public string? LadderId { get; set; }
}

/// <summary>What the player has picked in a custom offer: one position for each cell.</summary>
public sealed record CustomOfferForm([property: JsonPropertyName("choices")] List<int> Choices);

/// <summary>What the replies of all purchase routes have in common.</summary>
public abstract class PurchaseResponse
{
    /// <summary>The server's decision about the purchase, as a value of PurchaseStatus.</summary>
    [JsonRequired]
    public int Status { get; set; }
    public ProductDto? Product { get; set; }
    public PlayerPurchaseCountsDto? PlayerPurchaseCounts { get; set; }
    public ShopCouponDto? ShopCoupon { get; set; }
    public List<IapProductDto>? IapProducts { get; set; }
    public StateDto? State { get; set; }
}

public sealed class PurchaseV7ResponseDto : PurchaseResponse
{
    public bool IsSuccess { get; set; }
    public LuckySpinResult? LuckySpinResult { get; set; }
    public LuckySpinDto? LuckySpin { get; set; }
    [JsonPropertyName("tamberlyParty")]
    public PartyGameDto? PartyGame { get; set; }
    public PiggyBankDto? PiggyBank { get; set; }
    public SuperSpinProductMetadataDto? Metadata { get; set; }
}

public sealed class PurchaseLadderV7ResponseDto : PurchaseResponse
{
    public bool IsPurchaseSuccess { get; set; }
    public bool IsStepSuccess { get; set; }
    public int CurrentStep { get; set; }
    public int CurrentMission { get; set; }
    public int CurrentPoints { get; set; }
    public string? LadderId { get; set; }
    public int LadderType { get; set; }
}

/// <summary>The product that was bought.</summary>
public sealed class ProductDto
{
    public string? Id { get; set; }
    public string? PlacementId { get; set; }
    public string? Type { get; set; }
    public List<RewardDataObject>? Rewards { get; set; }
    public SuperSpinProductMetadataDto? Metadata { get; set; }
}

/// <summary>The spin of the gold wheel that the player has bought, and the slice where it stops.</summary>
public sealed class SuperSpinProductMetadataDto
{
    public DailySpinItemDto? Item { get; set; }
    public bool IsSuccess { get; set; }
    public long NextDailySpin { get; set; }
}

public sealed record LuckySpinResult(int RewardIndex, int Multiplier);

/// <summary>The lucky spin that is for sale. Its ProductId is the placement of the product.</summary>
public sealed record LuckySpinDto(string ProductId, List<int> WheelValues);

public sealed record PlayerPurchaseCountsDto(int TotalPurchases, int DailyPurchases);
