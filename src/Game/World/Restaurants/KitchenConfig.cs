using Bistro.Engine;
using Bistro.Game.LiveOps;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>The prices of the player's restaurant: what the next step on each item costs.</summary>
public sealed class KitchenConfig : Asset
{
    public const int RealMaxItemLevel = 5;

    /// <summary>The discount on building, which players know as Building Fever.</summary>
    [Asset("BoosterConfigVillageMania")]
    public BoosterConfig VillageManiaConfig = null!;

    private StructureCost[] lists = ListsOf(null), boostedLists = ListsOf(null);

    /// <summary>How many stars a finished item has. In the tutorial there are fewer.</summary>
    public int MaxItemLevel { get; set; } = RealMaxItemLevel;

    public bool IsLastLevel { get; set; }

    /// <summary>Whether the restaurant is complete, so that the player can move on.</summary>
    public bool IsLevelCompleted { get; set; }

    /// <summary>The lowest version of the game that may enter the next level; empty for any.</summary>
    public string MinAppVersionNext { get; private set; } = "";

    public bool HasBoostedPrices() => Array.TrueForAll(boostedLists, list => list.Count > 0);

    /// <summary>
    /// What the next build or repair of an item costs in coins, with the discount while it runs. The keys are the codes of the item's state
    /// now, which MetaData explains. The indexes 0 to 3 are building, farm, vehicle and statue.
    /// </summary>
    public IReadOnlyDictionary<string, long> PriceListForStructureIndex(int index) =>
        (VillageManiaConfig.IsAvailable && HasBoostedPrices() ? boostedLists : lists).ElementAtOrDefault(index) ?? [];

    /// <summary>What the next build or repair of an item costs without the discount. The keys are codes for the item's state.</summary>
    public IReadOnlyDictionary<string, long> NormalPriceListForStructureIndex(int index) => lists.ElementAtOrDefault(index) ?? [];

    public void SetPrices(PlayerRestaurantPrices newPrices)
    {
        (lists, boostedLists) = (ListsOf(newPrices.Prices), ListsOf(newPrices.BoostedPrices));
        MaxItemLevel = RealMaxItemLevel;
        VillageManiaConfig.BoostAmount = newPrices.Discount ?? 0;
        IsLastLevel = newPrices.IsLastLevel;
        IsLevelCompleted = newPrices.IsLevelCompleted;
        MinAppVersionNext = newPrices.MinAppVersionNext ?? "";
    }

    /// <summary>Copies the prices and limits of another config, such as the tutorial's. The discounted prices stay as they are.</summary>
    public void UpdateValues(KitchenConfig newConfig)
    {
        (MaxItemLevel, IsLastLevel) = (newConfig.MaxItemLevel, newConfig.IsLastLevel);
        (IsLevelCompleted, MinAppVersionNext) = (newConfig.IsLevelCompleted, newConfig.MinAppVersionNext);
        foreach (var (list, newList) in lists.Zip(newConfig.lists))
            foreach (var (code, price) in newList) list[code] = price;
    }

    private static StructureCost[] ListsOf(StructurePrices? prices) =>
        prices == null ? [[], [], [], []] : [prices.Building, prices.Farm, prices.Vehicle, prices.Statue];
}
