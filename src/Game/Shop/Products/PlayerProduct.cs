using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Social;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>One offer for money. Its name is its placement, under which the server's catalogue lists what the offer sells.</summary>
public class PlayerProduct : Config
{
    public TieredRewardConfig TieredRewardConfig = null!;

    /// <summary>The server's id of the product that this offer sells now.</summary>
    public string Id = "";

    public StoreProductLabel StoreProductLabel;
    public bool IsLimited;
    public int Limit, Bought, Order;

    /// <summary>Whether the offer has an end, to which its countdown runs.</summary>
    public bool HaveCooldown;

    public Offer PlayerProductOffer = new();

    public RewardData Rewards = new(), ExtraRewards = new(), FirstPurchaseRewards = new(), CouponRewards = new();

    /// <summary>Whether the player picks one reward from each cell of PersonalizedRewards.</summary>
    public bool IsPersonalized;

    /// <summary>How many rewards each cell must offer that the player doesn't have yet. With fewer, the offer isn't shown.</summary>
    public int MinSelectablePersonalizedRewardAmount;

    /// <summary>The index of the reward that the player has picked in each cell.</summary>
    public List<int> SelectedPersonalizedRewards = [];

    public OrderedDictionary<int, RewardData> PersonalizedRewards = [];

    /// <summary>
    /// Whether the feature shows a successful purchase in its own way, as by a wheel, and brings the rewards. No result popup is shown.
    /// </summary>
    public bool ShowsSuccessItself;

    /// <summary>The price tier of the product that this offer sells now. Null if the store doesn't sell the product.</summary>
    public StoreProduct? StoreProduct { get => field ?? StoreProducts.GetValueOrDefault(Id) ?? UnlistedStoreProduct; set; }

    /// <summary>The price tier of a product that the catalogue doesn't list. If this is null, such a product isn't sold.</summary>
    public StoreProduct? UnlistedStoreProduct { get; init; }

    /// <summary>The price tiers of all products that the server has listed for this offer, by their ids.</summary>
    public Dictionary<string, StoreProduct> StoreProducts { get; init; } = [];

    /// <summary>All products that the server has listed for this offer, by their ids.</summary>
    public Dictionary<string, IapProductDto> Listed { get; set; } = [];

    /// <summary>Everything that the purchase brings, with the rewards that the player has picked.</summary>
    public RewardData Goods =>
        Listed.GetValueOrDefault(Id) is { } product ? new(null, 0, product.Goods(SelectedPersonalizedRewards)) : Rewards;

    /// <summary>The price as the buy button shows it. Empty if the offer has no price tier.</summary>
    public string PriceText => StoreProduct?.LocalizedPriceString ?? "";

    public override bool GetAvailability() => ShouldEnable();

    public virtual bool ShouldEnable() => IsAvailable && !IsLimitReached() && IsPersonalizedRewardsEnough();

    public bool IsLimitReached() => IsLimited && Bought >= Limit;

    public bool IsPersonalizedRewardsEnough() => !IsPersonalized || PersonalizedRewards.Values.All(
        cell => cell.ContainedRewards.Count(TieredRewardConfig.IsRewardClaimable) >= MinSelectablePersonalizedRewardAmount);

    /// <summary>Chooses the product that is sold now. This is only for offers for which the server lists several products.</summary>
    public void Choose(string? id) => (Id, StoreProduct) = (id ?? "", null);

    /// <summary>The bonus that is advertised with an offer.</summary>
    public sealed class Offer
    {
        public int Type, AddPercent, AddAmount, Discount;
        public double Price;
        public RewardData BundledOfferItems = new();
    }
}

/// <summary>An offer that only members of a team can see.</summary>
public sealed class TeamPlayerProduct : PlayerProduct
{
    public TeamConfig TeamConfig = null!;

    public override bool ShouldEnable() => base.ShouldEnable() && TeamConfig.IsInTeam;
}

/// <summary>An offer that a feature fills in by itself, because the server's catalogue doesn't have it.</summary>
public sealed class PlayerStoreProduct : Config
{
    public string PackageGenericId = "";
    public bool IsActive, HasCountdown, IsPurchasable, IsLimited, HasOffer;
    public long Countdown;
    public int Limit, Bought, Order;
    public PlayerProduct.Offer ProductOffer = new();
    public StoreProduct? StoreProduct;
    public RewardData Rewards = new(), ExtraRewards = new(), FirstPurchaseRewards = new(), CouponRewards = new();

    public override bool GetAvailability() => ShouldEnable();
    public bool ShouldEnable() => IsAvailableAndPurchasable() && !IsLimitReached();
    public bool IsAvailableAndPurchasable() => IsActive && IsPurchasable;
    public bool IsLimitReached() => IsLimited && Bought >= Limit;
}
