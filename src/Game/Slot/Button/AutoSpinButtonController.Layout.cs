/*
 * Builds the half-transparent hint plate at the bottom of the spin button; Start fills in its
 * text, and Update decides in every frame whether it shows.
 */
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Slot;

public abstract partial class AutoSpinButtonController
{
    private readonly NamePlate holdHint = new(
        new Panel { Color = PanelColor.Night, Size = new(0, 38), EdgeDepth = 0, Radius = 19, HasHighlight = false, HasShadow = false, Alpha = 0.5f },
        new Text
        {
            Name = "HoldHint", FontSize = 25, MaxLines = 1, Size = new(320, 36),
            Style = TextStyle.Outlined(SKColors.White, SKColors.White, PaletteColors.NightLight),
        }, margin: 16)
    { Anchor = Place.Bottom, Position = new(0, 30) };

    protected override void Layout()
    {
        base.Layout();
        // HideButton switches off PlayButtonBase, so the hint disappears together with the button.
        PlayButtonBase.Children.Add(holdHint);
    }
}
