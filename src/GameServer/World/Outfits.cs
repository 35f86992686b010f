using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.World;

/// <summary>
/// The outfits of the chefs, and how they are won. The first outfit of a chef also brings the chef. Four outfits fill a shelf, which brings
/// a prize. If the player has already bought the outfit that a level brings, he gets energy instead.
/// </summary>
public static class Outfits
{
    public const int ShelfSize = 4;
    private const string RewardName = "skin";

    /// <summary>One outfit. The name is that of the skin in the chef's skeleton. Each star raises the chef's boost by 1 percent.</summary>
    public sealed record Outfit(int Id, string Name, int Stars, int WonAtLevel)
    {
        public int ChefId => Id / 1000;
    }

    /// <summary>All outfits. Each chef has a multiple of four, which fill his shelves.</summary>
    public static readonly Outfit[] All =
    [
        new(1001, "BaseOutfit", 0, 1), new(1002, "Sushi", 1, 7), new(1003, "Pirate", 1, 5), new(1004, "Gardener", 1, 9),
        new(1005, "Sailor", 2, 11), new(1006, "Cowboy", 2, 13), new(1007, "Winter", 2, 15), new(1008, "Fiesta", 3, 18),
        new(1009, "Detective", 3, 21), new(1010, "Viking", 4, 24), new(1011, "Wizard", 4, 36), new(1012, "King", 5, 48),

        new(2001, "BaseOutfit", 0, 26), new(2002, "Builder", 2, 27), new(2003, "Pilot", 2, 30), new(2004, "Firefighter", 3, 33),
        new(2005, "Admiral", 3, 39), new(2006, "Musketeer", 4, 42), new(2007, "Knight", 4, 45), new(2008, "Pharaoh", 5, 51),
        new(2009, "Diver", 4, 62), new(2010, "Samurai", 4, 67), new(2011, "Jester", 5, 72), new(2012, "Rockstar", 5, 77),

        new(3001, "BaseOutfit", 0, 54), new(3002, "Burglar", 3, 56), new(3003, "Explorer", 4, 57), new(3004, "Magician", 5, 60),
        new(3005, "Penguin", 4, 64), new(3006, "Dragon", 4, 69), new(3007, "Astronaut", 5, 74), new(3008, "Caveman", 5, 80),
    ];

    public static void Register(Rulebook rules)
    {
        rules.Reward(RewardName, (turn, value, trigger) =>
        {
            if (Array.Find(All, outfit => outfit.Id == value) is not { } outfit) return;
            if (Owns(turn, outfit)) Prizes.Credit(turn, trigger, Shop.TimedOffers.EnergyBesideOutfit(turn));
            else Win(turn, outfit);
        });
        rules.OnLevelUp += (turn, prize) => prize.AddRange(
            All.Where(outfit => outfit.WonAtLevel == turn.Level).Select(outfit => AsOfNow(turn, new(RewardName, outfit.Id))));
        rules.OnNewPlayer += turn =>
        {
            foreach (var outfit in All.Where(outfit => outfit.WonAtLevel <= turn.Level && !Owns(turn, outfit))) Add(turn, outfit);
        };
    }

    /// <summary>Returns what a prize is now. An outfit that the player already owns becomes energy.</summary>
    public static RewardDataObject AsOfNow(Turn turn, RewardDataObject prize) =>
        prize.Name == RewardName && Array.Exists(All, outfit => outfit.Id == prize.Value && Owns(turn, outfit))
            ? Shop.TimedOffers.EnergyBesideOutfit(turn)
            : prize;

    /// <summary>Gives the player all outfits that his levels should have brought him.</summary>
    public static void WinMissing(Turn turn)
    {
        foreach (var outfit in All.Where(outfit => outfit.WonAtLevel <= turn.Level && !Owns(turn, outfit))) Win(turn, outfit);
    }

    /// <summary>Returns the level at which the player wins this chef, together with his first outfit.</summary>
    public static int LevelOfChef(int chefId) => Array.Find(All, outfit => outfit.ChefId == chefId)!.WonAtLevel;

    public static bool IsWonAt(int level) => Array.Exists(All, outfit => outfit.WonAtLevel == level);

    public static ChefDto Describe(int chefId, string name)
    {
        var outfits = Array.FindAll(All, outfit => outfit.ChefId == chefId);
        return new()
        {
            ChefId = chefId, Name = name, BoostType = chefId,
            Skins = [.. outfits.Select(outfit =>
                new SkinDto { SkinId = outfit.Id, Name = outfit.Name, BoostAmount = outfit.Stars, Star = outfit.Stars })],
            Wardrobe =
            [
                .. Enumerable.Range(1, outfits.Length / ShelfSize).Select(shelf =>
                    new ChefWardrobeModel { ChefId = chefId, OutfitCount = shelf * ShelfSize, Rewards = ShelfReward(chefId, shelf) }),
            ],
        };
    }

    private static void Win(Turn turn, Outfit outfit)
    {
        int owned = Add(turn, outfit).Skins.Count;
        turn.Player.Wallet.Star += outfit.Stars;
        if (owned % ShelfSize == 0)
            PendingRewards.Grant(turn, Trigger.WardrobeReward, ShelfReward(outfit.ChefId, owned / ShelfSize));
    }

    /// <summary>Adds an outfit. If the player doesn't have its chef yet, the chef comes with it.</summary>
    private static OwnedChef Add(Turn turn, Outfit outfit)
    {
        var chefs = turn.Player.Chefs.Owned;
        int first = outfit.ChefId * 1000 + 1;
        if (chefs.Find(chef => chef.Id == outfit.ChefId) is not { } chef)
            chefs.Add(chef = new() { Id = outfit.ChefId, Skins = [first], SelectedSkin = first });
        if (outfit.Id != first) chef.Skins.Add(outfit.Id);
        return chef;
    }

    private static bool Owns(Turn turn, Outfit outfit) => turn.Player.Chefs.Owned.Exists(chef => chef.Skins.Contains(outfit.Id));

    /// <summary>The prize for owning all four outfits of a shelf. Later chefs and higher shelves bring more.</summary>
    private static List<RewardDataObject> ShelfReward(int chefId, int shelf) =>
        [new("energy", 25 * (chefId + shelf)), new("chef_exp", 500 * (chefId + shelf - 1))];
}
