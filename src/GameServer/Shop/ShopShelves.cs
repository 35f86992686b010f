using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

public sealed class ShopRecord
{
    /// <summary>How many times the player has bought energy, coins or diamonds from the shop's lists.</summary>
    public int RowPurchases { get; set; }

    /// <summary>Whether the player has bought a pack for what he lacked, with the bonus of a coupon or of his first order.</summary>
    public bool HasBoughtPack { get; set; }

    public string? UsedCoupon { get; set; }
    public Product? LuckySpin { get; set; }
    public int NextFreePackDay { get; set; }

    /// <summary>The player's level when the game was last told the prices of the chests.</summary>
    public int ChestPriceLevel { get; set; } = 1;

    public int NextMerchantDay { get; set; }
    public List<MerchantDto> MerchantOffers { get; set; } = [];
}

/// <summary>The energy, coins and diamonds that the shop lists, and its special packs.</summary>
public static class ShopShelves
{
    private static readonly double[] RowPrices = [1.99, 4.99, 9.99, 19.99, 49.99, 99.99], ShortRowPrices = [2.99, 7.99, 14.99];
    private static readonly int[] ChefFood = [3, 10, 22];
    private const double DearestPack = 24.99;

    public static void Register(Rulebook rules)
    {
        rules.Sell("shop", Rows, DeliverRow);
        rules.Sell("shop_pack", turn => [.. ChefRows(turn), .. SpecialPacks(turn)]);
    }

    private static IEnumerable<Product> Rows(Turn turn) =>
    [
        .. RowPrices.Select((price, i) => Row(turn, "ShopEnergy", i, price, Catalogue.EnergyFor(turn, price, TimesFor(price)))),
        .. RowPrices.Select((price, i) => Row(turn, "ShopCoin", i, price, Catalogue.CoinsFor(turn, price, TimesFor(price)))),
        .. ShortRowPrices.Select(
            (price, i) => Row(turn, "ShopDiamond", i, price, Catalogue.DiamondsFor(price))),
    ];

    /// <summary>Returns the factor for the goods at a price. The two highest prices bring twice as much, like the weekly packs.</summary>
    private static double TimesFor(double price) => price > DearestPack ? 2 : 1;

    private static Product Row(Turn turn, string section, int index, double price, RewardDataObject goods) =>
        OnShelf(section, index, price) with
        {
            Content = [goods],
            HoldsBonuses = RowBonuses.Factor(turn) > 1,
            WithCoupon = Coupons.Percent(turn) is > 0 and int percent ? [new(goods.Name!, goods.Value * (100 + percent) / 100)] : null,
            FirstPurchaseBonus = RowBonuses.IsFirstOrder(turn) ? [new(goods.Name!, RowBonuses.OfFirstOrder(goods.Value))] : null,
        };

    private static IEnumerable<Product> ChefRows(Turn turn) =>
        turn.Level < OpensAt.Chefs || Chefs.AreAllAtTop(turn) ? [] : ShortRowPrices.Select((price, i) =>
            OnShelf("ShopChefBundle", i, price) with
            {
                Content = [new("chef_food", ChefFood[i]), Catalogue.ChefExpFor(turn, price, 0.6)],
            });

    /// <summary>Returns the weekly packs. They contain twice as much as the shop's usual goods, but their number is limited.</summary>
    private static IEnumerable<Product> SpecialPacks(Turn turn)
    {
        // The game ends a week a little early. The packs of the next one are ready then.
        int week = turn.World.DayOf(turn.Now + Catalogue.LeastTimeLeft) / 7;
        yield return Pack(0, 3.99, limit: 1);
        yield return Pack(1, 11.99, limit: 3);
        if (turn.Level >= OpensAt.Cards) yield return Pack(2, DearestPack, limit: 2, new RewardDataObject("chest", ChestTypes.Onyx));

        Product Pack(int index, double price, int limit, params RewardDataObject[] more) =>
            OnShelf("ShopSlider", index, price) with
            {
                Content = [.. more, Catalogue.CoinsFor(turn, price), Catalogue.EnergyFor(turn, price)],
                OfferId = $"ShopWeek{week}",
                Limit = limit,
                EndsAt = turn.World.StartOf((week + 1) * 7),
            };
    }

    private static Product OnShelf(string section, int index, double price) =>
        new($"{section}{index + 1}", $"{section}{index + 1}", price) { Order = index };

    private static bool DeliverRow(Turn turn, Sale sale)
    {
        if (sale.Product.WithCoupon != null) Coupons.Use(turn, sale.OrderedAt);
        LuckySpins.AfterPurchase(turn, sale, ++turn.Player.Shop.RowPurchases);
        return Purchases.GrantRewards(turn, sale);
    }
}
