using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>Introduces a mini-game with the banner alone.</summary>
public sealed class PanelHandlerGenericSplashSkeletal : PanelHandlerBanner
{
    public void ShowPanelShellGameSplash() => ShowBanner(OutfitsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleSkins());

    public void ShowPanelVizivUrizGameSplash() => ShowBanner(CardsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleCards());

    public void ShowPanelEagleGameSplash() => ShowBanner(CardsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleCards());

    public void ShowPanelMagicalQuestSplash() =>
        ShowBanner("default", LocalizationManager.TutorialUnlockedTitleCollectibleCards(), "MagicalQuestSplash");
}
