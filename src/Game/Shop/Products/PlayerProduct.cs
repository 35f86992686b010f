using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Social;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>One offer as the game presents it. Its name is the placement under which the server's catalogue fills it.</summary>
public class PlayerProduct : Config
{
    public TieredRewardConfig TieredRewardConfig = null!;

    /// <summary>The server's name for what is sold here now.</summary>
    public string Id = "";

    public StoreProductLabel StoreProductLabel;
    public bool IsLimited;
    public int Limit, Bought, Order;

    /// <summary>The offer has an end, to which its countdown runs.</summary>
    public bool HaveCooldown;

    public Offer PlayerProductOffer = new();

    public RewardData Rewards = new(), ExtraRewards = new(), FirstPurchaseRewards = new(), CouponRewards = new();

    /// <summary>The player picks one reward from each of PersonalizedRewards.</summary>
    public bool IsPersonalized;

    /// <summary>With fewer things that the player lacks in any cell, the offer isn't shown.</summary>
    public int MinSelectablePersonalizedRewardAmount;

    /// <summary>One position for each cell.</summary>
    public List<int> SelectedPersonalizedRewards = [];

    public OrderedDictionary<int, RewardData> PersonalizedRewards = [];

    /// <summary>
    /// Its feature has a show of its own for a success, such as a wheel, and then brings the rewards. No result popup covers it.
    /// </summary>
    public bool ShowsSuccessItself;

    /// <summary>
    /// The price tier through which it is bought. A feature that chooses its product may do so before the catalogue has come.
    /// </summary>
    public StoreProduct? StoreProduct { get => field ?? StoreProducts.GetValueOrDefault(Id) ?? UnlistedStoreProduct; set; }

    /// <summary>The tier of a product that the catalogue doesn't list. Without one it isn't sold.</summary>
    public StoreProduct? UnlistedStoreProduct { get; init; }

    /// <summary>The tiers of all products that the server has listed for this placement, by their ids.</summary>
    public Dictionary<string, StoreProduct> StoreProducts { get; init; } = [];

    /// <summary>Those products.</summary>
    public Dictionary<string, IapProductDto> Listed { get; set; } = [];

    /// <summary>All that the purchase brings, with what the player has picked.</summary>
    public RewardData Goods =>
        Listed.GetValueOrDefault(Id) is { } product ? new(null, 0, product.Goods(SelectedPersonalizedRewards)) : Rewards;

    /// <summary>For its button.</summary>
    public string PriceText => StoreProduct?.LocalizedPriceString ?? "";

    public override bool GetAvailability() => ShouldEnable();

    public virtual bool ShouldEnable() => IsAvailable && !IsLimitReached() && IsPersonalizedRewardsEnough();

    public bool IsLimitReached() => IsLimited && Bought >= Limit;

    public bool IsPersonalizedRewardsEnough() => !IsPersonalized || PersonalizedRewards.Values.All(
        cell => cell.ContainedRewards.Count(TieredRewardConfig.IsRewardClaimable) >= MinSelectablePersonalizedRewardAmount);

    /// <summary>For a placement with several products, of which its feature says which one is sold.</summary>
    public void Choose(string? id) => (Id, StoreProduct) = (id ?? "", null);

    /// <summary>The advertised bonus.</summary>
    public sealed class Offer
    {
        public int Type, AddPercent, AddAmount, Discount;
        public double Price;
        public RewardData BundledOfferItems = new();
    }
}

/// <summary>Shown only to the members of a team.</summary>
public sealed class TeamPlayerProduct : PlayerProduct
{
    public TeamConfig TeamConfig = null!;

    public override bool ShouldEnable() => base.ShouldEnable() && TeamConfig.IsInTeam;
}

/// <summary>An offer that a feature fills in by itself: the server's catalogue doesn't know it.</summary>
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
