using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>Every offer that the features have declared with Feature.Product.</summary>
public sealed class PlayerProducts : Asset
{
    /// <summary>By placement.</summary>
    public Dictionary<string, PlayerProduct> AllPlayerProducts { get; } = [];

    /// <summary>The tiers of ladders' steps by the server's product id. It only grows.</summary>
    public Dictionary<string, StoreProduct> LadderStoreProductsById { get; } = [];
}

/// <summary>What each offer popup sells, by the popup's identifier. One with a single offer shows the first.</summary>
public sealed class PlayerProductsHolder : Table<StringVariable, List<PlayerProduct>>;

/// <summary>Something that coins buy.</summary>
public sealed class CurrencyStoreProduct : Asset
{
    public string GenericId = "", PriceCurrency = "coin";
    public double Price;
    public int Order;

    /// <summary>Null until the server has listed it.</summary>
    public RewardData? Rewards;
}

public sealed class CurrencyStoreProducts : Asset
{
    /// <summary>By the server's name, in the order of the shop's rows.</summary>
    public OrderedDictionary<string, CurrencyStoreProduct> CoinProducts { get; } = [];
}

/// <summary>What the team mates get when a member buys the team's offer.</summary>
public sealed class ProductBonusGift : Asset
{
    public RewardData? BonusRewards;
}
