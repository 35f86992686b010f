/*
 * Checks how the game itself keeps the progress of items and picks their prices, on assets taken
 * from a TestGame. The test runner makes a new instance of the class for each case, so every case
 * has its own game, which Dispose ends.
 */
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Tests.World;

public sealed class RestaurantStateTests : IDisposable
{
    private readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Building raises the first digit and keeps the last, so 121 becomes 221; damage lowers the
    /// last digit, so 122 becomes 121. An item at 0 can't be damaged, and its first build leads
    /// straight to 122.
    /// </summary>
    [Theory]
    [InlineData("0", "122", "0")]
    [InlineData("122", "222", "121")]
    [InlineData("121", "221", "120")]
    public void TheTutorialBuildsAndDamagesItems(string code, string built, string damaged)
    {
        var restaurant = game.Asset<PlayerMetaData>();
        restaurant.SetLevelAtIndex(0, code);
        restaurant.SetLevelAtIndex(1, code);
        // Both items start from the same code and only one change is made to each, so a change
        // that reached the wrong index would show.
        restaurant.DamageItemLevelAtIndex(1);
        restaurant.IncreaseItemLevelAtIndex(0, 1);
        Assert.Equal((built, damaged), (restaurant.LevelMetaAtIndex(0), restaurant.LevelMetaAtIndex(1)));
        Assert.Empty(restaurant.LevelMetaAtIndex(4));
        Assert.Equal(restaurant.StarCount, restaurant.PlayerStar.Value);
    }

    [Theory]
    [InlineData(true, true, 70), InlineData(true, false, 100), InlineData(false, true, 100)]
    public void TheDiscountHoldsWhileItsBoosterRunsAndEveryItemHasIt(bool isRunning, bool isComplete, long price)
    {
        var kitchen = game.Asset<KitchenConfig>();
        var boosted = AllAt(70);
        // One empty list is enough to make the boosted prices incomplete, and then the full price
        // must hold.
        if (!isComplete) boosted.Statue.Clear();
        kitchen.SetPrices(new PlayerRestaurantPrices { Prices = AllAt(100), BoostedPrices = boosted, Discount = 30 });
        // Set after the prices, so the choice between the two lists can't be settled for good in
        // SetPrices.
        kitchen.VillageManiaConfig.IsAvailable = isRunning;
        Assert.Equal(price, kitchen.PriceListForStructureIndex(1)["0"]);
        Assert.Empty(kitchen.PriceListForStructureIndex(4));
    }

    /// <summary>
    /// Makes a new object on every call, so clearing a list of the boosted prices leaves the full
    /// ones alone. The inner braces fill dictionaries that StructurePrices already holds and don't
    /// create them.
    /// </summary>
    private static StructurePrices AllAt(long price) => new()
    {
        Building = { ["0"] = price }, Farm = { ["0"] = price }, Vehicle = { ["0"] = price }, Statue = { ["0"] = price },
    };
}
