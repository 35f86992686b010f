using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

public sealed partial class PanelHandlerTopBar
{
    private readonly Counter coins = new() { Name = "Coins", Icon = "Coin", Size = new(240, 54) };
    private readonly Counter stars = new() { Name = "Stars", Icon = "Star", Size = new(132, 54) };
    private readonly Counter energies = new() { Name = "Energy", Icon = "Energy", Size = new(150, 54) };
    private readonly Counter shields = new() { Name = "Shields", Icon = "Shield", Size = new(144, 54) };

    private readonly Particles shieldFlash = new()
    {
        Sources = ["Sparkle"], Burst = 6, PictureSize = new(16, 34), Speed = new(60, 190), Drag = 3, Lifetime = new(0.3f, 0.5f),
        SizeOverLife = static life => 1 - life, PlaysWhenShown = false, Duration = 0,
        Palette = [PaletteColors.BlueLight, PaletteColors.Cream],
    };

    private readonly Row panelTopBarBase = new() { RelativeSize = Vector2.One, Spacing = 34, Padding = new(26, 0), Align = Place.Left };
    private readonly PushButton backButton = new() { Name = "Back", Icon = "Back", Color = ButtonColor.Purple, Size = new(64, 64) };
    private readonly TextPanelScrambler coin, star, energy;

    public PanelHandlerTopBar() => (coin, star, energy) = (CountIn(coins), CountIn(stars), CountIn(energies));

    protected override void Layout()
    {
        Object.Size = new(GameHost.CanvasSize.X, 96);
        Object.Children.Add(panelTopBarBase);
        panelTopBarBase.Children.Add(backButton, coins, stars, energies, shields);
        shields.IconObject.Children.Add(shieldFlash);
        backButton.Clicked = OnButtonClickReceivedTopBarBack;
        (CoinTarget.ObjectHeld, ShieldTarget.ObjectHeld) = (coins.IconObject, shields.IconObject);
        SetTopBarToDefault();
    }

    private void SetTopBarToDefault()
    {
        stars.IsActive = shields.IsActive = true;
        energies.IsActive = backButton.IsActive = false;
    }

    /// On side screens coins and energy are all that counts.
    private void SetTopBarToSide(bool hasBackButton)
    {
        stars.IsActive = shields.IsActive = false;
        (energies.IsActive, backButton.IsActive) = (true, hasBackButton);
    }

    private static TextPanelScrambler CountIn(Counter counter) =>
        new(counter, amount => counter.Text = amount.ToPrice()) { Started = () => counter.IconObject.Bump() };
}
