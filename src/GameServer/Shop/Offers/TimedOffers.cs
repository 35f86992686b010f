using Bistro.GameServer.Calendar;
using Bistro.GameServer.Cards;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

public sealed class OfferRecord
{
    public long LevelUpOfferEndsAt { get; set; }

    /// <summary>When the starter pack ends. It is null until the player's level opens the offers.</summary>
    public long? StarterEndsAt { get; set; }

    /// <summary>
    /// The id of the last offer from which the player has bought a pack, among those offers that sell him only one of their packs.
    /// </summary>
    public string? PickedOffer { get; set; }

    /// <summary>The latest ladders, today's last. The earlier ones are kept for steps that were paid but not yet delivered.</summary>
    public List<PlayerLadderDto> Ladders { get; set; } = [];

    public PiggyRecord PiggyBank { get; set; } = new();
}

/// <summary>The offers that end after a time: the starter pack, the one after a level-up, and the offer of the day.</summary>
public static class TimedOffers
{
    private const int StarterDays = 3, LastStarterLevel = 20;

    /// <summary>The price of the offer that the player puts together himself, and which part of that price each pick is worth.</summary>
    private const double PersonalizedPrice = 7.99, PickShare = 0.6;

    /// <summary>The offers of the day from Monday to Friday. The weekend has its own.</summary>
    private static readonly string[] OnWeekdays =
        [OfferNames.OnePlusGame, OfferNames.PickOne, OfferNames.Personalized, OfferNames.PickAll, OfferNames.OnePlusOne];

    public static readonly QueuedPopup[] QueueRows =
    [
        new(OfferNames.PopupOf(OfferNames.LevelUp), Moments.LevelUp) { ShowsOnce = true },
        OfTheDay(OfferNames.StarterPack) with { IsBoundToDate = true }, OfTheDay(OfferNames.Weekend), .. OnWeekdays.Select(OfTheDay),
    ];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.TimedOffers);
        rules.Sell("offer", Products);
        rules.Sell("pick_one", PickOne, DeliverPick);
        rules.OnLevelUp += (turn, _) =>
        {
            if (turn.HasOpened(OpensAt.LevelUpOffer) && MiniGames.LevelGames.HasRoomForPopup(turn.Level))
                turn.Player.Offers.LevelUpOfferEndsAt = turn.Now + Millis.Day;
        };
        rules.OnInit += (turn, init) =>
            (init.Config.RemoteConfig ??= new()).ShopDesignGroup = turn.Player.Id.Sum(letter => letter) % 2 == 0 ? "A" : "B";
    }

    /// <summary>Returns the energy that a player can pick in place of an outfit, and gets for an outfit that he already owns.</summary>
    public static RewardDataObject EnergyBesideOutfit(Turn turn) => Catalogue.EnergyFor(turn, PersonalizedPrice, PickShare);

    /// <summary>Returns the name of today's offer, or null if none runs.</summary>
    public static string? OfTheDay(Turn turn) => turn.Running(EventKind.TimedOffers) is not { } day ? null
        : DateTimeOffset.FromUnixTimeMilliseconds(day.StartsAt).DayOfWeek is var weekday and not (DayOfWeek.Saturday or DayOfWeek.Sunday)
            ? OnWeekdays[weekday - DayOfWeek.Monday]
            : OfferNames.Weekend;

    public static bool HasStarterPack(Turn turn) =>
        turn.World.Scenario.HasOffers && turn.HasOpened(OpensAt.Offers) && turn.Level <= LastStarterLevel && turn.Now < StarterEnd(turn);

    /// <summary>Returns when the starter pack ends. Its days begin when the player could first see it.</summary>
    private static long StarterEnd(Turn turn) =>
        turn.Player.Offers.StarterEndsAt ??= turn.World.StartOf(turn.Today + StarterDays);

    private static QueuedPopup OfTheDay(string placement) => new(OfferNames.PopupOf(placement), Moments.OutOfEnergy)
    {
        FromLevel = OpensAt.Offers, IsOffer = true,
        IsOffered = turn => Products(turn).Concat(PickOne(turn))
            .Any(product => product.Placement.StartsWith(placement) && Purchases.TimesBought(turn, product) == 0),
    };

    private static IEnumerable<Product> Products(Turn turn)
    {
        if (HasStarterPack(turn))
        {
            yield return WithPercent(turn, Mixed(turn, OfferNames.StarterPack, 1.99, times: 4, new("diamond", 10))) with
            {
                OfferId = "Starter",
                EndsAt = StarterEnd(turn),
            };
        }
        if (turn.World.Scenario.HasOffers && turn.Now < turn.Player.Offers.LevelUpOfferEndsAt)
        {
            yield return Mixed(turn, OfferNames.LevelUp, 4.99, times: 2, Chest(ChestTypes.Deluxe)) with
            {
                OfferId = $"LevelUp{turn.Level}",
                EndsAt = turn.Player.Offers.LevelUpOfferEndsAt,
                Order = IconOrders.Offer + 1,
            };
        }
        if (DailyProduct(turn) is { } daily) yield return ForToday(turn, daily);
    }

    private static Product? DailyProduct(Turn turn) => OfTheDay(turn) switch
    {
        OfferNames.Weekend =>
            WithPercent(turn, Mixed(turn, OfferNames.Weekend, 9.99, times: 2.05, Chest(ChestTypes.Magical))) with { Limit = 3 },
        OfferNames.OnePlusOne => Pair(OfferNames.OnePlusOne, 5.99, Halves(turn, 5.99, times: 1)),
        OfferNames.OnePlusGame =>
            Pair(OfferNames.OnePlusGame, 3.99, Halves(turn, 3.99, times: 1.5)) with { Extra = [MiniGames.ShellGame.Prize(turn)] },
        OfferNames.Personalized => new(OfferNames.Personalized, OfferNames.Personalized, PersonalizedPrice)
        {
            Limit = 1, Choices = Choices(turn),
        },
        _ => null,
    };

    private static Product Pair(string placement, double price, List<RewardDataObject> goods) =>
        new(placement, placement, price) { Content = goods, Extra = goods, Limit = 2 };

    /// <summary>
    /// Lists the goods for the offer that the player puts together himself. He picks one from each list, but nothing that he already owns.
    /// </summary>
    private static List<List<RewardDataObject>> Choices(Turn turn)
    {
        var day = turn.Running(EventKind.TimedOffers)!;
        var card = day.InTurn(CardCatalogue.Decks[0].Cards);
        var outfit = Outfits.All.FirstOrDefault(outfit => outfit.WonAtLevel > day.Level) ?? Outfits.All[^1];
        const double price = PersonalizedPrice, share = PickShare;
        var (energy, coins, diamonds) =
            (EnergyBesideOutfit(turn), Catalogue.CoinsFor(turn, price, share), Catalogue.DiamondsFor(price, share));
        return
        [
            [energy, coins, diamonds],
            [new("card", card.Id.RewardValue), Catalogue.ChefExpFor(turn, price, share), coins, energy, diamonds],
            [new("skin", outfit.Id), Catalogue.ChefFoodFor(price, share), energy, coins],
        ];
    }

    private static IEnumerable<Product> PickOne(Turn turn)
    {
        if (OfTheDay(turn) is not ((OfferNames.PickOne or OfferNames.PickAll) and var name)) return [];
        const double price = 4.99;
        List<RewardDataObject>[] packs =
        [
            [Catalogue.EnergyFor(turn, price, 1.5), new("diamond", 10)],
            [.. Halves(turn, price, times: 1.5), Chest(ChestTypes.Deluxe)],
            [Catalogue.CoinsFor(turn, price, 1.5), new("chef_food", 3)],
        ];
        var products = packs.Select((pack, i) => new Product(name + (i + 1), name + (i + 1), price) { Content = pack, Limit = 1 }).ToList();
        if (name == OfferNames.PickAll)
        {
            var all = packs.SelectMany(pack => pack)
                .GroupBy(item => item.Name!, (kind, items) => new RewardDataObject(kind, items.Sum(item => item.Value)));
            products.Add(new(name + 4, name + 4, 11.99) { Content = [.. all], Limit = 1 });
        }
        return products.Select(product => ForToday(turn, product)).Where(product => product.OfferId != turn.Player.Offers.PickedOffer);
    }

    private static bool DeliverPick(Turn turn, Sale sale)
    {
        if (turn.Player.Offers.PickedOffer == sale.Product.OfferId) return false;
        turn.Player.Offers.PickedOffer = sale.Product.OfferId;
        return Purchases.GrantRewards(turn, sale);
    }

    private static Product ForToday(Turn turn, Product product)
    {
        var day = turn.Running(EventKind.TimedOffers)!;
        return product with { OfferId = day.Id, EndsAt = day.EndsAt, Order = IconOrders.Offer + 2 };
    }

    private static Product WithPercent(Turn turn, Product offer) =>
        offer with { Bonus = new() { Percent = Catalogue.PercentMore(turn.Level, offer.Price, offer.Content) } };

    private static Product Mixed(Turn turn, string placement, double price, double times, RewardDataObject extra) =>
        new(placement, placement, price) { Content = [extra, .. Halves(turn, price, times)], Limit = 1, Order = IconOrders.Offer };

    private static List<RewardDataObject> Halves(Turn turn, double price, double times) =>
        [Catalogue.CoinsFor(turn, price, times / 2), Catalogue.EnergyFor(turn, price, times / 2)];

    private static RewardDataObject Chest(int type) => new("chest", type);
}
