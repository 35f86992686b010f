/*
 * Turns a reward into a RewardLook, the key of a picture or skeleton plus a skin name.
 * RewardLooks.Of joins two separate lookups: GetSkeletalDataRewardName gives the key and
 * GetSkinName the skin, both switching on the reward's name. Chests depend on ChestConfig, where
 * the reward's value is the chest's id, and trail items on the current type in TrailConfig. Both
 * fields must be set before those rewards are looked up.
 */
using Bistro.Engine;
using Bistro.Game.MiniGames;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>How a reward looks: the key of a picture or skeleton, and one of its skins.</summary>
public readonly record struct RewardLook(string Key, string Skin = "")
{
    public const string GiftBoxKey = "chest_giftbox";

    /// <summary>
    /// Pads the number to two digits, so 3 gives the skin "GiftBoxes03".
    /// </summary>
    public static RewardLook GiftBox(int skinNumber) => new(GiftBoxKey, $"GiftBoxes{skinNumber:00}");
}

/// <summary>Finds the look of a reward. The tier chooses between several looks, such as one cup of energy or three.</summary>
public sealed class RewardLooks : Asset
{
    public ChestConfig ChestConfig = null!;
    public TrailConfig TrailConfig = null!;

    public string TrailItemSkin => TrailConfig.CurrentTrailType == 2 ? "PR_2" : "PR_1";

    public RewardLook Of(RewardDataObject item, int skinTier = 1) => new(GetSkeletalDataRewardName(item), GetSkinName(item, skinTier));

    public string GetSkeletalDataRewardName(RewardDataObject? item, bool isGiftBox = false)
    {
        if (item == null || isGiftBox) return RewardLook.GiftBoxKey;
        if (item.Name != "chest") return item.Name ?? "";
        // A chest id that isn't in the config gives null here and so gets the default chest, not
        // an error.
        return FindChest(item)?.DisplayType switch
        {
            DisplayType.GiftBox => RewardLook.GiftBoxKey,
            null or DisplayType.Default => "chest_default",
            DisplayType.Pinata => "chest_pinata",
            DisplayType.CardPack => "chest_cardpack",
            _ => "chest",
        };
    }

    /// <summary>
    /// What picks the skin differs by name: the tier, the value or a config. For "skin", 2001 %
    /// 1000 is 1 and gives "Chef", while 2002 gives "Skin". For "ultra_attack", 25 / 10 is 2 and
    /// gives "Gold". Unlisted tiers and values end in an empty skin.
    /// </summary>
    public string GetSkinName(RewardDataObject item, int skinTier) => item.Name switch
    {
        "energy" => skinTier switch { 1 or 2 => "Energy2", 3 => "Energy3", _ => "" },
        "diamond" => skinTier switch { 1 => "Diamond2", 2 => "Diamond1", _ => "" },
        "card" => skinTier switch { 1 => "Common", 2 => "Gold", 3 => "Deck", _ => "" },
        "giftbox" => RewardLook.GiftBox(skinTier).Skin,
        "chef_food" => "Food",
        "skin" => item.Value % 1000 == 1 ? "Chef" : "Skin",
        "ultra_attack" => (item.Value / 10) switch { 1 => "Silver", 2 => "Gold", 3 => "Black", _ => "" },
        "shell_game" when item.Value is >= 1 and <= 4 => "ShellGame",
        "eagle_game" when item.Value is >= 1 and <= 3 => "EagleGame",
        "trail_item" => TrailItemSkin,
        "chest" => FindChest(item)?.Name ?? "",
        _ => "",
    };

    private Chest? FindChest(RewardDataObject item) => ChestConfig.Chests.GetValueOrDefault((int)item.Value);
}
