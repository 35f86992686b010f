using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

public sealed partial class UIPanelCollectibleRecipe
{
    private static readonly Vector2 RowSize = new(540, 184), StatusPlace = new(84, 30);

    private readonly Picture dish = new() { Size = new(160), Position = new(-178, -6) };
    private readonly Panel ribbon = new() { Size = new(336, 58), Position = new(84, -46), EdgeDepth = 6, HasShadow = false };
    private readonly Text deckName = new() { Size = new(312, 44), Position = new(84, -49), FontSize = 30, MaxLines = 1 };
    private readonly UIProgressBarController progress = new() { Object = { Size = new(280, 40), Position = new(62, 30) } };
    private readonly Title completed = new() { Size = new(320, 56), Position = StatusPlace, FontSize = 40 };
    private readonly Text expired = new()
    {
        Size = new(320, 56), Position = StatusPlace, FontSize = 36, Style = ButtonColor.Grey.TextStyle,
    };
    private readonly Badge newMark = new() { Position = new(-10, 10) };

    protected override void Layout()
    {
        (completed.Value, expired.Value) =
            (LocalizationManager.PopupGeneralCompleted(), LocalizationManager.PopupCollectibleCardsExpired());
        Object.Size = RowSize;
        Object.Children.Add(new Button
        {
            Name = "Recipe", Size = RowSize, Clicked = OnButtonClickedCardDeck,
            Children =
            {
                new Panel { Color = PanelColor.White, Size = RowSize, Radius = 26, EdgeDepth = 8 },
                dish, ribbon, deckName, progress, completed, expired, newMark,
            },
        });
    }
}
