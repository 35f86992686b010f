using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Social;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// One offer as the game presents it. Its name is the placement under which the server's catalogue fills it.
public class PlayerProduct : Config
{
    public TieredRewardConfig TieredRewardConfig = null!;

    /// The server's name for what is sold here now.
    public string Id = "";

    public StoreProductLabel StoreProductLabel;
    public bool IsLimited;
    public int Limit, Bought, Order;

    /// The offer has an end, to which its countdown runs.
    public bool HaveCooldown;

    public Offer PlayerProductOffer = new();

    /// The price tier through which it is bought.
    public StoreProduct? StoreProduct;

    public RewardData Rewards = new(), ExtraRewards = new(), FirstPurchaseRewards = new(), CouponRewards = new();

    /// The player picks one reward from each of PersonalizedRewards.
    public bool IsPersonalized;

    /// With fewer things that the player lacks in any cell, the offer isn't shown.
    public int MinSelectablePersonalizedRewardAmount;

    /// One position for each cell.
    public List<int> SelectedPersonalizedRewards = [];

    public OrderedDictionary<int, RewardData> PersonalizedRewards = [];

    /// Its feature has a show of its own for a success, such as a wheel, and then brings the rewards. No result popup covers it.
    public bool ShowsSuccessItself;

    /// The tiers of all products that the server has listed for this placement, by their ids.
    public Dictionary<string, StoreProduct> StoreProducts { get; } = [];

    /// For its button.
    public string PriceText => StoreProduct?.LocalizedPriceString ?? "";

    public override bool GetAvailability() => ShouldEnable();

    public virtual bool ShouldEnable() => IsAvailable && !IsLimitReached() && IsPersonalizedRewardsEnough();

    public bool IsLimitReached() => IsLimited && Bought >= Limit;

    public bool IsPersonalizedRewardsEnough() => !IsPersonalized || PersonalizedRewards.Values.All(
        cell => cell.ContainedRewards.Count(TieredRewardConfig.IsRewardClaimable) >= MinSelectablePersonalizedRewardAmount);

    /// For a placement with several products, of which its feature says which one is sold.
    public void Choose(string? id) => (Id, StoreProduct) = (id ?? "", StoreProducts.GetValueOrDefault(id ?? ""));

    /// The advertised bonus.
    public sealed class Offer
    {
        public int Type, AddPercent, AddAmount, Discount;
        public double Price;
        public RewardData BundledOfferItems = new();
    }
}

/// Shown only to the members of a team.
public sealed class TeamPlayerProduct : PlayerProduct
{
    public TeamConfig TeamConfig = null!;

    public override bool ShouldEnable() => base.ShouldEnable() && TeamConfig.IsInTeam;
}

/// An offer that a feature fills in by itself: the server's catalogue doesn't know it.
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
