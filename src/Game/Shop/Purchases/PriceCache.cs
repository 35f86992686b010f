using Bistro.Engine;

namespace Bistro.Game.Shop;

/// <summary>
/// Keeps the store's prices for later runs of the game. An entry lasts 30 days from its first writing, however often it is refreshed.
/// </summary>
public sealed class PriceCache : Asset
{
    private const int CacheExpirationIntervalDay = 30;

    public StoreProducts StoreProducts = null!;

    private OrderedDictionary<string, InternalStoreProduct?> entries = [];

    private StoreFile<InternalStoreProduct> File => new(Game, "StoreProducts.json");
    private DateTime Now => Game.Time.Calendar.GetUtcNow().UtcDateTime;

    /// <summary>Reads the prices that earlier runs have kept. Any thread may call this, as it touches nothing of the game.</summary>
    public OrderedDictionary<string, InternalStoreProduct?>? Read() => File.Read();

    /// <summary>Uses the prices that the store gave in earlier runs of the program, until it has answered in this one.</summary>
    public void Take(OrderedDictionary<string, InternalStoreProduct?>? read)
    {
        if (read == null) return;
        entries = read;
        foreach (var tier in StoreProducts.AllProducts.Values)
        {
            var entry = entries.GetValueOrDefault(tier.ProductId) ?? new(null, null, 0, null, null, null, default);
            tier.SetDetails(
                entry.LocalizedPriceString, entry.LocalizedPrice, entry.IsoCurrencyCode, entry.LocalizedTitle, entry.LocalizedDescription);
            (tier.CacheEndOfLife, tier.IsCached, tier.IsInitialized) = (entry.CacheEndOfLife, entry.CacheEndOfLife > Now, false);
        }
    }

    public void Update(IEnumerable<StoreProduct> tiers)
    {
        foreach (var tier in tiers)
        {
            if (!tier.IsCached) tier.CacheEndOfLife = Now.AddDays(CacheExpirationIntervalDay);
            tier.IsCached |= entries.ContainsKey(tier.ProductId);
            entries[tier.ProductId] = new(
                tier.ProductId, tier.LocalizedPriceString, tier.LocalizedPrice, tier.IsoCurrencyCode, tier.LocalizedTitle,
                tier.LocalizedDescription, tier.CacheEndOfLife);
        }
        File.Write(entries);
    }
}
