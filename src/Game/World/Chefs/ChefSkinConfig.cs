using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>All chefs and outfits of the game, in the server's order.</summary>
public sealed class ChefSkinConfig : Asset
{
    public Dictionary<int, Chef> Chefs { get; } = [];

    /// <summary>The outfits of all chefs, by their ids.</summary>
    public Dictionary<int, SkinData> Skins { get; } = [];

    public string GetSkinName(int chefId, int skinId) => Chefs[chefId].Skins[skinId].SkinName;

    /// <summary>The id of the chef to whom this outfit belongs. An outfit's id is the chef's id × 1000, plus a number.</summary>
    public static int ChefOf(int skinId) => skinId / 1000;

    /// <summary>The outfits of a chef: first those that the player owns, by id, then the others in the server's order.</summary>
    public List<SkinData> SortUnlockedSkinsToStart(int chefId, List<int> owned) => Chefs.TryGetValue(chefId, out var chef)
        ? [.. chef.Skins.Values.OrderBy(skin => owned.Contains(skin.SkinId) ? skin.SkinId : int.MaxValue)]
        : [];

    public void ParseChefConfig(ChefDataConfig config)
    {
        Chefs.Clear();
        Skins.Clear();
        foreach (var dto in config.Chefs)
        {
            var chef = new Chef(dto.ChefId, dto.Name ?? "", [], dto.Wardrobe.ConvertAll(ToWardrobe));
            foreach (var skin in dto.Skins)
                chef.Skins[skin.SkinId] = Skins[skin.SkinId] =
                    new SkinData(skin.SkinId, chef.ChefId, chef.Name, skin.Name ?? "", skin.BoostAmount, skin.Star);
            Chefs[chef.ChefId] = chef;
        }
    }

    private static WardrobeObject ToWardrobe(ChefWardrobeModel dto) => new(dto.ChefId, dto.OutfitCount, new RewardData(
        $"WardrobeReward{dto.OutfitCount}-{dto.ChefId}", (int)Trigger.WardrobeReward, dto.Rewards));

    /// <summary>A chef. Name is the key under which the texts have the name that players see.</summary>
    public sealed record Chef(int ChefId, string Name, Dictionary<int, SkinData> Skins, List<WardrobeObject> Wardrobe);

    /// <summary>An outfit. SkinName is its name in the chef's skeleton, BoostAmount is in percent, Star is how many stars it has.</summary>
    public sealed record SkinData(int SkinId, int ChefId, string ChefName, string SkinName, int BoostAmount, int Star);

    /// <summary>The reward for owning this many outfits of a chef.</summary>
    public sealed record WardrobeObject(int ChefId, int OutfitCount, RewardData Rewards);
}
