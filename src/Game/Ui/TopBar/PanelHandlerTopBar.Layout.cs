using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

public sealed partial class PanelHandlerTopBar
{
    private readonly Counter coins = new() { Name = "Coins", Icon = "Coin", Size = new(230, 52) };
    private readonly Counter stars = new() { Name = "Stars", Icon = "Star", Size = new(124, 52) };
    private readonly Counter energy = new() { Name = "Energy", Icon = "Energy", Size = new(150, 52) };
    private readonly Counter shields = new() { Name = "Shields", Icon = "Shield", Size = new(128, 52) };

    private readonly Particles shieldFlash = new()
    {
        Sources = ["Sparkle"], Burst = 6, PictureSize = new(16, 34), Speed = new(60, 190), Drag = 3, Lifetime = new(0.3f, 0.5f),
        SizeOverLife = static life => 1 - life, PlaysWhenShown = false, Duration = 0,
        Palette = [PaletteColors.BlueLight, PaletteColors.Cream],
    };

    private readonly Row panelTopBarBase = new() { RelativeSize = Vector2.One, Spacing = 20, Padding = new(22, 0), Align = Place.Left };
    private readonly PushButton backButton = new() { Name = "Back", Icon = "Back", Color = ButtonColor.Purple, Size = new(64, 64) };

    protected override void Layout()
    {
        Object.Size = new(GameHost.CanvasSize.X, 96);
        (Object.Layer, Object.Anchor, Object.Pivot) = (Layers.TopBar, Place.Top, Place.Top);
        Object.Children.Add(panelTopBarBase);
        panelTopBarBase.Children.Add(backButton, coins, stars, energy, shields);
        shields.IconObject.Children.Add(shieldFlash);
        backButton.Clicked = OnButtonClickReceivedTopBarBack;
        (CoinTarget.ObjectHeld, ShieldTarget.ObjectHeld) = (coins.IconObject, shields.IconObject);
        SetTopBarToDefault();
    }

    private void SetTopBarToDefault()
    {
        stars.IsActive = shields.IsActive = true;
        energy.IsActive = backButton.IsActive = false;
    }

    /// On side screens coins and energy are all that counts.
    private void SetTopBarToSide(bool hasBackButton)
    {
        stars.IsActive = shields.IsActive = false;
        (energy.IsActive, backButton.IsActive) = (true, hasBackButton);
    }
}
