using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

public sealed partial class PanelHandlerChefSkinWon
{
    private static readonly TextStyle OnPaper = TextStyle.Plain(PaletteColors.Night, isBold: true);

    private readonly Panel backgroundImage = new() { Size = new(540, 640), Radius = 40, EdgeDepth = 18, Position = new(0, -110) };
    private readonly ChefView character = ChefView.Animated();
    private readonly Particles confetti = Confetti.New();
    private readonly Title titleText = new() { Size = new(576, 110), FontSize = 76, Arch = 16 };
    private readonly Title textSkinName = new() { Name = "WonName", Size = new(500, 64), FontSize = 50, Position = new(0, -66) };
    private readonly Text textChefInfo = new() { Size = new(490, 100), FontSize = 30, Style = OnPaper, Position = new(0, 26) };
    private readonly Text textRewardInfo = new() { Size = new(340, 56), FontSize = 27, Style = OnPaper, Position = new(76, 54) };
    private readonly Text textBoost = new()
    {
        Name = "WonBoost", Size = new(150, 60), FontSize = 50, MaxLines = 1, Style = ButtonColor.Green.TextStyle, Position = new(-176, 54),
    };

    private readonly StarRow stars = new(52) { Position = new(0, -4) };
    private readonly SceneObject outfitInfo = new(), outfitButtons = new() { Position = new(0, 470) };
    private readonly SceneObject contentInfo_1 = new() { Position = new(0, -510) };
    private readonly Panel contentInfo_2 = new() { Size = new(570, 224), Radius = 30, Position = new(0, 264) };
    private readonly PushButton dressButton = new() { Name = "WearOutfit", Size = new(270, 100), Position = new(146, 0) };
    private readonly PushButton collectButton = new()
    {
        Name = "CollectOutfit", Color = ButtonColor.Blue, Size = new(270, 100), Position = new(-146, 0), Components = { new BackTap() },
    };
    private readonly Button continueButton = new()
    {
        Name = "ContinueChef", RelativeSize = Vector2.One, Components = { new BackTap() },
    };

    protected override byte BackgroundImageMaxAlphaValue => Dark;

    protected override SceneObject CreatePanel()
    {
        PanelPostOpenEvent = PlayOpeningAnimation;
        character.Size = new(432, 540);
        character.Position = new(0, -130);
        confetti.Position = new(0, -260);
        dressButton.Clicked = DressButtonClicked;
        collectButton.Clicked = CollectButtonClicked;
        continueButton.Clicked = HidePanel;
        collectButton.Text = LocalizationManager.PopupSkinScreenSkinWonPanelGet();
        backgroundImage.Children.Add(new Skeleton("Halo") { Skin = "Yellow", Animation = "Loop", Size = new(540), Position = new(0, -30) });
        contentInfo_1.Children.Add(titleText);
        outfitInfo.Children.Add(stars, textBoost, textRewardInfo);
        contentInfo_2.Children.Add(textSkinName, textChefInfo, outfitInfo);
        outfitButtons.Children.Add(collectButton, dressButton);
        continueButton.Children.Add(new Text
        {
            Value = LocalizationManager.PopupGeneralTapToContinue(), Size = new(520, 60), FontSize = 38, Style = PanelColor.Night.TextStyle,
            Position = outfitButtons.Position, Components = { new SpaceTap() },
        });
        return new SceneObject
        {
            RelativeSize = Vector2.One,
            Children = { backgroundImage, character, contentInfo_1, contentInfo_2, confetti, outfitButtons, continueButton },
        };
    }
}
