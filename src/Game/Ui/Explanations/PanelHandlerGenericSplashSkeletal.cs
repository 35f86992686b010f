using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>Introduces a mini-game with the banner alone.</summary>
public sealed class PanelHandlerGenericSplashSkeletal : PanelHandlerBanner
{
    public void ShowPanelShellGameSplash() => ShowBanner(OutfitsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleSkins());

    public void ShowPanelTrailGameSplash() => ShowBanner(CardsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleCards());

    public void ShowPanelEagleGameSplash() => ShowBanner(CardsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleCards());

    public void ShowPanelCoinSlotSplash() =>
        ShowBanner("default", LocalizationManager.TutorialUnlockedTitleCollectibleCards(), "MagicWoodSplash");
}
