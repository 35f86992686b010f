namespace Bistro.Game.Localization;

/// <summary>Texts about the restaurants and the map.</summary>
public sealed partial class LocalizationManager
{
    public string GeneralMetaRepairNow() => TableGeneral["Meta_RepairNow"];

    public string PopupGeneralMetaLevelCompleted() => TablePopupGeneral["META_LevelCompleted"];

    public string PopupGeneralMetaNextLevel() => TablePopupGeneral["META_NextLevel"];
    public string PopupGeneralNewSeasonButton() => TablePopupGeneral["META_NewSeasonButton"];
    public string PopupGeneralComingSoonTitle() => TablePopupGeneral["META_ComingSoonTitle"];
    public string PopupGeneralComingSoonInfo() => TablePopupGeneral["META_ComingSoonInfo"];
    public string PopupGeneralSeasonBuiltInfo() => TablePopupGeneral["META_SeasonBuiltInfo"];
    public string PopupGeneralComingSoonButton() => TablePopupGeneral["META_ComingSoonButton"];

    private StringTable TableMap => Tables[nameof(TableMap)];

    public string MapFeatureX(string featureId) => TableMap[featureId];
    public string MapFeatureTitle() => TableMap["FeatureTitle"];
    public string MapTitle() => TableMap["MAP_Title"];
    public string MapVisit() => TableMap["MAP_Visit"];
    public string MapSelect() => TableMap["MAP_Select"];
    public string MapMetaArenaTitle() => TableMap["Meta_ArenaTitle"];
    public string MapFeatureAutoSpin() => TableMap["Feature_AutoSpin"];
    public string MapFeatureExtraEnergy() => TableMap["Feature_ExtraEnergy"];
    public string MapFeatureFeatureLiveEvent() => TableMap["Feature_LiveEvent"];
    public string MapFeatureDailySpin() => TableMap["Feature_DailySpin"];
    public string MapFeatureRewardCalendar() => TableMap["Feature_RewardCalendar"];

    private StringTable TableMapLevels => Tables[nameof(TableMapLevels)];

    public string MapLevelName(int level) => TableMapLevels[$"Level{level:D4}"];
}
