using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Shop;

public sealed partial class ShopProductHandler
{
    private static readonly Vector2 PicturePlace = new(-212, -6), RibbonPlace = new(-104, 58);
    private static readonly SurfaceColor AdBackground = new(new(0xFFE8F8FF), new(0xFFA9DDFF), PaletteColors.BlueEdge);
    private static readonly Dictionary<string, NamedStyle> ChefStyles = new()
    {
        ["chef_food"] = new(new(0xFFB8570A), IsBold: true), ["chef_exp"] = new(PaletteColors.Blue, IsBold: true),
    };

    private readonly Panel cellBackground = new() { RelativeSize = Vector2.One, Radius = 28, EdgeDepth = 9, HasHighlight = false };
    private readonly Picture productImage = new() { Position = PicturePlace + new Vector2(0, -4), Size = new(148) };
    private readonly Text textAmount = new()
    {
        Name = "Amount", Position = new(-16, -5), Size = new(196, 84), FontSize = 52, MaxLines = 1, NamedStyles = ChefStyles,
        Style = TextStyle.Outlined(SKColors.White, color.Light, color.Edge) with { OutlineWidth = 0.2f },
    };
    private readonly Text textDiscountedAmount = new()
    {
        Name = "UsualAmount", Position = new(-16, 20), FontSize = 26, FitsText = true, Style = ShopParts.OnPaper, IsActive = false,
        Children = { ShopParts.StrikeLine() },
    };
    private readonly Text textDiscount = new()
    {
        Position = new(0, -2), Size = new(150, 36), FontSize = 24, MaxLines = 1, Style = ButtonColor.Red.TextStyle,
    };
    private readonly Panel panelMore = new()
    {
        Name = "More", Color = ButtonColor.Red, Position = new(196, -64), Size = new(170, 44), EdgeDepth = 5, Rotation = 4,
        IsActive = false,
    };
    private readonly SceneObject firstPurchasePanel = new() { Name = "FirstPurchase", IsActive = false };
    private readonly Picture firstPurchaseImage = new() { Position = PicturePlace + new Vector2(0, -9), Size = new(106) };
    private readonly Text textFirstPurchaseInfo = RibbonText(), textFirstPurchaseReward = RibbonText();
    private readonly Panel rectFirstPurchaseInfo = Ribbon(), rectFirstPurchaseReward = Ribbon();
    private readonly Picture cardsBoomIcon = new()
    {
        Name = "CardsBoom", Source = RewardPictures.Of("cards_boom"), Position = new(-146, -40), Size = new(64), IsActive = false,
    };
    private readonly PriceButton buttonPurch = new() { Position = new(194, -3), Size = new(186, 86) };
    private UIRewardBackground? chestGrid;

    protected override void Layout()
    {
        Object.Size = new(600, 138);
        textFirstPurchaseInfo.Value = LocalizationManager.PopupShopFirstPurchaseInfo();
        rectFirstPurchaseInfo.Children.Add(textFirstPurchaseInfo);
        rectFirstPurchaseReward.Children.Add(textFirstPurchaseReward);
        firstPurchasePanel.Children.Add(firstPurchaseImage, rectFirstPurchaseInfo, rectFirstPurchaseReward);
        panelMore.Children.Add(textDiscount);
        Object.Children.Add(
            cellBackground, productImage, firstPurchasePanel, textAmount, textDiscountedAmount, buttonPurch, panelMore, cardsBoomIcon);
    }

    private static Panel Ribbon() => new()
    {
        Color = ButtonColor.Purple, Position = RibbonPlace, Size = new(364, 36), EdgeDepth = 4, Radius = 15, HasShadow = false,
    };

    private static Text RibbonText() => new()
    {
        Position = new(0, -2), Size = new(344, 32), FontSize = 22, MaxLines = 1, Style = ButtonColor.Purple.TextStyle,
    };

    private UIRewardBackground ChestGrid()
    {
        if (chestGrid != null) return chestGrid;
        Object.Children.Add(chestGrid = new() { Position = PicturePlace, Size = new(130), CellSize = new(124), ShouldEnableHalo = false });
        chestGrid.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        cardsBoomIcon.BringToFront();
        return chestGrid;
    }
}
