/*
 * Checks the server's rules for building items, leaving a finished restaurant and playing on in
 * the arena. The tests of rules each make their own ServerPlayer, put the player into a chosen
 * state through Act, send requests with Post or Get and compare the replies. The progress of an
 * item is a number: its five steps start at 0, 12, 22, 32 and 42, and at 52 no price follows.
 * Prices are read from RestaurantPrices, so a new price list leaves these tests alone; only the
 * last test, which needs no player, holds the sums against fixed numbers.
 */
using Bistro.GameServer.Calendar;
using Bistro.GameServer.World;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.World;

public class RestaurantRuleTests
{
    /// <summary>
    /// The second number is the farm before the request and the last one the farm after it. Where
    /// the two are equal, the request must be refused: one coin short at 22, nothing left to build
    /// at 52, an unknown item, or none at all.
    /// </summary>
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
        // The purse is set relative to the price, so 0 to spare means exactly enough. At 52 there
        // is no next step, the price is null and counts as 0, and the million to spare shows that
        // the refusal isn't for lack of coins.
        long coins = (RestaurantPrices.Of(1).OfNextStep("farm", farm) ?? 0) + coinsToSpare;
        player.Act(turn => (turn.Player.Restaurant.Structures.Farm, turn.Player.Wallet.Coin) = (farm, coins));

        var reply = player.Post<RestaurantBuildV2Response>("restaurant/build", 2, new RestaurantBuildV2Request { Structure = item });

        bool isBuilt = farmAfter != farm;
        Assert.Equal((isBuilt, farmAfter), (reply.IsSuccess, reply.State!.Restaurant!.Structures!.Farm));
        // A build must empty the purse, as the cases that succeed have 0 to spare. A refused one
        // must leave the coins as they were and give no star.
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

    /// <summary>
    /// The statue alone decides whether the restaurant is finished, as the other three items stand
    /// at 52. Level 80 is finished too but has no restaurant behind it, so it stays.
    /// </summary>
    [Theory]
    [InlineData(1, 52, 2, 50, 3)]
    [InlineData(7, 52, 8, 60, 3)]
    [InlineData(14, 52, 15, 60, 4)]
    [InlineData(5, 51, 5, 50, 3)]
    [InlineData(60, 52, 61, 60, 4)]
    [InlineData(80, 52, 80, 60, 4)]
    public void OnlyAFinishedRestaurantWithOneBehindItIsLeftAndOnlyOnce(int level, int statue, int levelAfter, int maxEnergy, int maxShield)
    {
        using var player = new ServerPlayer(new() { Level = level });
        player.Act(turn => turn.Player.Restaurant.Structures = new() { Building = 52, Farm = 52, Vehicle = 52, Statue = statue });

        Assert.Equal(levelAfter != level, player.Get<RestaurantLevelUpV2Response>("restaurant/level-up", 2).IsSuccess);
        // The second request must fail in every case, and its reply is the one examined below, so
        // the new level and limits have to come from the stored state and not just from the answer
        // to the first request.
        var again = player.Get<RestaurantLevelUpV2Response>("restaurant/level-up", 2);

        Assert.Equal((false, levelAfter, maxEnergy, maxShield),
            (again.IsSuccess, again.State!.Restaurant!.Level, again.Energy!.MaxEnergy, again.Shield!.MaxShield));
        // The difference of the levels is 1 after a move and 0 otherwise, so it is also the number
        // of reward bundles expected: one for the move, and none added by the refused repeat.
        Assert.Equal(levelAfter - level, again.State.PendingRewards!.Count(bundle => bundle.RewardTrigger == 2));
    }

    [Fact]
    public void AllRestaurantsAreBuiltOneAfterTheOtherAndBehindThemTheArenaOpens()
    {
        using var player = new ServerPlayer(new() { Level = 1, Events = [EventKind.ArenaSeason] });
        for (int level = 1; level <= Restaurants.LevelCount; level++)
        {
            // Checked before anything is built at this level, so the arena must still be closed on
            // arrival at the last restaurant.
            Assert.Equal((level, false), (player.State.Restaurant!.Level, player.State.Arena!.CanPick));
            // Refilled for each level, so no price can stop the run. Half of the largest long
            // leaves room for coins that are added, where the full value would overflow.
            player.Act(turn => turn.Player.Wallet.Coin = long.MaxValue / 2);
            foreach (string item in RestaurantItems.Names)
            {
                var request = new RestaurantBuildV2Request { Structure = item };
                // Five builds take an item from 0 over 12, 22, 32 and 42 to 52.
                for (int star = 1; star <= 5; star++)
                    Assert.True(player.Post<RestaurantBuildV2Response>("restaurant/build", 2, request).IsSuccess);
            }
            // The request at the last level must be refused, and yet the arena is open after it.
            Assert.Equal(level < Restaurants.LevelCount, player.Get<RestaurantLevelUpV2Response>("restaurant/level-up", 2).IsSuccess);
        }
        Assert.True(player.State.Arena!.CanPick);
    }

    [Fact]
    public void WhoWasOnTheArenaBeforeNewRestaurantsCameStaysThereAndPaysNoMore()
    {
        using var player = new ServerPlayer(new() { Level = 81, IsOnArena = true, Events = [EventKind.ArenaSeason] });
        // Gives him 3% more than this price, as prices are rounded.
        long price = RestaurantPrices.Of(60).OfNextStep("farm", 12)!.Value * 103 / 100;
        // Overwrites what the constructor gave: the player is back at restaurant 60 without chef
        // 3, but has an arena with progress of its own, which must survive.
        player.Act(turn =>
        {
            (turn.Player.Restaurant.Level, turn.Player.Wallet.Coin, turn.Player.Wallet.Star) = (60, price, 1300);
            turn.Player.Chefs.Owned.RemoveAll(chef => chef.Id == 3);
            turn.Player.Arena = new() { Level = 51, Structures = new() { Farm = 12, Building = 42 }, Completed = [48, 55], Crowns = 45 };
        });

        var state = player.State;
        var monkeyOutfits = Outfits.All.Where(outfit => outfit.ChefId == 3).ToList();
        // Of the 1700 stars he had 1300. The other 400 match the 20 restaurants from 61 to 80,
        // with 4 items of 5 stars each. The stars of the outfits of chef 3 come on top, as he gets
        // that chef with all of them.
        Assert.Equal((80, 1700 + monkeyOutfits.Sum(outfit => outfit.Stars)), (state.Restaurant!.Level, state.Wallet!.Star));
        Assert.Equal(monkeyOutfits.Select(outfit => outfit.Id),
            player.Act(turn => turn.Player.Chefs.Owned.Single(chef => chef.Id == 3).Skins));
        Assert.Equal((PlayerArenaStatus.OnCurrentArena, 51, 42, 45),
            (state.Arena!.Status, state.Arena.Restaurant!.Level, state.Arena.Restaurant.Structures!.Building, state.Arena.Score));
        Assert.Equal([48, 55], state.Arena.CompletedRestaurants!);
        var build = player.Post<RestaurantBuildV2Response>("arena/build", 3, new RestaurantBuildV2Request { Structure = "farm" });
        Assert.True(build.IsSuccess);
        // What is left may be at most a tenth of the purse, so the arena step must cost nearly
        // what the step in restaurant 60 does. With a price of 1000 the purse holds 1030, at most
        // 103 may remain, and the step has cost between 927 and 1030.
        Assert.InRange(build.State!.Wallet!.Coin, 0, price / 10);
    }

    /// <summary>
    /// The sum may be off by less than 5%: level 10 has to be reached after more than 4085 and
    /// fewer than 4515 spins.
    /// </summary>
    [Theory]
    [InlineData(10, 4300)]
    [InlineData(54, 91_000)]
    public void ThePricesAddUpToTheSpinsThatALevelShouldTake(int level, double spins)
    {
        // Adds up the levels before the given one, so 1 to 9 for level 10. Each price is divided
        // by the coins per spin of its own level, and as a double, since dividing whole numbers
        // would drop the fractions.
        double needed = Enumerable.Range(1, level - 1).Sum(passed => (double)PriceOfLevel(passed) / Restaurants.CoinsPerSpin(passed));
        Assert.True(Math.Abs(needed / spins - 1) < 0.05,
            $"Level {level} is reached after {needed:0} spins, not {spins:0}: if the new prices in RestaurantPrices mean that, write it here");

        // The values are those from which the five steps start. 52 must not be among them, as its
        // missing price would throw at Value.
        static long PriceOfLevel(int level) => RestaurantItems.Names.Sum(item =>
            new[] { 0, 12, 22, 32, 42 }.Sum(value => RestaurantPrices.Of(level).OfNextStep(item, value)!.Value));
    }
}
