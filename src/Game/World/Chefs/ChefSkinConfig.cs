using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>The chefs and outfits that there are, in the server's order.</summary>
public sealed class ChefSkinConfig : Asset
{
    public Dictionary<int, Chef> Chefs { get; } = [];

    /// <summary>Every outfit of every chef.</summary>
    public Dictionary<int, SkinData> Skins { get; } = [];

    public string GetSkinName(int chefId, int skinId) => Chefs[chefId].Skins[skinId].SkinName;

    /// <summary>An outfit's id is a thousand times its chef's, plus its number.</summary>
    public static int ChefOf(int skinId) => skinId / 1000;

    /// <summary>The chef's outfits: those that are owned by their ids, then the others in the catalogue's order.</summary>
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

    /// <summary>Name is the key that the chef's displayed name is looked up by.</summary>
    public sealed record Chef(int ChefId, string Name, Dictionary<int, SkinData> Skins, List<WardrobeObject> Wardrobe);

    /// <summary>An outfit. SkinName is the skin of the chef's skeleton; the outfit adds BoostAmount percent and gives stars.</summary>
    public sealed record SkinData(int SkinId, int ChefId, string ChefName, string SkinName, int BoostAmount, int Star);

    /// <summary>What the wardrobe pays when the player owns that many outfits of the chef.</summary>
    public sealed record WardrobeObject(int ChefId, int OutfitCount, RewardData Rewards);
}
