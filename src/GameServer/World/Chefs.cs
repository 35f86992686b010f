using System.Globalization;
using Bistro.GameServer.Platform;
using Bistro.Wire;

namespace Bistro.GameServer.World;

public sealed class ChefRecord
{
    public int Current { get; set; } = 1;
    public long FreeFoodAt { get; set; }
    public List<OwnedChef> Owned { get; set; } = [new() { Id = 1, Skins = [1001], SelectedSkin = 1001 }];
}

public sealed class OwnedChef
{
    public int Id { get; set; }
    public int Level { get; set; } = 1;
    public int Exp { get; set; }
    public List<int> Skins { get; set; } = [];
    public int SelectedSkin { get; set; }
    public long BoostEndsAt { get; set; }
}

/// <summary>The cooks. A fed chef raises one kind of win for some time. By how much depends on his level and outfits.</summary>
public static class Chefs
{
    public const int Corgi = ChefIds.Corgi, Eagle = ChefIds.Eagle, Monkey = ChefIds.Monkey;

    private const int MaxLevel = 20;
    private const long BoostPerFood = 4 * Millis.Hour;
    private const long FreeFoodEvery = Millis.Day;

    public static readonly ChefDataConfig Catalogue = new()
    {
        Chefs = [Outfits.Describe(Corgi, "Corgi"), Outfits.Describe(Eagle, "Eagle"), Outfits.Describe(Monkey, "Monkey")],
    };

    public static void Register(Rulebook rules)
    {
        rules.OnInit += (turn, init) => (init.Player.Chef, init.Config.Chef) = (Player(turn), Catalogue);
        rules.Get("chefs", 1, turn => new ChefConfigFull { Player = Player(turn), Config = Catalogue });
        rules.Post<RequestSetChefSkin>("chefs/set-chef-skin", 1, SetSkin);
        rules.Get("chefs/{chefId}/feed-free", 1, FeedFree);
        rules.Get("chefs/{chefId}/feed-food", 1, FeedFood);
        rules.Get("chefs/{chefId}/use-exp", 1, UseExp);
        rules.Ad(AdPlacements.DailyChefFood, new AdOffer { Pay = FeedForAd });
        rules.OnLevelUp += (turn, prize) =>
        {
            if (turn.Level >= OpensAt.Chefs) prize.AddRange([new("chef_food", 1), new("chef_exp", 200 + 50 * turn.Level)]);
        };
    }

    /// <summary>Whether all the player's chefs have reached the highest level, so that experience is of no more use.</summary>
    public static bool AreAllAtTop(Turn turn) => turn.Player.Chefs.Owned.TrueForAll(static chef => chef.Level == MaxLevel);

    public static PlayerChefConfig Player(Turn turn) => new()
    {
        CurrentChefId = turn.Player.Chefs.Current,
        FreeFoodAvailable = IsFreeFoodAvailable(turn),
        FreeFoodAvailableAt = turn.Player.Chefs.FreeFoodAt,
        Chefs = turn.Player.Chefs.Owned.ConvertAll(chef => Describe(turn, chef)),
    };

    /// <summary>Returns what the corgi adds to coins from the slot machine. Null if another chef is chosen, or if he is hungry.</summary>
    public static CoinBoost? CoinBoost(Turn turn, long coins)
    {
        var chef = turn.Player.Chefs.Owned.Find(chef => chef.Id == turn.Player.Chefs.Current);
        if (chef is not { Id: Corgi } || chef.BoostEndsAt <= turn.Now) return null;
        int percent = BoostAtLevel(chef.Level) + BoostOfSkins(chef);
        return new() { Trigger = BoostTrigger.ChefBoost, Before = coins, After = coins + coins * percent / 100 };
    }

    private static SetChefSkinResponse SetSkin(Turn turn, RequestSetChefSkin request)
    {
        var chef = turn.Player.Chefs.Owned.Find(chef => chef.Id == request.ChefId);
        if (chef == null || !chef.Skins.Contains(request.SkinId)) return new();
        turn.Player.Chefs.Current = chef.Id;
        chef.SelectedSkin = request.SkinId;
        return new() { IsSuccess = true, Config = new() { Player = Player(turn) } };
    }

    private static ChefFeedResponse FeedFree(Turn turn, string chefId)
    {
        if (Find(turn, chefId) is not { } chef || !IsFreeFoodAvailable(turn)) return new() { State = States.Of(turn) };
        turn.Player.Chefs.FreeFoodAt = turn.Now + FreeFoodEvery;
        return Feed(turn, chef);
    }

    private static ChefFeedResponse FeedFood(Turn turn, string chefId)
    {
        if (Find(turn, chefId) is not { } chef || turn.Player.Wallet.ChefFood < 1) return new() { State = States.Of(turn) };
        turn.Player.Wallet.ChefFood--;
        return Feed(turn, chef);
    }

    private static ChefFeedWithAdResponse? FeedForAd(Turn turn, string? chefId)
    {
        if (Find(turn, chefId) is not { } chef) return null;
        turn.Player.Chefs.Current = chef.Id;
        return new() { Feed = Feed(turn, chef) };
    }

    private static ChefFeedResponse Feed(Turn turn, OwnedChef chef)
    {
        chef.BoostEndsAt = Math.Max(chef.BoostEndsAt, turn.Now) + BoostPerFood;
        return new() { IsSuccess = true, Player = Describe(turn, chef.Id), State = States.Of(turn) };
    }

    /// <summary>Spends all the player's chef experience on this chef. Each new level of a chef brings stars.</summary>
    private static ChefExpResponse UseExp(Turn turn, string chefId)
    {
        var wallet = turn.Player.Wallet;
        if (Find(turn, chefId) is not { } chef || wallet.ChefExp < 1 || chef.Level == MaxLevel)
            return new() { State = States.Of(turn) };
        while (wallet.ChefExp > 0 && chef.Level < MaxLevel)
        {
            int used = Math.Min(wallet.ChefExp, ExpForNextLevel(chef.Level) - chef.Exp);
            wallet.ChefExp -= used;
            chef.Exp += used;
            if (chef.Exp < ExpForNextLevel(chef.Level)) break;
            wallet.Star += StarsForNextLevel(chef.Level);
            chef.Level++;
            chef.Exp = 0;
        }
        return new() { IsSuccess = true, Player = Describe(turn, chef.Id), State = States.Of(turn) };
    }

    private static OwnedChef? Find(Turn turn, string? chefId) =>
        int.TryParse(chefId, CultureInfo.InvariantCulture, out int id) ? turn.Player.Chefs.Owned.Find(chef => chef.Id == id) : null;

    private static bool IsFreeFoodAvailable(Turn turn) => turn.Now >= turn.Player.Chefs.FreeFoodAt;

    private static ChefConfigResponse Describe(Turn turn, int chefId) => new()
    {
        Chef = Describe(turn, turn.Player.Chefs.Owned.Find(chef => chef.Id == chefId)!),
        FreeFoodAvailable = IsFreeFoodAvailable(turn),
        FreeFoodAvailableAt = turn.Player.Chefs.FreeFoodAt,
    };

    private static PlayerChefDto Describe(Turn turn, OwnedChef chef) => new()
    {
        ChefId = chef.Id,
        ChefLevel = chef.Level,
        IsMaxLevel = chef.Level == MaxLevel,
        ChefExp = chef.Exp,
        TotalExp = ExpForNextLevel(chef.Level),
        SkinBoostAmount = BoostOfSkins(chef),
        BaseBoostAmount = BoostAtLevel(chef.Level),
        NextLevelBaseBoostAmount = BoostAtLevel(Math.Min(chef.Level + 1, MaxLevel)),
        Star = StarsForNextLevel(chef.Level),
        UnlockedSkinIds = chef.Skins,
        SelectedSkinId = chef.SelectedSkin,
        BoostActive = chef.BoostEndsAt > turn.Now,
        BoostEndsAt = chef.BoostEndsAt,
    };

    private static int ExpForNextLevel(int level) => 1000 * level;

    private static int StarsForNextLevel(int level) => level < MaxLevel ? 5 : 0;

    /// <summary>By how many percent a chef of this level raises his kind of win, such as coins from the slot machine.</summary>
    private static int BoostAtLevel(int level) => 10 + 2 * (level - 1);

    private static int BoostOfSkins(OwnedChef chef) =>
        Catalogue.Chefs[chef.Id - 1].Skins.Where(skin => chef.Skins.Contains(skin.SkinId)).Sum(skin => skin.BoostAmount);
}
