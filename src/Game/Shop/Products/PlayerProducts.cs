using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// Every offer that the features have declared with Feature.Product.
public sealed class PlayerProducts : Asset
{
    /// By placement.
    public Dictionary<string, PlayerProduct> AllPlayerProducts { get; } = [];

    /// The tiers of ladders' steps by the server's product id. It only grows.
    public Dictionary<string, StoreProduct> LadderStoreProductsById { get; } = [];
}

/// What each offer popup sells, by the popup's identifier. One with a single offer shows the first.
public sealed class PlayerProductsHolder : Table<StringVariable, List<PlayerProduct>>;

/// Something that coins buy.
public sealed class CurrencyStoreProduct : Asset
{
    public string GenericId = "", PriceCurrency = "coin";
    public double Price;
    public int Order;

    /// Null until the server has listed it.
    public RewardData? Rewards;
}

public sealed class CurrencyStoreProducts : Asset
{
    /// By the server's name, in the order of the shop's rows.
    public OrderedDictionary<string, CurrencyStoreProduct> CoinProducts { get; } = [];
}

/// What the team mates get when a member buys the team's offer.
public sealed class ProductBonusGift : Asset
{
    public RewardData? BonusRewards;
}
