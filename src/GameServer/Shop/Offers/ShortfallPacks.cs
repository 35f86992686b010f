using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>
/// The packs that the game offers when the player lacks energy or coins. They are always on sale, and contain a little more than the shop
/// gives for the same price.
/// </summary>
public static class ShortfallPacks
{
    private const double Better = 1.2, MuchBetter = 1.5;

    private static readonly double[] Small = [0.99, 2.99, 5.99], Large = [1.99, 4.99, 9.99];

    public static readonly QueuedPopup[] QueueRows =
    [
        .. new[] { OfferNames.EnergyPack, OfferNames.MiniEnergy, OfferNames.Energy }.Select(placement =>
            new QueuedPopup(OfferNames.PopupOf(placement), Moments.OutOfEnergy) { IsOffered = turn => turn.World.Scenario.HasOffers }),
        new(OfferNames.PopupOf(OfferNames.MiniCoin), Moments.ShopReturn)
        {
            FromLevel = 3, IsOffered = turn => turn.World.Scenario.HasOffers,
        },
    ];

    public static void Register(Rulebook rules) => rules.Sell("shortfall", Packs, Deliver);

    private static IEnumerable<Product> Packs(Turn turn)
    {
        double shop = RowBonuses.Factor(turn);
        Product[] packs =
        [
            .. Rising(OfferNames.Coin, [0.99, .. Large], Coins), .. Rising(OfferNames.Diamond, Small, Diamonds),
            .. Rising(OfferNames.ShellCoin, Small, Coins), .. Rising(OfferNames.ShellCoinV2, Large, Coins),
            .. Rising(OfferNames.EagleCoin, Small, Coins), .. Rising(OfferNames.EagleDiamond, Small, Diamonds),
            Pack(OfferNames.Energy, 1.99, Energy(1.99)),
            Pack(OfferNames.EnergyPack, 4.99, Improved(times => Catalogue.EnergyFor(turn, 4.99, times), BetterBy(OfferNames.EnergyPack))),
            TokenPack(OfferNames.ArcadeToken, 2.99, "arcade_token"), TokenPack(OfferNames.Trident, 2.99, "trident"),
            TokenPack(OfferNames.EgyptKey, 2.99, "egypt_key"), TokenPack(OfferNames.WheelToken, 3.99, "wheel_token"),
            TokenPack(OfferNames.TrailItem, 2.99, "trail_item"), TokenPack(OfferNames.TrailItemBig, 5.99, "trail_item"),
            .. Small.Select((price, i) => TokenPack(OfferNames.MiniTrailItem + (i + 1), price, "trail_item")),
            .. Rising(OfferNames.MiniCoin, Small, Coins), .. Rising(OfferNames.MiniEnergy, Small, Energy),
            .. Rising(OfferNames.MiniFood, Small, price => Improved(times => Catalogue.ChefFoodFor(price, times))),
            .. Chefs.AreAllAtTop(turn) ? []
                : Rising(OfferNames.MiniExperience, Small, price => Improved(times => Catalogue.ChefExpFor(turn, price, times))),
        ];
        return packs.Select(pack => pack with { HoldsBonuses = shop > BetterBy(pack.Placement) });

        RewardDataObject Coins(double price) => Improved(times => Catalogue.CoinsFor(turn, price, times));
        RewardDataObject Energy(double price) => Improved(times => Catalogue.EnergyFor(turn, price, times));
        RewardDataObject Diamonds(double price) => Improved(times => Catalogue.DiamondsFor(price, times));

        // The row's amount is rounded before its bonuses are added, so it can exceed the pack's. The larger one counts.
        RewardDataObject Improved(Func<double, RewardDataObject> goods, double least = Better)
        {
            var (pack, row) = (goods(Math.Max(least, shop)), goods(1));
            return new(pack.Name!, Math.Max(pack.Value, (long)Math.Ceiling(row.Value * shop)));
        }

        // A pack has enough tokens to play on, but not to finish the event. Energy makes up the rest of its price.
        Product TokenPack(string placement, double price, string name)
        {
            int energy = GameTokens.All.First(token => token.Name == name).Energy;
            long worth = Energy(price).Value, tokens = Catalogue.Rounded(worth / 3.0 / energy);
            return Pack(placement, price, new(name, tokens), new("energy", worth - tokens * energy));
        }
    }

    private static bool Deliver(Turn turn, Sale sale)
    {
        if (sale.Product.HoldsBonuses)
        {
            Coupons.Use(turn, sale.OrderedAt);
            turn.Player.Shop.HasBoughtPack = true;
        }
        return Purchases.GrantRewards(turn, sale);
    }

    /// <summary>Returns the factor by which a pack contains more than the shop normally gives for its price.</summary>
    private static double BetterBy(string placement) => placement == OfferNames.EnergyPack ? MuchBetter : Better;

    private static Product Pack(string placement, double price, params RewardDataObject[] content) =>
        new(placement, placement, price) { Content = [.. content] };

    private static IEnumerable<Product> Rising(string placement, double[] prices, Func<double, RewardDataObject> goods) =>
        prices.Select((price, i) => Pack(placement + (i + 1), price, goods(price)));
}
