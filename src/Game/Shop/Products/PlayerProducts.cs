using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>Every offer that the features have declared with Feature.Product.</summary>
public sealed class PlayerProducts : Asset
{
    /// <summary>All offers, by the names (placements) under which the server's catalogue lists their products.</summary>
    public Dictionary<string, PlayerProduct> AllPlayerProducts { get; } = [];

    /// <summary>The price tiers of the ladders' steps, by the server's product id. No entry is ever removed.</summary>
    public Dictionary<string, StoreProduct> LadderStoreProductsById { get; } = [];
}

/// <summary>The products that each offer popup sells, by the popup's identifier. A popup that sells only one takes the first.</summary>
public sealed class PlayerProductsHolder : Table<StringVariable, List<PlayerProduct>>;

/// <summary>Something that players buy with coins.</summary>
public sealed class CurrencyStoreProduct : Asset
{
    public string GenericId = "", PriceCurrency = "coin";
    public double Price;
    public int Order;

    /// <summary>What the player gets for his coins. Null until the server has listed it.</summary>
    public RewardData? Rewards;
}

public sealed class CurrencyStoreProducts : Asset
{
    /// <summary>Everything that coins buy, by the server's name, in the order of the shop's rows.</summary>
    public OrderedDictionary<string, CurrencyStoreProduct> CoinProducts { get; } = [];
}

/// <summary>What all team mates get when a member buys the team's offer.</summary>
public sealed class ProductBonusGift : Asset
{
    public RewardData? BonusRewards;
}
