namespace Bistro.Game.Localization;

/// <summary>Texts with which the chefs explain the game to new players.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TablePopupTutorialSteps => Tables[nameof(TablePopupTutorialSteps)];

    public string TutorialUnlockedTitleCollectibleCards() => TablePopupTutorialSteps["Tutorial_Cards_UnlockedTitle"];
    public string TutorialUnlockedTitle() => TablePopupTutorialSteps["Tutorial_UnlockedTitle"];
    public string TutorialUnlockedCollectibleCards(int index) => TablePopupTutorialSteps[$"Tutorial_Cards_Unlocked_{index}"];
    public string TutorialUnlockedTitleCollectibleSkins() => TablePopupTutorialSteps["Tutorial_Skins_UnlockedTitle"];
    public string TutorialUnlockedCollectibleSkins(int index) => TablePopupTutorialSteps[$"Tutorial_Skins_Unlocked_{index}"];
    public string AssetTutorialStep(int index) => TablePopupTutorialSteps[$"Tutorial_Step{index:D2}"];
    public string AssetTutorialStep(string key) => TablePopupTutorialSteps[key];
    public string AssetTutorialStepInfo(string? stepKey) => TablePopupTutorialSteps[stepKey];
    public string PopupTutorialStepsExtraShield(string count) =>
        TablePopupTutorialSteps.Fill("Tutorial_Extra_Shield_Info", ("COUNT", count));
    public string TutorialUnlockedTitleChefs() => TablePopupTutorialSteps["Tutorial_Chefs_UnlockedTitle"];
    public string TutorialUnlockedChefs(int index) => TablePopupTutorialSteps[$"Tutorial_Chefs_Unlocked_{index}"];
    public string TutorialTapToContinue() => TablePopupTutorialSteps["Tutorial_TapToContinue"];
    public string TutorialSkip() => TablePopupTutorialSteps["Tutorial_Skip"];
    public string TutorialBuildReminder() => TablePopupTutorialSteps["Tutorial_BuildReminder"];
    public string TutorialExplore() => TablePopupTutorialSteps["Tutorial_Button_Explore"];

    public string TutorialOk() => TablePopupCollectibleCards["Tutorial_Button"];
}
