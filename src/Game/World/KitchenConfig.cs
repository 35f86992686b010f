using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.World;

/// What the next step on each item of the player's restaurant costs.
public sealed class KitchenConfig : Asset
{
    private PlayerRestaurantPrices prices = new();

    public bool IsLastLevel { get; set; }

    /// The restaurant is complete and waits to be left.
    public bool IsLevelCompleted { get; set; }

    /// The lowest version of the game that may enter the next level; empty for any.
    public string MinAppVersionNext { get; private set; } = "";

    /// Coins by the item's present code. Building, farm, vehicle, statue.
    public IReadOnlyDictionary<string, long> PriceListForStructureIndex(int index)
    {
        var costs = prices.Prices;
        return index switch { 0 => costs.Building, 1 => costs.Farm, 2 => costs.Vehicle, _ => costs.Statue };
    }

    public void SetPrices(PlayerRestaurantPrices newPrices)
    {
        prices = newPrices;
        IsLastLevel = newPrices.IsLastLevel;
        IsLevelCompleted = newPrices.IsLevelCompleted;
        MinAppVersionNext = newPrices.MinAppVersionNext ?? "";
    }
}
