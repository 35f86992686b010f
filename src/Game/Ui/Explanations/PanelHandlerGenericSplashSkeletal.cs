using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The popup that introduces a mini-game with only a banner.</summary>
public sealed class PanelHandlerGenericSplashSkeletal : PanelHandlerBanner
{
    public void ShowPanelShellGameSplash() => ShowBanner(OutfitsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleSkins());

    public void ShowPanelTrailGameSplash() => ShowBanner(CardsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleCards());

    public void ShowPanelEagleGameSplash() => ShowBanner(CardsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleCards());

    public void ShowPanelCoinSlotSplash() =>
        ShowBanner("default", LocalizationManager.TutorialUnlockedTitleCollectibleCards(), "MagicWoodSplash");
}
