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

    private readonly Counter coins = new() { Name = "Coins", Icon = "Coin", Size = new(204, 52), Anchor = Place.Left, Pivot = Place.Left };
    private readonly Counter panelStarBar = new() { Name = "Stars", Icon = "Star", Size = new(124, 52) };
    private readonly Counter panelEnergyBar = new() { Name = "Energy", Icon = "Energy", Size = new(170, 52), IsPlainAtRest = true };
    private readonly Counter panelDiamondBar = new() { Name = "Diamonds", Icon = "Diamond", Size = new(170, 52), IsPlainAtRest = true };
    private readonly Counter panelShieldBar = new() { Name = "Shields", Icon = "Shield", Size = new(128, 52) };

    private readonly Button coinBarShop = new() { Name = "CoinBarShop", Size = new(240, 60) };
    private readonly PushButton plusIconTopBar = new()
    {
        Name = "Plus", Icon = "Plus", Size = new(44, 46), Anchor = Place.Right, Position = new(-21, 0),
    };
    private readonly Picture rotatingCoinUI = new() { Source = "Coin", RelativeSize = new(1.2f), IsActive = false };
    private readonly Particles uiCoinParticleAnimation = Sparkles(PaletteColors.GoldLight), shieldFlash = Sparkles(PaletteColors.BlueLight);

    private readonly PushButton panelBackButton = new() { Name = "Back", Icon = "Back", Color = ButtonColor.Purple, Size = new(64, 64) };
    private readonly PushButton panelHamburgerMenuButton = new()
    {
        Name = "Menu", Icon = "Menu", Color = ButtonColor.Purple, Size = new(64, 68), Anchor = Place.Right, Position = new(-46, 2),
    };

    private readonly Badge hamburgerMenuNotificationDot = new() { Size = new(32, 32), Position = new(-4, 4) };
    private readonly SceneObject panelTopBarBase = new() { RelativeSize = Vector2.One };
    private readonly Row counters = new() { RelativeSize = Vector2.One, Spacing = 18, Padding = new(20, 0), Align = Place.Left };

    private readonly Backdrop blackBackground = new() { IsActive = false, RelativeSize = default, Size = GameHost.CanvasSize };
    private readonly SpeechBubble extraShieldInfoPanel = new()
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
        isDefaultLayout = true;
        coinBarShop.IsInteractable = true;
        plusIconTopBar.IsActive = !isInTutorial;
        Object.Layer = Layers.TopBar;
    }

    public void SetTopBarToCoinSlot() => ShowOnly(Parts.Coins | Parts.Back);

    public void SetTopBarToTrail() => ShowOnly(Parts.Coins | Parts.Energy | Parts.Back);

    public void SetTopBarToDailySpin() => ShowOnly(Parts.Coins | Parts.Energy);

    [Hears("SetTopBarToChef")]
    public void SetTopBarToChef() => ShowOnly(Parts.Coins | Parts.Back);

    public void DisableAllPanels() =>
        isDefaultLayout = panelStarBar.IsActive = panelShieldBar.IsActive = panelHamburgerMenuButton.IsActive = false;

    public void EnableStarPanel() => panelStarBar.IsActive = true;

    public void EnableShieldPanel() => panelShieldBar.IsActive = true;

    public void EnableHamburgerMenu() => panelHamburgerMenuButton.IsActive = true;

    public void DisableHamburgerMenu() => isDefaultLayout = panelHamburgerMenuButton.IsActive = false;

    public void DarkenPanels() => panelStarBar.Tint = panelShieldBar.Tint = Darkened;

    public void LightenPanels() => panelStarBar.Tint = panelShieldBar.Tint = SKColors.White;

    protected override void Layout()
    {
        Object.Size = new(GameHost.CanvasSize.X, 96);
        (Object.Anchor, Object.Pivot) = (Place.Top, Place.Top);
        (blackBackground.Anchor, blackBackground.Pivot) = (Place.Top, Place.Top);
        Object.Children.Add(panelTopBarBase);
        panelTopBarBase.Children.Add(blackBackground, counters, panelHamburgerMenuButton);
        counters.Children.Add(panelBackButton, coinBarShop, panelDiamondBar, panelStarBar, panelEnergyBar, panelShieldBar);
        coinBarShop.Children.Add(coins, plusIconTopBar, failOfferCoins);
        panelDiamondBar.Children.Add(failOfferDiamonds);
        coins.IconObject.Children.Add(rotatingCoinUI, uiCoinParticleAnimation);
        panelShieldBar.IconObject.Children.Add(shieldFlash, leftHalf, rightHalf, shieldLoss);
        panelShieldBar.Children.Add(extraShieldInfoPanel);
        panelHamburgerMenuButton.Children.Add(hamburgerMenuNotificationDot);

        coinBarShop.Clicked = plusIconTopBar.Clicked = OnButtonClickedShop;
        failOfferCoins.Clicked = failOfferDiamonds.Clicked = OnButtonClickedFailOfferCounter.Raise;
        (panelBackButton.Clicked, panelHamburgerMenuButton.Clicked) = (OnButtonClickReceivedTopBarBack, OnButtonClickedMenu);
        CoinTarget.ObjectHeld = coins.IconObject;
        StarTarget.ObjectHeld = panelStarBar.IconObject;
        ShieldTarget.ObjectHeld = panelShieldBar.IconObject;
        (TopBarEnergyTarget.ObjectHeld, DiamondTarget.ObjectHeld) = (panelEnergyBar.IconObject, panelDiamondBar.IconObject);
        MenuTarget.ObjectHeld = panelHamburgerMenuButton;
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
        (coinBarShop.IsActive, panelDiamondBar.IsActive) = (parts.HasFlag(Parts.Coins), parts.HasFlag(Parts.Diamonds));
        (panelStarBar.IsActive, panelShieldBar.IsActive) = (parts.HasFlag(Parts.Stars), parts.HasFlag(Parts.Shields));
        (panelEnergyBar.IsActive, panelHamburgerMenuButton.IsActive) = (parts.HasFlag(Parts.Energy), parts.HasFlag(Parts.Menu));
        panelBackButton.IsActive = parts.HasFlag(Parts.Back);
    }
}
