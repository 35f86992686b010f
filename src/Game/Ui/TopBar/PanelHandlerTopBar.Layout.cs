using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using SkiaSharp;

namespace Bistro.Game.Ui;

public sealed partial class PanelHandlerTopBar
{
    private static readonly string[] CoinTurn =
        ["Coin", "CoinSide1", "CoinSide2", "CoinSide3", "CoinSide4", "CoinSide3", "CoinSide2", "CoinSide1"];
    private static readonly SKColor Darkened = new(100, 100, 100);

    private readonly Counter coins = new() { Name = "Coins", Icon = "Coin", Size = new(212, 52), Anchor = Place.Left, Pivot = Place.Left };
    private readonly Counter stars = new() { Name = "Stars", Icon = "Star", Size = new(124, 52) };
    private readonly Counter energy = new() { Name = "Energy", Icon = "Energy", Size = new(170, 52) };
    private readonly Counter diamonds = new() { Name = "Diamonds", Icon = "Diamond", Size = new(170, 52) };
    private readonly Counter shields = new() { Name = "Shields", Icon = "Shield", Size = new(128, 52) };

    private readonly Button coinBarShop = new() { Name = "CoinBarShop", Size = new(240, 60) };
    private readonly PushButton plusIcon = new()
    {
        Name = "Plus", Icon = "Plus", Size = new(44, 46), Anchor = Place.Right, Position = new(-21, 0),
    };
    private readonly Picture rotatingCoin = new() { Source = "Coin", RelativeSize = new(1.2f), IsActive = false };
    private readonly Particles coinSparkles = Sparkles(PaletteColors.GoldLight), shieldFlash = Sparkles(PaletteColors.BlueLight);

    private readonly PushButton backButton = new() { Name = "Back", Icon = "Back", Color = ButtonColor.Purple, Size = new(64, 64) };
    private readonly PushButton menuButton = new()
    {
        Name = "Menu", Icon = "Menu", Color = ButtonColor.Purple, Size = new(64, 68), Anchor = Place.Right, Position = new(-46, 2),
    };

    private readonly Badge menuBadge = new() { Size = new(32, 32), Position = new(-4, 4) };
    private readonly SceneObject panelTopBarBase = new() { RelativeSize = Vector2.One };
    private readonly Row counters = new() { RelativeSize = Vector2.One, Spacing = 18, Padding = new(20, 0), Align = Place.Left };

    private readonly Backdrop blackBackground = new() { IsActive = false, RelativeSize = default, Size = GameHost.CanvasSize };
    private readonly SpeechBubble extraShieldInfo = new()
    {
        Name = "ExtraShieldInfo", Tail = new(0.72f, 0), Anchor = Place.Bottom, IsActive = false,
    };

    private bool isDefaultLayout;

    [Flags]
    private enum Parts
    {
        Coins = 1, Stars = 2, Energy = 4, Diamonds = 8, Shields = 16, Menu = 32, Back = 64,
    }

    public void SetTopBarToDefault()
    {
        failOfferCoins.IsActive = failOfferDiamonds.IsActive = false;
        ShowOnly(Parts.Coins | Parts.Stars | Parts.Shields | (FeatureUnlockController.IsTopBarHamburgerMenuEnabled() ? Parts.Menu : 0));
        (isDefaultLayout, coinBarShop.IsInteractable, plusIcon.IsActive) = (true, true, !isInTutorial);
        Object.Layer = Layers.TopBar;
    }

    public void SetTopBarToMagicalCoinSlot() => ShowOnly(Parts.Coins | Parts.Back);

    public void SetTopBarToVizivUriz() => ShowOnly(Parts.Coins | Parts.Energy | Parts.Back);

    public void SetTopBarToDailySpin() => ShowOnly(Parts.Coins | Parts.Energy);

    [Hears("SetTopBarToChef")]
    public void SetTopBarToChef() => ShowOnly(Parts.Coins | Parts.Back);

    public void DisableAllPanels() => isDefaultLayout = stars.IsActive = shields.IsActive = menuButton.IsActive = false;

    public void EnableStarPanel() => stars.IsActive = true;

    public void EnableShieldPanel() => shields.IsActive = true;

    public void EnableHamburgerMenu() => menuButton.IsActive = true;

    public void DisableHamburgerMenu() => isDefaultLayout = menuButton.IsActive = false;

    public void DarkenPanels() => stars.Tint = shields.Tint = Darkened;

    public void LightenPanels() => stars.Tint = shields.Tint = SKColors.White;

    protected override void Layout()
    {
        Object.Size = new(GameHost.CanvasSize.X, 96);
        (Object.Anchor, Object.Pivot) = (Place.Top, Place.Top);
        (blackBackground.Anchor, blackBackground.Pivot) = (Place.Top, Place.Top);
        Object.Children.Add(panelTopBarBase);
        panelTopBarBase.Children.Add(blackBackground, counters, menuButton);
        counters.Children.Add(backButton, coinBarShop, diamonds, stars, energy, shields);
        coinBarShop.Children.Add(coins, plusIcon, failOfferCoins);
        diamonds.Children.Add(failOfferDiamonds);
        coins.IconObject.Children.Add(rotatingCoin, coinSparkles);
        shields.IconObject.Children.Add(shieldFlash);
        shields.Children.Add(extraShieldInfo);
        menuButton.Children.Add(menuBadge);

        coinBarShop.Clicked = plusIcon.Clicked = OnButtonClickedShop;
        failOfferCoins.Clicked = failOfferDiamonds.Clicked = OnButtonClickedFailOfferCounter.Raise;
        (backButton.Clicked, menuButton.Clicked) = (OnButtonClickReceivedTopBarBack, OnButtonClickedMenu);
        (CoinTarget.ObjectHeld, StarTarget.ObjectHeld, ShieldTarget.ObjectHeld) = (coins.IconObject, stars.IconObject, shields.IconObject);
        (TopBarEnergyTarget.ObjectHeld, DiamondTarget.ObjectHeld) = (energy.IconObject, diamonds.IconObject);
        MenuTarget.ObjectHeld = menuButton;
        TopBarLocator.ObjectHeld = this;
        SetTopBarToDefault();
    }

    private static Particles Sparkles(SKColor color) => new()
    {
        Sources = ["Sparkle"], Burst = 6, PictureSize = new(16, 34), Speed = new(60, 190), Drag = 3, Lifetime = new(0.3f, 0.5f),
        SizeOverLife = static life => 1 - life, PlaysWhenShown = false, Duration = 0, Palette = [color, PaletteColors.Cream],
    };

    private void ShowOnly(Parts parts)
    {
        isDefaultLayout = false;
        (coinBarShop.IsActive, diamonds.IsActive) = (parts.HasFlag(Parts.Coins), parts.HasFlag(Parts.Diamonds));
        (stars.IsActive, shields.IsActive) = (parts.HasFlag(Parts.Stars), parts.HasFlag(Parts.Shields));
        (energy.IsActive, menuButton.IsActive) = (parts.HasFlag(Parts.Energy), parts.HasFlag(Parts.Menu));
        backButton.IsActive = parts.HasFlag(Parts.Back);
    }
}
