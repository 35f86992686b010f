using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

public sealed partial class UIPanelCollectibleRecipe
{
    private static readonly Vector2 RowSize = new(540, 184), StatusPlace = new(84, 30);

    private readonly Picture imageBackgroundCardDeck = new() { Size = new(160), Position = new(-178, -6) };
    private readonly Panel imageRibbon = new() { Size = new(336, 58), Position = new(84, -46), EdgeDepth = 6, HasShadow = false };
    private readonly Text textDeckName = new() { Size = new(312, 44), Position = new(84, -49), FontSize = 30, MaxLines = 1 };
    private readonly UIProgressBarController progress = new() { Object = { Size = new(284, 50), Position = new(58, 32) } };
    private readonly Title textDeckCompleted = new() { Size = new(320, 56), Position = StatusPlace, FontSize = 40 };
    private readonly Text textDeckExpired = new()
    {
        Size = new(320, 56), Position = StatusPlace, FontSize = 36, Style = ButtonColor.Grey.TextStyle,
    };
    private readonly Badge panelNewCardNotificationBase = new() { Position = new(-10, 10) };

    protected override void Layout()
    {
        (textDeckCompleted.Value, textDeckExpired.Value) =
            (LocalizationManager.PopupGeneralCompleted(), LocalizationManager.PopupCollectibleCardsExpired());
        Object.Size = RowSize;
        Object.Children.Add(new Button
        {
            Name = "Recipe", Size = RowSize, Clicked = OnButtonClickedCardDeck,
            Children =
            {
                new Panel { Color = PanelColor.White, Size = RowSize, Radius = 26, EdgeDepth = 8 },
                imageBackgroundCardDeck, imageRibbon, textDeckName, progress, textDeckCompleted, textDeckExpired,
                panelNewCardNotificationBase,
            },
        });
    }
}
