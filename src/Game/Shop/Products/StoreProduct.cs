using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>One price tier of the store, which all offers of this price share. It can be bought any number of times.</summary>
public sealed class StoreProduct(string productId, double genericPrice)
{
    public string ProductId => productId;

    /// <summary>The price in US dollars, for reports and for when the store doesn't answer.</summary>
    public double GenericPrice => genericPrice;

    public decimal LocalizedPrice { get; private set; }
    public string LocalizedPriceString { get; private set; } = "";
    public string IsoCurrencyCode { get; private set; } = "";
    public string LocalizedTitle { get; private set; } = "";
    public string LocalizedDescription { get; private set; } = "";

    /// <summary>Whether the store has described this price tier since the program was started. Only then can it be bought.</summary>
    public bool IsInitialized { get; set; }

    public bool IsCached { get; set; }
    public DateTime CacheEndOfLife { get; set; }

    public void SetDetails(string? priceText, decimal price, string? currency, string? title, string? description)
    {
        LocalizedPriceString = priceText ?? "";
        LocalizedPrice = price;
        IsoCurrencyCode = currency ?? "";
        (LocalizedTitle, LocalizedDescription) = (title ?? "", description ?? "");
    }

    public void SetPlaceholderDetails()
    {
        SetDetails($"${StoreTiers.TagOf(genericPrice)}", StoreTiers.MoneyOf(genericPrice), "USD", "Generic Product",
            "Generic product to handle transactions.");
        IsInitialized = true;
    }
}

/// <summary>All price tiers of the store.</summary>
public sealed class StoreProducts : Asset
{
    /// <summary>The price tiers, the cheapest first.</summary>
    public List<StoreProduct> TieredProducts { get; } = [];

    public Dictionary<string, StoreProduct> AllProducts { get; } = [];

    public void AddTiers(string prefix)
    {
        foreach (double price in StoreTiers.Prices)
        {
            var tier = new StoreProduct(StoreTiers.IdOf(price, prefix), price);
            if (AllProducts.TryAdd(tier.ProductId, tier)) TieredProducts.Add(tier);
        }
    }
}
