using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// A popup around a waving banner that carries its title. A tap anywhere closes it.
public abstract class PanelHandlerBanner : PanelHandler
{
    protected const string CardsSkin = "CardCollect", OutfitsSkin = "Skins";

    public LocalizationManager LocalizationManager = null!;

    private readonly Title textFieldTitle = new() { Size = new(420, 76), FontSize = 50, Arch = 12 };

    protected Skeleton SkeletonGraphicBanners { get; } = new() { Size = new(620, 620) };

    protected override bool IsPanelSolid => false;
    protected override byte BackgroundImageMaxAlphaValue => 200;

    protected void ShowBanner(string skin, string title, string skeleton = "UnlockBanner")
    {
        SkeletonGraphicBanners.Data = Game.Assets.Get<SkeletonData>(skeleton);
        (SkeletonGraphicBanners.Skin, SkeletonGraphicBanners.Animation, textFieldTitle.Value) = (skin, "Loop", title);
        ShowPanel();
    }

    protected override SceneObject CreatePanel()
    {
        SkeletonGraphicBanners.Data = Game.Assets.Get<SkeletonData>("UnlockBanner");
        SkeletonGraphicBanners.OnBones["title"] = textFieldTitle;
        return new SceneObject { Children = { SkeletonGraphicBanners } };
    }
}

/// Announces that cards or outfits are open now, with three lines about them.
public sealed class PanelHandlerGenericInfo : PanelHandlerBanner
{
    private readonly Text textFieldTitleUnlocked = new()
    {
        Position = new(0, -450), Size = new(560, 70), FontSize = 46, Style = PanelColor.Night.TextStyle,
    };
    private readonly Text[] textFields = [Line(-76), Line(-6), Line(64)];

    public void ShowPanelCollectibleCardsUnlocked() =>
        Show(CardsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleCards(), LocalizationManager.TutorialUnlockedCollectibleCards);

    public void ShowPanelCollectibleSkinsUnlocked() =>
        Show(OutfitsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleSkins(),
            LocalizationManager.TutorialUnlockedCollectibleSkins);

    protected override SceneObject CreatePanel()
    {
        var panel = base.CreatePanel();
        SkeletonGraphicBanners.Position = new(0, -140);
        panel.Children.Add(textFieldTitleUnlocked, new Panel
        {
            Position = new(0, 300), Size = new(540, 270), Radius = 32, Children = { textFields[0], textFields[1], textFields[2] },
        });
        return panel;
    }

    private static Text Line(float y) => new()
    {
        Position = new(0, y), Size = new(480, 64), FontSize = 30, Style = TextStyle.Plain(PaletteColors.Night),
    };

    private void Show(string skin, string title, Func<int, string> line)
    {
        textFieldTitleUnlocked.Value = LocalizationManager.TutorialUnlockedTitle();
        foreach (var (i, text) in textFields.Index()) text.Value = line(i);
        ShowBanner(skin, title);
    }
}

/// Introduces a mini-game with the banner alone.
public sealed class PanelHandlerGenericSplashSkeletal : PanelHandlerBanner
{
    public void ShowPanelShellGameSplash() => ShowBanner(OutfitsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleSkins());

    public void ShowPanelVizivUrizGameSplash() => ShowBanner(CardsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleCards());

    public void ShowPanelEagleGameSplash() => ShowBanner(CardsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleCards());

    public void ShowPanelMagicalQuestSplash() =>
        ShowBanner("default", LocalizationManager.TutorialUnlockedTitleCollectibleCards(), "MagicalQuestSplash");
}
