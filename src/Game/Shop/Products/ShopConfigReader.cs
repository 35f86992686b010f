/*
 * Copies the server's replies into the shop's shared assets, which popups and icons read. For the
 * catalogue, ParseShopConfig first resets all offers and then passes each product with a known
 * price tier through Fill, which calls SetEnd and SetRewards. Only offers that a feature has
 * declared beforehand are found, by their placement. The coupon, the coin shop and the free pack
 * have a method each and don't depend on the catalogue.
 */
using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>Writes what the server sells into the offers, the coupon, the chests and the free pack.</summary>
public sealed class ShopConfigReader : Asset
{
    public PlayerProducts PlayerProducts = null!;
    public StoreProducts StoreProducts = null!;
    public CurrencyStoreProducts CurrencyStoreProducts = null!;
    public CouponConfig CouponConfig = null!;
    public FreePackConfig FreePackConfig = null!;
    public GameEvent RequestConfigShopPrices = null!, ResponseConfigShopPrices = null!;
    public GameEvent CheckCouponForQueue = null!, ResponseCouponConfig = null!;

    public void CheckAndParseShopConfig(List<IapProductDto>? products)
    {
        // Null leaves all offers as they are, whereas an empty list makes them all unavailable.
        if (products == null) return;
        ParseShopConfig(products);
        ResponseConfigShopPrices.Raise();
    }

    /// <summary>Takes over the server's catalogue without raising an event.</summary>
    public void ParseShopConfig(List<IapProductDto> products)
    {
        // An offer that the new catalogue no longer lists thus ends up unavailable.
        ResetIAPProducts();
        foreach (var product in products)
        {
            var tier = StoreProducts.AllProducts.GetValueOrDefault(product.ProductIdGoogle ?? "");
            bool isLadderStep = product.Type == IapProductDto.LadderType;
            if (isLadderStep && (tier == null || !PlayerProducts.LadderStoreProductsById.TryAdd(product.Id, tier))) continue;
            if (!PlayerProducts.AllPlayerProducts.TryGetValue(product.PlacementId ?? "", out var offer)) continue;
            // Has to come before Fill, where SetEnd turns it off again if the offer's end has
            // passed.
            offer.IsAvailable = true;
            if (tier != null) Fill(offer, product, tier);
        }
    }

    public void ResetIAPProducts()
    {
        foreach (var offer in PlayerProducts.AllPlayerProducts.Values)
        {
            offer.IsAvailable = false;
            offer.StoreProducts.Clear();
            offer.Listed = [];
        }
    }

    /// <summary>
    /// Without a coupon the event is raised too, so that listeners learn that it is gone.
    /// </summary>
    public void CheckAndParseCouponConfig(ShopCouponDto? coupon)
    {
        CouponConfig.IsAvailable = coupon is { IsAvailable: true };
        if (coupon is { IsAvailable: true })
        {
            (CouponConfig.ConfigId, CouponConfig.Percent) = (coupon.LiveEventId, coupon.Percent);
            CouponConfig.CountdownData.SetEndTime(coupon.EventEndsAt);
            // Comes after the values are set, since this may raise an event whose listeners read
            // them.
            AnnounceUntilAccepted(coupon.LiveEventId ?? "");
        }
        ResponseCouponConfig.Raise();
    }

    public void ParseCoinShopConfig(CoinShopDto? coinShop)
    {
        // A missing shop or list changes nothing. Names that CoinProducts doesn't have are
        // skipped, not added.
        foreach (var product in coinShop?.Products ?? [])
        {
            if (!CurrencyStoreProducts.CoinProducts.TryGetValue(product.Name, out var article)) continue;
            (article.GenericId, article.Price, article.Order) = (product.Name, product.Price, product.Order);
            article.Rewards = new(null, 0, product.Rewards);
        }
    }

    public void ParseFreePackConfig(DailyFreeOffer? pack)
    {
        FreePackConfig.IsAvailable = pack is { IsAvailable: true };
        // Without a pack only the availability changes. Likewise, a missing id or end below keeps
        // the former value.
        if (pack == null) return;
        (FreePackConfig.IsClaimable, FreePackConfig.Rewards) = (pack.IsClaimable ?? false, new(null, 0, pack.Rewards));
        FreePackConfig.ConfigId = pack.OfferId ?? FreePackConfig.ConfigId;
        if (pack.EndOfDay is not (null or 0)) FreePackConfig.CountdownData.SetEndTime(pack.EndOfDay.Value);
    }

    private static void SetRewards(PlayerProduct offer, IapProductDto product)
    {
        // The id spells out the content: one item "Coins" of 500 in offer "p1" gives
        // "Rewards_1_p1_Coins_500". It uses offer.Id, so Fill must set that first.
        offer.Rewards = product.Content is not { } content ? new() : Copy(
            $"Rewards_{content.Count}_{offer.Id}{string.Concat(content.Select(item => $"_{item.Name}_{item.Value}"))}", content);
        offer.ExtraRewards = Bonus("ExtraRewards", product.ExtraContent);
        offer.CouponRewards = Bonus("CouponRewards", product.CouponContent);
        offer.FirstPurchaseRewards = Bonus("FirstPurchaseRewards", product.FirstPurchaseOffer);

        offer.IsPersonalized = product.CustomOffer?.Cells != null;
        // A new dictionary drops the cells of the previous product. The keys are the cells'
        // positions, from 0.
        offer.PersonalizedRewards = [];
        foreach (var (index, cell) in (product.CustomOffer?.Cells ?? []).Index())
            offer.PersonalizedRewards[index] = new(null, 0, cell.Choices);

        if (product.Offer is not { } bonus) return;
        (offer.PlayerProductOffer.Type, offer.PlayerProductOffer.AddPercent) = (bonus.Type, bonus.Percent);
        offer.PlayerProductOffer.BundledOfferItems = new(null, 0, bonus.Content);

        RewardData Bonus(string kind, List<RewardDataObject>? items) =>
            items is [_, ..] ? Copy($"{kind}_{items.Count - 1}_{offer.Id}", items) : new();

        // Makes new reward objects, so a change to the offer's rewards doesn't reach the product
        // kept in Listed, from which Goods is read.
        static RewardData Copy(string id, List<RewardDataObject> items) =>
            new(id, 0, items.ConvertAll(static item => new RewardDataObject { Name = item.Name, Value = item.Value }));
    }

    private void Fill(PlayerProduct offer, IapProductDto product, StoreProduct tier)
    {
        // Collects the tiers of all products of this placement, among which Choose can later
        // select by id.
        offer.StoreProducts.TryAdd(product.Id, tier);
        bool isChosenByItsFeature = offer.StoreProductLabel
            is StoreProductLabel.MiniGamePartyGame or StoreProductLabel.OfferLadder or StoreProductLabel.OfferPiggyBank;
        // The last product listed for a placement wins here. Offers such as the piggy bank are
        // left out, as PiggyBankConfig selects their product with Choose and the catalogue would
        // overwrite that.
        if (!isChosenByItsFeature) (offer.Id, offer.StoreProduct) = (product.Id, tier);
        (offer.Bought, offer.IsLimited, offer.Limit) = (product.Purchased, product.IsLimited ?? false, product.Limit ?? 0);
        offer.Order = offer.FloatingIconOrder = product.Order;
        offer.ConfigId = product.OfferId ?? offer.ConfigId;
        SetEnd(offer, product.EndTime ?? 0);
        SetRewards(offer, product);
        offer.Listed[product.Id] = product;
    }

    /// <summary>Sets the end of an offer. When it has come, the game asks the server for the next offers.</summary>
    private void SetEnd(PlayerProduct offer, long endTime)
    {
        // An end time of 0 means that the offer has no end, and it then stays available.
        offer.HaveCooldown = endTime != 0;
        if (!offer.HaveCooldown) return;
        offer.SetEndTime(endTime);
        offer.IsAvailable = offer.CountdownData.RemainingTimeCountdown > 0;
        // Each catalogue comes through here, so without clearing, the event would be added again
        // each time and one end would send several requests.
        offer.CountdownData.CountdownEndEvents.Clear();
        offer.CountdownData.CountdownEndEvents.Add(RequestConfigShopPrices);
    }

    private void AnnounceUntilAccepted(string couponId)
    {
        var preferences = Game.Preferences;
        // An accepted coupon stays silent until another id comes. One that isn't accepted is
        // announced with each reply.
        if (preferences.GetProtected(CouponConfig.IdKey, "") == couponId && preferences.GetProtected(CouponConfig.AcceptedKey, false))
            return;
        CheckCouponForQueue.Raise();
        preferences.SetProtected(CouponConfig.IdKey, couponId);
        // The acceptance belongs to the stored id, so a new coupon must not inherit it from the
        // last one.
        preferences.SetProtected(CouponConfig.AcceptedKey, false);
        preferences.Save();
    }
}
