/*
 * Creates one skeleton banner and shows it with the skin and title that a derived popup passes to
 * ShowBanner. CreatePanel ties the title to the skeleton, and derived popups add their own objects
 * to the panel it returns.
 */
using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The base of popups that show a waving banner with a title. A tap anywhere closes them.</summary>
public abstract class PanelHandlerBanner : PanelHandler
{
    protected const string CardsSkin = "CardCollect", OutfitsSkin = "Skins";

    public LocalizationManager LocalizationManager = null!;

    private readonly Title textFieldTitle = new() { Size = new(420, 76), FontSize = 50, Arch = 12 };

    protected Skeleton SkeletonGraphicBanners { get; } = new() { Size = new(620, 620) };

    protected override bool IsPanelSolid => false;
    protected override byte BackgroundImageMaxAlphaValue => Dark;

    protected void ShowBanner(string skin, string title, string skeleton = "UnlockBanner")
    {
        // The data comes first, because the skin and the animation are looked up by name in the
        // skeleton that is set.
        SkeletonGraphicBanners.Data = Game.Assets.Get<SkeletonData>(skeleton);
        SkeletonGraphicBanners.Skin = skin;
        SkeletonGraphicBanners.Animation = "Loop";
        textFieldTitle.Value = title;
        ShowPanel();
    }

    protected override SceneObject CreatePanel()
    {
        SkeletonGraphicBanners.Data = Game.Assets.Get<SkeletonData>("UnlockBanner");
        // The title hangs on the bone named title, so it moves with the waving banner.
        SkeletonGraphicBanners.OnBones["title"] = textFieldTitle;
        return new SceneObject { Children = { SkeletonGraphicBanners } };
    }
}
