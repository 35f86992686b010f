/*
 * Looks chefs and outfits up in ChefSkinConfig and uses the names found there as keys for
 * LocalizationManager. An id that the config does not contain gives an empty name instead of an
 * exception, which also covers the time before the config has been read.
 */
using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.World;

/// <summary>Texts about chefs and outfits that several screens show.</summary>
public sealed class ChefTexts : Asset
{
    private const string Highlight = "#FFAB00";

    public LocalizationManager LocalizationManager = null!;
    public ChefSkinConfig ChefSkinConfig = null!;

    public string ChefName(int chefId) =>
        ChefSkinConfig.Chefs.TryGetValue(chefId, out var chef) ? LocalizationManager.CorgiSkinNames(chef.Name) : "";

    /// <summary>
    /// The key joins the two names with an underscore: chef "A" with outfit "B" gives "A_B".
    /// </summary>
    public string OutfitName(int skinId) => ChefSkinConfig.Skins.TryGetValue(skinId, out var skin)
        ? LocalizationManager.CorgiSkinNames($"{skin.ChefName}_{skin.SkinName}")
        : "";

    /// <summary>Says which kind of win this chef raises.</summary>
    public string Bonus(int chefId) => chefId switch
    {
        ChefSkinPlayer.Eagle => LocalizationManager.SkinScreenIncreaseSabotageReward(),
        ChefSkinPlayer.Monkey => LocalizationManager.SkinScreenIncreaseHeistReward(),
        _ => LocalizationManager.SkinScreenIncreaseCoinReward(),
    };

    /// <summary>Says which kind of win a chef will raise who is still locked.</summary>
    public string LockedBonus(int chefId) => chefId == ChefSkinPlayer.Eagle
        ? LocalizationManager.SkinScreenIncreaseSabotageReward(Highlight)
        : LocalizationManager.SkinScreenIncreaseHeistReward(Highlight);

    /// <summary>
    /// The levels are fixed here and not read from the config. Any id other than the corgi's and
    /// the eagle's gets "54", so another chef would need a case of his own.
    /// </summary>
    public string Unlock(int chefId) => chefId == ChefSkinPlayer.Corgi
        ? ""
        : LocalizationManager.SkinScreenReachLevelXToUnlock(Highlight, chefId == ChefSkinPlayer.Eagle ? "26" : "54");

    public static string Stars(int count) => $"{count}<sprite name=\"Star_Icon\">";
}
