using Bistro.GameServer.World;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.World;

public class RestaurantRuleTests
{
    [Theory]
    [InlineData("farm", 0, 0, 12)]
    [InlineData("farm", 42, 0, 52)]
    [InlineData("farm", 31, 0, 32)]
    [InlineData("farm", 10, 0, 12)]
    [InlineData("farm", 22, -1, 22)]
    [InlineData("farm", 52, 1_000_000, 52)]
    [InlineData("pool", 0, 1_000_000, 0)]
    [InlineData(null, 0, 1_000_000, 0)]
    public void ABuildTakesItsPriceAndGivesOneStarOrChangesNothing(string? item, int farm, long coinsToSpare, int farmAfter)
    {
        using var player = new ServerPlayer();
        long coins = (RestaurantPrices.Of(1).OfNextStep("farm", farm) ?? 0) + coinsToSpare;
        player.Act(turn => (turn.Player.Restaurant.Structures.Farm, turn.Player.Wallet.Coin) = (farm, coins));

        var reply = player.Post<RestaurantBuildV2Response>("restaurant/build", 2, new RestaurantBuildV2Request { Structure = item });

        bool isBuilt = farmAfter != farm;
        Assert.Equal((isBuilt, farmAfter), (reply.IsSuccess, reply.State!.Restaurant!.Structures!.Farm));
        Assert.Equal(isBuilt ? (0, 1) : (coins, 0), (reply.State.Wallet!.Coin, reply.State.Wallet.Star));
    }

    [Fact]
    public void NobodyBuildsAtHomeWhileOnTheArena()
    {
        using var player = new ServerPlayer();
        player.Act(turn => turn.Player.Restaurant.IsOnArena = true);
        Assert.False(player.Post<RestaurantBuildV2Response>("restaurant/build", 2, new RestaurantBuildV2Request { Structure = "farm" })
            .IsSuccess);
    }

    [Theory]
    [InlineData(1, 52, 2, 50, 3)]
    [InlineData(7, 52, 8, 60, 3)]
    [InlineData(14, 52, 15, 60, 4)]
    [InlineData(5, 51, 5, 50, 3)]
    [InlineData(60, 52, 60, 60, 4)]
    public void OnlyAFinishedRestaurantWithOneBehindItIsLeftAndOnlyOnce(int level, int statue, int levelAfter, int maxEnergy, int maxShield)
    {
        using var player = new ServerPlayer(new() { Level = level });
        player.Act(turn => turn.Player.Restaurant.Structures = new() { Building = 52, Farm = 52, Vehicle = 52, Statue = statue });

        Assert.Equal(levelAfter != level, player.Get<RestaurantLevelUpV2Response>("restaurant/level-up", 2).IsSuccess);
        var again = player.Get<RestaurantLevelUpV2Response>("restaurant/level-up", 2);

        Assert.Equal((false, levelAfter, maxEnergy, maxShield),
            (again.IsSuccess, again.State!.Restaurant!.Level, again.Energy!.MaxEnergy, again.Shield!.MaxShield));
        Assert.Equal(levelAfter - level, again.State.PendingRewards!.Count(bundle => bundle.RewardTrigger == 2));
    }

    [Theory]
    [InlineData(10, 3900)]
    [InlineData(54, 81_000)]
    public void ThePricesAddUpToTheSpinsThatALevelShouldTake(int level, double spins)
    {
        double needed = Enumerable.Range(1, level - 1).Sum(passed => (double)PriceOfLevel(passed) / Restaurants.CoinsPerSpin(passed));
        Assert.InRange(needed, spins * 0.95, spins * 1.05);

        static long PriceOfLevel(int level) => RestaurantItems.Names.Sum(item =>
            new[] { 0, 12, 22, 32, 42 }.Sum(value => RestaurantPrices.Of(level).OfNextStep(item, value)!.Value));
    }
}
