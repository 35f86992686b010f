using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

public sealed partial class PanelHandlerShop
{
    private const float ListTop = 196;

    private readonly TiledPicture background = new() { RelativeSize = Vector2.One };
    private readonly Picture awning = new() { Anchor = Place.Top, Pivot = Place.Top, Size = new(640, 240) };
    private readonly ShopWallet wallet = new();
    private readonly Scroll sectionScroll = new()
    {
        Name = "ShopSections", Anchor = Place.Bottom, Pivot = Place.Bottom, Size = new(640, GameHost.CanvasSize.Y - ListTop),
    };
    private readonly SceneObject panelContentBlocker = new()
    {
        Name = "ShopBlocker", RelativeSize = Vector2.One, IsTouchable = true, IsActive = false,
    };
    private ShopSlider slider = null!;
    private ShopSection energy = null!, coins = null!, diamonds = null!, chefs = null!, chests = null!;

    protected override Vector2? MoveInStartPosition => new(0, GameHost.CanvasSize.Y);
    protected override float MoveEaseAmplitude => 0;
    protected override float MoveInAnimationDuration => 0.3f;

    protected override SceneObject CreatePanel()
    {
        var closeButton = new CrossButton { Anchor = Place.TopRight, Position = new(-52, 54) };
        closeButton.Clicked = HidePanel;
        sectionScroll.Content = new Column
        {
            Size = new(640, 0), FitsChildren = true, Spacing = 16, Padding = new(0, SpaceAboveSections),
            Children =
            {
                (slider = new ShopSlider { MayStart = MayStart, Started = () => Block(mayBringLuckySpin: false) }),
                (energy = new(LocalizationManager.PopupShopSectionEnergy(), ButtonColor.Green)),
                (coins = new(LocalizationManager.PopupShopSectionCoin(), ButtonColor.Gold)),
                (diamonds = new(LocalizationManager.PopupShopSectionDiamond(), ButtonColor.Blue)),
                (chefs = new(LocalizationManager.PopupShopSectionChef(), ButtonColor.Red)),
                (chests = new(LocalizationManager.PopupShopSectionChest(), ButtonColor.Purple)),
            },
        };
        return new()
        {
            Name = "Shop", Size = GameHost.CanvasSize, IsOpaque = true,
            Children =
            {
                background, sectionScroll, panelContentBlocker, awning,
                new Title
                {
                    Value = LocalizationManager.PopupShopTitle(), Anchor = Place.Top, Position = new(0, 150), Size = new(310, 90),
                    FontSize = 72,
                },
                wallet, closeButton,
            },
        };
    }
}
