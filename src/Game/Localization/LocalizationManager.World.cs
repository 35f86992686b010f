namespace Bistro.Game.Localization;

/// Restaurants and the map between them.
public sealed partial class LocalizationManager
{
    public string GeneralMetaRepairNow() => TableGeneral["Meta_RepairNow"];

    public string PopupGeneralMetaLevelCompleted() => TablePopupGeneral["META_LevelCompleted"];

    private StringTable TableMap => Tables[nameof(TableMap)];

    public string MapFeatureX(string featureId) => TableMap[featureId];
    public string MapFeatureTitle() => TableMap["FeatureTitle"];
    public string MapVisit() => TableMap["MAP_Visit"];
    public string MapSelect() => TableMap["MAP_Select"];
    public string MapMetaArenaTitle() => TableMap["Meta_ArenaTitle"];
    public string MapFeatureAutoSpin() => TableMap["Feature_AutoSpin"];
    public string MapFeatureFeatureLiveEvent() => TableMap["Feature_LiveEvent"];
    public string MapFeatureDailySpin() => TableMap["Feature_DailySpin"];
    public string MapFeatureRewardCalendar() => TableMap["Feature_RewardCalendar"];

    private StringTable TableMapLevels => Tables[nameof(TableMapLevels)];

    public string MapLevelName(int level) => TableMapLevels[$"Level{level:D4}"];
}
