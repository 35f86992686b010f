using Bistro.GameServer.Rewards;
using Bistro.GameServer.Shop;
using Bistro.Wire;

namespace Bistro.GameServer.LiveOps;

/// <summary>
/// Sells missions: a pack, a pass, and single columns of missions. They pay only players who have bought them, but also count what was done
/// before. In the end, each buyer gets at least what the shop would have given for his money.
/// </summary>
public static class MissionSales
{
    public const double PackPrice = 4.99;
    private const double PassPrice = 9.99;

    public static readonly double[] ColumnPrices = [1.99, 4.99, 9.99];

    /// <summary>The column number for the pack and the pass, which are sold as a whole.</summary>
    private const int Whole = 0;

    public static IEnumerable<Product> Products(Turn turn) => turn.Player.Achievements.SelectMany(game => ProductsOf(turn, game));

    /// <summary>Gives the player what he has bought. False if the mission game is over or he has it already: he is then refunded.</summary>
    public static bool Deliver(Turn turn, Sale sale)
    {
        if (turn.Player.Achievements.Find(game => game.Run.Id == sale.Product.OfferId) is not { Progress.IsPaid: false } game) return false;
        int column = game.GameType != AchievementGameTypes.Multipack ? Whole
            : Enumerable.Range(1, ColumnPrices.Length).Single(column => MissionDeals.ProductOf(column) == sale.Product.Id);
        if (column == Whole) game.Progress.IsPaid = true;
        else if (game.HasBought(column)) return false;
        else (game.Progress.PurchasedColumns ??= []).Add(column);
        game.Bought[column] = new(sale.Product.Price, turn.Level);
        return true;
    }

    /// <summary>Pays the player the difference if the missions that he bought have paid less than the shop gives for the money.</summary>
    public static void MakeUpFor(Turn turn, JoinedGame game)
    {
        var deal = new MissionDeals(game).Deal();
        double missing = BoughtColumns(game).Sum(column =>
        {
            // Older saves have no payments. The purchase then counts as if it was made at the start of the game.
            var (price, level) = game.Bought.GetValueOrDefault(column) ?? new(PriceOf(game, column), game.Run.Level);
            return Math.Max(0, Catalogue.SpinsFor(level, price) - Catalogue.WorthOf(level, BroughtBy(game, deal, column)));
        });
        if (missing > 0) PendingRewards.Grant(turn, RemainderOf(game), new RewardDataObject("energy", (long)Math.Ceiling(missing)));
    }

    private static Trigger RemainderOf(JoinedGame game) => game.GameType switch
    {
        AchievementGameTypes.GoldenPass => Trigger.GoldenPassRemainder,
        AchievementGameTypes.ProgressPack => Trigger.ProgressPackRemainder,
        _ => Trigger.MultipackRemainder,
    };

    private static IEnumerable<int> BoughtColumns(JoinedGame game) => game.GameType switch
    {
        AchievementGameTypes.Multipack => game.Progress.PurchasedColumns ?? [],
        AchievementGameTypes.ProgressPack or AchievementGameTypes.GoldenPass when game.Progress.IsPaid => [Whole],
        _ => [],
    };

    private static double PriceOf(JoinedGame game, int column) =>
        column != Whole ? ColumnPrices[column - 1] : game.GameType == AchievementGameTypes.GoldenPass ? PassPrice : PackPrice;

    private static IEnumerable<RewardDataObject> BroughtBy(JoinedGame game, ConfigAchievementGame deal, int column)
    {
        if (deal.PassMilestones is { } milestones)
        {
            return milestones.Where(milestone => game.ClaimedMilestones.Contains(new(milestone.Id, ClaimedPassMilestone.Paid)))
                .Select(milestone => milestone.IapReward!);
        }
        var missions = deal.Achievements!.FindAll(mission => (mission.Column ?? Whole) == column);
        var claimed = missions.FindAll(mission => game.Claimed.Contains(mission.Id));
        var rewards = claimed.SelectMany(mission => mission.Rewards!);
        return claimed.Count == missions.Count && deal.Offers?.Find(offer => offer.Column == column)?.Reward is { } grandPrize
            ? rewards.Append(grandPrize)
            : rewards;
    }

    private static IEnumerable<Product> ProductsOf(Turn turn, JoinedGame game)
    {
        return game.GameType switch
        {
            AchievementGameTypes.ProgressPack => [Once("ProgressPack", PackPrice) with { Bonus = new() { Percent = PercentMore() } }],
            AchievementGameTypes.GoldenPass => [Once("GoldenPass", PassPrice)],
            AchievementGameTypes.Multipack => ColumnPrices.Select((price, i) => Once(MissionDeals.ProductOf(i + 1), price)),
            _ => [],
        };

        Product Once(string name, double price) => new(name, name, price) { OfferId = game.Run.Id, Limit = 1, EndsAt = game.Run.EndsAt };

        // This counts missions that are completed or still possible. If they are worth less than in the shop, the player gets the
        // difference at the end.
        int PercentMore() => Math.Max(0, Catalogue.PercentMore(turn.Level, PackPrice, new MissionDeals(game).Deal().Achievements!
            .Where(mission => game.IsCompleted(mission) || MissionDeals.CanStillBeDone(turn, game, mission))
            .SelectMany(mission => mission.Rewards!)));
    }
}
