using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>One price tier of the store, shared by all offers that cost as much. Every one of them is used up by its purchase.</summary>
public sealed class StoreProduct(string productId, double genericPrice)
{
    public string ProductId => productId;

    /// <summary>In US dollars, for reports and for when the store doesn't answer.</summary>
    public double GenericPrice => genericPrice;

    public decimal LocalizedPrice { get; private set; }
    public string LocalizedPriceString { get; private set; } = "";
    public string IsoCurrencyCode { get; private set; } = "";
    public string LocalizedTitle { get; private set; } = "";
    public string LocalizedDescription { get; private set; } = "";

    /// <summary>The details are of this run. A purchase needs that; to show a price, IsCached will do.</summary>
    public bool IsInitialized { get; set; }

    public bool IsCached { get; set; }
    public DateTime CacheEndOfLife { get; set; }

    public void SetDetails(string? priceText, decimal price, string? currency, string? title, string? description)
    {
        (LocalizedPriceString, LocalizedPrice, IsoCurrencyCode) = (priceText ?? "", price, currency ?? "");
        (LocalizedTitle, LocalizedDescription) = (title ?? "", description ?? "");
    }

    public void SetPlaceholderDetails()
    {
        SetDetails($"${StoreTiers.TagOf(genericPrice)}", StoreTiers.MoneyOf(genericPrice), "USD", "Generic Product",
            "Generic product to handle transactions.");
        IsInitialized = true;
    }
}

/// <summary>The store's catalogue.</summary>
public sealed class StoreProducts : Asset
{
    /// <summary>The cheapest first.</summary>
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
