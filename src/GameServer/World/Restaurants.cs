using Bistro.GameServer.Calendar;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Platform;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.GameServer.Tutorial;
using Bistro.Wire;

namespace Bistro.GameServer.World;

/// <summary>The player's own restaurant, as far as he has built it.</summary>
public sealed class RestaurantRecord
{
    public int Level { get; set; } = 1;
    public StructuresDto Structures { get; set; } = new();

    /// <summary>Whether the player has received the prize for finishing the last restaurant.</summary>
    public bool HasLastPrize { get; set; }

    /// <summary>Whether the player now builds a restaurant on the arena instead of his own.</summary>
    public bool IsOnArena { get; set; }
}

/// <summary>The rules for building and repairing a restaurant, and for moving on to the next one.</summary>
public static class Restaurants
{
    public const int LevelCount = OpensAt.Arena - 1;

    /// <summary>How many stars a restaurant has: five for each of its four items.</summary>
    public const int StarsPerLevel = 20;

    /// <summary>The level from which on a new restaurant also brings coins for its first star, as a chest's coins aren't enough.</summary>
    private const int StarPrizeFromLevel = 25;

    private const int RepairAdsADay = 2;

    public static void Register(Rulebook rules)
    {
        rules.Get("kitchen/prices", 2, Prices);
        rules.Post<RestaurantBuildV2Request>("restaurant/build", 2, Build);
        rules.Get("restaurant/level-up", 2, MoveOn);
        rules.OnInit += (turn, init) => init.Config.Restaurant = Prices(turn);
        rules.OnLevelUp += AddPrize;
        rules.Ad(AdPlacements.SabotageRecover, new AdOffer
        {
            IsOnOffer = turn => DamagedItem(turn) != null && Ads.WatchedToday(turn, AdPlacements.SabotageRecover) < RepairAdsADay,
            Describe = (turn, config) => config.SabotageRecoverConfig.Structure = DamagedItem(turn),
            Pay = (turn, _) => RepairForAd(turn),
        });
    }

    /// <summary>
    /// Pays for the next star or repair of an item, and builds it. False, with nothing changed, if there is none or the coins are too few.
    /// </summary>
    public static bool TryBuild(Turn turn, StructuresDto items, string? item, StructurePrices prices)
    {
        if (!RestaurantItems.Names.Contains(item)) return false;
        if (prices.OfNextStep(item!, items.Get(item!)) is not { } price || price > turn.Player.Wallet.Coin) return false;
        turn.Player.Wallet.Coin -= price;
        items.Raise(item!);
        turn.Count(PlayerAction.Build);
        return true;
    }

    /// <summary>Returns the items of the restaurant that the player builds now: his own one, or the one on the arena.</summary>
    public static StructuresDto ItemsOf(Turn turn) => ItemsOf(turn.Player);

    internal static StructuresDto ItemsOf(Players.PlayerRecord player) =>
        player.Restaurant.IsOnArena ? player.Arena.Structures : player.Restaurant.Structures;

    /// <summary>Damages an item of the player's restaurant. He also loses the star or, on the arena, the crown.</summary>
    public static void Hit(Turn turn, string item)
    {
        Opponents.RivalRaids.BeginPeace(turn);
        var items = ItemsOf(turn);
        int before = items.CountStars();
        items.Hit(item);
        Earn(turn, items.CountStars() - before);
    }

    /// <summary>Adds the stars that the player has built, or takes those that an attack has cost. On the arena, they are crowns.</summary>
    public static void Earn(Turn turn, int stars)
    {
        var (wallet, arena) = (turn.Player.Wallet, turn.Player.Arena);
        if (!turn.Player.Restaurant.IsOnArena)
        {
            wallet.Star = Math.Max(0, wallet.Star + stars);
            GrantLastPrize(turn);
            return;
        }
        (wallet.Crown, arena.Crowns) = (Math.Max(0, wallet.Crown + stars), Math.Max(0, arena.Crowns + stars));

        // The last star may also come from a repair for an ad, and a second time after an attack.
        if (arena.Structures.CountStars() != StarsPerLevel || arena.Completed.Contains(arena.Level)) return;
        arena.Completed.Add(arena.Level);
        PendingRewards.Grant(turn, Trigger.LevelUpReward,
            new("energy", EnergyFor(turn.Level)), FirstStar(turn, arena.Completed.Count), new("chest", ChestTypes.Deluxe));
        Boosters.PayVillageMaster(turn);
    }

    /// <summary>Moves the player to the next restaurant and its events. He gets a prize to which all features can add.</summary>
    public static void LevelUp(Turn turn)
    {
        turn.Player.Restaurant.Level++;
        turn.Player.Restaurant.Structures = new();
        EventCalendar.Settle(turn);
        var prize = new List<RewardDataObject>();
        turn.Rules.OnLevelUp?.Invoke(turn, prize);
        if (prize.Count > 0) PendingRewards.Grant(turn, Trigger.LevelUpReward, Prizes.Together(prize));
    }

    /// <summary>Grants the prize for the last restaurant with its last star, as no level follows. It is larger than all others.</summary>
    private static void GrantLastPrize(Turn turn)
    {
        var restaurant = turn.Player.Restaurant;
        if (restaurant.HasLastPrize || State(turn) is not { IsLastRestaurant: true, IsRestaurantCompleted: true }) return;
        restaurant.HasLastPrize = true;
        PendingRewards.Grant(turn, Trigger.LevelUpReward,
            new("energy", 500), FirstStar(turn), new("chest", ChestTypes.Magical), new("chef_food", 3));
        Boosters.PayVillageMaster(turn);
    }

    public static GetPlayerRestaurantV2Dto State(Turn turn) => new()
    {
        Level = turn.Level,
        Structures = turn.Player.Restaurant.Structures,
        IsLastRestaurant = turn.Level >= LevelCount,
        IsRestaurantCompleted = turn.Player.Restaurant.Structures.CountStars() == StarsPerLevel,
    };

    /// <summary>Returns the place where a restaurant stands. The later ones stand where the first ones did, in another light.</summary>
    public static int PlaceOf(int level) => (level - 1) % (LevelCount / 2);

    /// <summary>Returns how many coins a spin with a bet of 1 wins on average on this level.</summary>
    public static long CoinsPerSpin(int level) => 5_000 + 5_000L * level;

    /// <summary>Returns the prices of the restaurant that the player builds now.</summary>
    public static StructurePrices PricesOf(Turn turn, int discount = 0) =>
        RestaurantPrices.Of(turn.Level, discount, turn.Player.Restaurant.IsOnArena ? Raids.Arena.CountOthersBuilt(turn) : 0);

    public static PlayerRestaurantPrices Prices(Turn turn)
    {
        var (state, discount) = (Raids.Arena.RestaurantOf(turn) ?? State(turn), Boosters.BuildDiscount(turn));
        return new()
        {
            Prices = PricesOf(turn),
            BoostedPrices = discount > 0 ? PricesOf(turn, discount) : null,
            Discount = discount,
            IsLevelCompleted = state.IsRestaurantCompleted,
            IsLastLevel = state.IsLastRestaurant,
            MinAppVersionNext = "",
        };
    }

    private static RestaurantBuildV2Response Build(Turn turn, RestaurantBuildV2Request request)
    {
        var restaurant = turn.Player.Restaurant;
        bool isBuilt = !restaurant.IsOnArena && !Tutorials.IsOpen(turn)
            && TryBuild(turn, restaurant.Structures, request.Structure, PricesOf(turn, Boosters.BuildDiscount(turn)));
        if (isBuilt) Earn(turn, stars: 1);
        return new() { IsSuccess = isBuilt, Structure = request.Structure, State = States.Of(turn) };
    }

    private static RestaurantLevelUpV2Response MoveOn(Turn turn)
    {
        bool mayMoveOn = State(turn) is { IsRestaurantCompleted: true, IsLastRestaurant: false };
        if (mayMoveOn) LevelUp(turn);
        return new() { IsSuccess = mayMoveOn, Energy = Energy.Config(turn), Shield = Shields.Config(turn), State = States.Of(turn) };
    }

    /// <summary>How much energy a new level brings. It is enough for a good part of that level.</summary>
    private static int EnergyFor(int level) => 40 + level / 5 * 10;

    private static void AddPrize(Turn turn, List<RewardDataObject> prize)
    {
        if (turn.Level >= StarPrizeFromLevel) prize.Insert(0, FirstStar(turn));
        prize.Insert(0, new("energy", EnergyFor(turn.Level)));
    }

    /// <summary>Returns coins for the cheapest star of the next restaurant, so that the player can begin it at once.</summary>
    private static RewardDataObject FirstStar(Turn turn, int builtInSeason = 0)
    {
        var prices = RestaurantPrices.Of(turn.Level, discount: 0, builtInSeason);
        return new("coin", RestaurantItems.Names.Min(item => prices.OfNextStep(item, value: 0)!.Value));
    }

    private static string? DamagedItem(Turn turn) => Array.Find(RestaurantItems.Names, ItemsOf(turn).IsDamaged);

    private static AdWatchResponse RepairForAd(Turn turn)
    {
        ItemsOf(turn).Raise(DamagedItem(turn)!);
        Earn(turn, stars: 1);
        return new SabotageRecoverAdResponse { Repair = new() { IsSuccess = true } };
    }
}
