using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Slot;

public abstract partial class AutoSpinButtonController
{
    private readonly Text holdHint = new()
    {
        Name = "HoldHint", FontSize = 25, MaxLines = 1, Size = new(320, 36), Anchor = Place.Bottom, Position = new(0, 30),
        Style = TextStyle.Outlined(SKColors.White, SKColors.White, PaletteColors.NightLight),
    };

    protected override void Layout()
    {
        base.Layout();
        PlayButtonBase.Children.Add(holdHint);
    }
}
