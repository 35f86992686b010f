using Bistro.Engine;
using Bistro.Game.LiveOps;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>What the next step on each item of the player's restaurant costs.</summary>
public sealed class KitchenConfig : Asset
{
    public const int RealMaxItemLevel = 5;

    /// <summary>The build discount.</summary>
    [Asset("BoosterConfigVillageMania")]
    public BoosterConfig VillageManiaConfig = null!;

    private StructureCost[] lists = ListsOf(null), boostedLists = ListsOf(null);

    /// <summary>The stars of a finished item. The tutorial has fewer.</summary>
    public int MaxItemLevel { get; set; } = RealMaxItemLevel;

    public bool IsLastLevel { get; set; }

    /// <summary>The restaurant is complete and waits to be left.</summary>
    public bool IsLevelCompleted { get; set; }

    /// <summary>The lowest version of the game that may enter the next level; empty for any.</summary>
    public string MinAppVersionNext { get; private set; } = "";

    public bool HasBoostedPrices() => Array.TrueForAll(boostedLists, list => list.Count > 0);

    /// <summary>
    /// Coins by the item's present code, with the discount while it runs. Building, farm, vehicle, statue; any other has no prices.
    /// </summary>
    public IReadOnlyDictionary<string, long> PriceListForStructureIndex(int index) =>
        (VillageManiaConfig.IsAvailable && HasBoostedPrices() ? boostedLists : lists).ElementAtOrDefault(index) ?? [];

    /// <summary>The same without the discount.</summary>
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

    /// <summary>Lays another's prices over these: the tutorial has its own. The discounted ones stay.</summary>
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
