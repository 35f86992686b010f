namespace Bistro.Game.Localization;

/// <summary>Texts about chefs, their levels and their outfits.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TablePopupSkinScreen => Tables[nameof(TablePopupSkinScreen)];

    public string SkinScreenIncreaseCoinReward() => TablePopupSkinScreen["SkinScreen_RewardInfo_00"];
    public string SkinScreenIncreaseSabotageReward() => TablePopupSkinScreen["SkinScreen_RewardInfo_Eagle"];
    public string SkinScreenIncreaseHeistReward() => TablePopupSkinScreen["SkinScreen_RewardInfo_Monkey"];
    public string SkinScreenIncreaseHeistReward(string color) =>
        TablePopupSkinScreen["SkinScreen_LockedInfoHeist"].Replace("TXT_COLOR", color);
    public string SkinScreenIncreaseSabotageReward(string color) =>
        TablePopupSkinScreen["SkinScreen_LockedInfoSabotage"].Replace("TXT_COLOR", color);
    public string SkinScreenReachLevelXToUnlock(string color, string value) =>
        TablePopupSkinScreen["SkinScreen_LockedChefUnlockLevel"].Replace("TXT_VALUE", value).Replace("TXT_COLOR", color);
    public string SkinScreenSelect() => TablePopupSkinScreen["SkinScreen_Select"];
    public string SkinScreenInUse() => TablePopupSkinScreen["SkinScreen_InUse"];
    public string SkinScreenHungry() => TablePopupSkinScreen["SkinScreen_Hungry"];
    public string SkinScreenLocked() => TablePopupSkinScreen["SkinScreen_Locked"];
    public string PopupDress() => TablePopupSkinScreen["PanelSkinWon_Dress"];
    public string PopupSkinScreenRewardsIncrease() => TablePopupSkinScreen["SkinScreen_RewardsIncreaseBy"];
    public string PopupSkinScreenNextLevel() => TablePopupSkinScreen["SkinScreen_NextLevel"];
    public string PopupSkinScreenLevel() => TablePopupSkinScreen["SkinScreen_Level"];
    public string PopupSkinScreenOutfit() => TablePopupSkinScreen["SkinScreen_Outfit"];
    public string PopupSkinScreenXp() => TablePopupSkinScreen["SkinScreen_Xp"];
    public string PopupSkinScreenSkinWonPanelNewSkin() => TablePopupSkinScreen["PanelSkinWon_NewSkin"];
    public string PopupSkinScreenSkinWonPanelNewChefUnlocked() => TablePopupSkinScreen["PanelSkinWon_NewChefUnlocked"];
    public string PopupSkinScreenSkinWonPanelInfoEagle() => TablePopupSkinScreen["PanelSkinWon_InfoEagle"];
    public string PopupSkinScreenSkinWonPanelInfoMonkey() => TablePopupSkinScreen["PanelSkinWon_InfoMonkey"];
    public string PopupSkinScreenSkinWonPanelGet() => TablePopupSkinScreen["PanelSkinWon_Get"];
    public string PopupSkinScreenStar() => TablePopupSkinScreen["SkinScreen_Star"];
    public string OutfitsInfoTitle() => TablePopupSkinScreen["Outfits_InfoTitle"];
    public string OutfitsInfo(int index) => TablePopupSkinScreen[$"Outfits_Info{index}"];

    private StringTable TableCorgiSkinNames => Tables[nameof(TableCorgiSkinNames)];

    public string CorgiSkinNames(string id) => TableCorgiSkinNames[id];
}
