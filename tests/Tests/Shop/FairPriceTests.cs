using Bistro.GameServer.Calendar;
using Bistro.GameServer.Shop;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Shop;

/// <summary>
/// Compares everything that is sold with the rows of the shop that sell only energy or only coins. Nothing may be
/// worth less than these for the same price.
/// </summary>
public class FairPriceTests
{
    /// <summary>How much less something may be worth, because amounts are rounded to two digits.</summary>
    private const double Rounding = 0.96;

    /// <summary>How many days the tests go through. In that time, every kind of each offer comes at least once.</summary>
    private const int Days = 21;

    [Theory, InlineData(5), InlineData(30), InlineData(60), InlineData(80)]
    public void NothingIsWorthLessThanAPlainRow_AndNothingDearerOnAShelfGivesLessForADollar(int level)
    {
        using var player = new ServerPlayer(new() { Level = level, Events = Enum.GetValues<EventKind>(), HasOffers = true });
        player.Buy(1.99, "ShopEnergy1");
        SortedSet<string> faults = [];
        HashSet<string> sold = [];
        for (int day = 0; day < Days; day++, player.Clock.Now += TimeSpan.FromDays(1))
        {
            foreach (var shelf in OffersToday(player).GroupBy(offer => offer.Placement.TrimEnd([.. "0123456789"])))
            {
                double most = 0;
                foreach (var offers in shelf.GroupBy(offer => offer.Price).OrderBy(offers => offers.Key))
                {
                    var worths = offers.Select(offer => WorthOf(player, offer)).ToList();
                    double price = offers.Key, least = worths.Min(), row = Catalogue.SpinsFor(level, price);
                    if (least < row * Rounding) faults.Add($"{shelf.Key} for {price} is worth {least / row:0.00} of a plain row");
                    if (least / price < most * Rounding) faults.Add($"{shelf.Key} for {price} gives less for a dollar than a cheaper one");
                    most = Math.Max(most, worths.Max() / price);
                }
                sold.Add(shelf.First().Kind);
            }
        }

        Assert.Equal([], faults);
        Assert.Equal(
            [
                "achievements", "daily_spin", IapProductDto.LadderType, "lucky_spin", "offer", "pick_one", "piggy_bank", "premium_calendar",
                "shop", "shop_pack", "shortfall", "tamberly_party", "team_offer",
            ],
            sold.Order());
        double weeklyPack = OffersToday(player).Where(offer => offer.Placement.StartsWith("ShopSlider")).Max(ForADollar);
        var largeRows = OffersToday(player).Where(offer => offer is { Kind: "shop", Price: > 25 }).ToList();
        Assert.NotEmpty(largeRows);
        Assert.All(largeRows,
            row => Assert.True(ForADollar(row) >= weeklyPack * Rounding, $"{row.Id} gives less for a dollar than a weekly pack"));

        double ForADollar(Product offer) => WorthOf(player, offer) / offer.Price;
    }

    [Fact]
    public void APrintedPercentageIsTrueOnEveryLevel_AndStaysSoHoweverManyFollow()
    {
        HashSet<string> compared = [];
        for (int level = 1; level < OpensAt.Arena; level += 3)
        {
            using var player = new ServerPlayer(new()
            {
                Level = level, Events = [EventKind.TimedOffers, EventKind.Ladder, EventKind.ProgressPack], HasOffers = true,
            });
            for (int day = 0; day < 18; day += 3, player.Clock.Now += TimeSpan.FromDays(3))
            {
                OffersToday(player);
                foreach (int gained in (int[])[0, 1, 5, 20])
                {
                    player.Act(turn => turn.Player.Restaurant.Level = level + gained);
                    compared.UnionWith(CheckPercentages(player, level + gained));
                }
                player.Act(turn => turn.Player.Restaurant.Level = level);
            }
        }
        Assert.Equal(["Ladder", "OfferStarterPack", "OfferWeekend", "ProgressPack"], compared.Order());
    }

    [Theory, InlineData(false, false), InlineData(true, false), InlineData(false, true), InlineData(true, true)]
    public void APackForWhatThePlayerLacksHoldsNoLessThanTheShopGivesHim_AndUsesUpTheSameBonuses(bool hasCoupon, bool isFirstOrder)
    {
        foreach (int level in (int[])[5, 11, 30, 60, 80])
        {
            using var player = new ServerPlayer(new() { Level = level, Events = hasCoupon ? [EventKind.Coupon] : [] });
            player.Act(turn => turn.Player.Shop.RowPurchases = isFirstOrder ? 0 : 1);
            foreach (var (pack, row) in new[] { ("OutOfEnergy", "ShopEnergy1"), ("OutOfEnergyPack", "ShopEnergy2"), ("OutOfCoin4", "ShopCoin3") })
                Assert.True(GoodsOf(pack) >= GoodsOf(row), $"On level {level}, {pack} holds {GoodsOf(pack)} and {row} {GoodsOf(row)}");
            long plain = player.Act(turn => Catalogue.EnergyFor(turn, 1.99).Value);
            Assert.Equal(hasCoupon || isFirstOrder, GoodsOf("ShopEnergy1") > plain);
            // The pack "OutOfEnergyPack" gives 50% more anyhow. Only both bonuses together give yet more, and are then used up.
            long withBonuses = GoodsOf("ShopEnergy1");
            player.Buy(4.99, "OutOfEnergyPack");
            Assert.Equal(hasCoupon && isFirstOrder ? plain : withBonuses, GoodsOf("ShopEnergy1"));
            player.Buy(1.99, "OutOfEnergy");
            Assert.Equal(plain, GoodsOf("ShopEnergy1"));

            long GoodsOf(string id) =>
                player.Get<IapConfigV7Dto>("shop/items", 7).IapProducts.Single(product => product.Id == id).Goods().Single().Value;
        }
    }

    private static IEnumerable<string> CheckPercentages(ServerPlayer player, int level)
    {
        var ladder = player.Get<LadderConfigDto>("ladders", 1).Ladders.Single();
        foreach (var offer in OffersToday(player))
        {
            int percent = offer.Kind == IapProductDto.LadderType ? ladder.Discount : offer.Bonus?.Percent ?? 0;
            if (percent <= 0) continue;
            double more = WorthOf(player, offer) / Catalogue.SpinsFor(level, offer.Price) * 100 - 100;
            Assert.True(percent <= more, $"{offer.Id} on level {level} promises {percent} percent more and holds {more:0}");
            Assert.True(offer.Kind == IapProductDto.LadderType || more < percent + 10);
            yield return offer.Placement;
        }
    }

    [Fact]
    public void ExperienceTrainsAChefByLevels_AndIsNotSoldOnceAllAreAtTheTop()
    {
        using var player = new ServerPlayer(new() { Level = 30, Events = [] });
        var offer = OffersToday(player).Single(offer => offer.Placement == "ShopChefBundle3");
        player.Act(turn => turn.Player.Wallet.ChefExp = (int)offer.Content.Single(item => item.Name == "chef_exp").Value);
        Assert.InRange(player.Get<ChefExpResponse>("chefs/1/use-exp", 1).Player!.Chef!.ChefLevel, 5, 10);

        player.Act(turn => turn.Player.Chefs.Owned.ForEach(chef => chef.Level = 20));
        Assert.DoesNotContain(OffersToday(player), offer => offer.Content.Exists(item => item.Name == "chef_exp"));
    }

    private static List<Product> OffersToday(ServerPlayer player) => player.Act(turn =>
    {
        turn.CatchUp();
        turn.Player.Offers.PiggyBank = new() { Fill = 1, Week = turn.Today / 7 };
        return Catalogue.Of(turn).ToList();
    });

    /// <summary>
    /// Returns the worth of everything that the player gets for his money. For a wheel it is the average of all prizes. Where he picks one
    /// of several goods, it is the least valuable one.
    /// </summary>
    private static double WorthOf(ServerPlayer player, Product offer)
    {
        switch (offer.Kind)
        {
            case "daily_spin":
                var wheel = player.Get<GetDailySpinResponse>("daily-spin/get", 5).SuperItems!;
                double row = player.Act(turn => Catalogue.SpinsFor(turn.Level, offer.Price));
                Assert.DoesNotContain(wheel, slice => slice.Name is "coin" or "energy" && Worth(new RewardDataObject(slice.Name, slice.Value)) < row * Rounding);
                return wheel.Average(slice => Worth(new RewardDataObject(slice.Name!, slice.Value)));
            case "premium_calendar":
                return player.Get<PremiumCalendars>("pcal", 1).PCalendarGames!.Single().Missions!.Sum(day => Worth([.. day.Rewards!]));
            case IapProductDto.LadderType:
                var steps = player.Get<LadderConfigDto>("ladders", 1).Ladders.Single().Steps;
                var behind = steps.Skip(steps.FindIndex(step => step.ProductIdGeneric == offer.Id) + 1);
                return Worth([.. offer.Content])
                    + behind.TakeWhile(step => step.Variant == (int)LadderStepType.Free).Sum(step => Worth([.. step.Rewards]));
            case "achievements":
                var games = player.Get<AchievementGameFullConfig>("achievements", 1).Config!.Games!;
                var game = games.Single(game => game.EventId == offer.OfferId);
                if (game.PassMilestones is { } milestones) return milestones.Sum(milestone => Worth(milestone.IapReward!));
                var deal = game.Offers?.Find(deal => deal.ProductId == offer.Id);
                return game.Achievements!.Where(mission => mission.Column == deal?.Column).Sum(mission => Worth([.. mission.Rewards!]))
                    + (deal == null ? 0 : Worth(deal.Reward!));
            default:
                return Worth([.. offer.Content, .. offer.Extra ?? [], .. offer.Bonus?.Content ?? []])
                    + (offer.Choices?.Sum(cell => cell.Where(IsAmount).Min(choice => Worth(choice))) ?? 0);
        }

        static bool IsAmount(RewardDataObject choice) => choice.Name is not ("card" or "skin");

        double Worth(params RewardDataObject[] goods) => player.Act(turn => Catalogue.WorthOf(turn.Level, goods));
    }
}
