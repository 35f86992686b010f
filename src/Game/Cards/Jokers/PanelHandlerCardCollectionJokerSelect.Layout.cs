using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

public sealed partial class PanelHandlerCardCollectionJokerSelect
{
    private readonly PopupFrame frame = new() { Position = new(0, 92), Size = new(604, 1124) };

    private readonly Picture panelBannerJoker = new()
    {
        Source = "cards/CardJoker", Position = new(-206, -480), Size = new(126, 172), Rotation = -9,
    };

    private readonly Picture panelBannerTeam = new() { Source = "MenuFriends", Position = new(-206, -474), Size = new(150) };
    private readonly Text pickCardText = new()
    {
        Position = new(60, -496), Size = new(350, 84), FontSize = 30, Style = CardScreenParts.Ink,
    };

    private readonly Text allAcquiredText = new()
    {
        Name = "AllAcquired", Size = new(460, 240), FontSize = 40, Style = PanelColor.Plum.TextStyle,
    };

    private readonly Panel panelTimer = new()
    {
        Color = PanelColor.Night, Position = new(60, -422), Size = new(220, 50), EdgeDepth = 4, HasShadow = false,
    };

    private readonly PushButton takeButton = new() { Name = "TakeCard", Position = new(0, 486), Size = new(360, 96) };
    private readonly PushButton okeyButton = new() { Name = "Okay", Position = new(0, 486), Size = new(360, 96) };

    private readonly RecyclableScrollRect recyclableScrollRectCardDecks = new()
    {
        Name = "Choices", Size = new(568, 798), Radius = 20, Direction = DirectionType.UnevenVertical, BottomUp = false,
        MinUnevenPoolSize = 3,
        PrototypeCell = static () => new UIPanelDeckCardSelection(),
    };

    protected override SceneObject CreatePanel()
    {
        choices = new UncollectedCardsDatabase(CollectibleCardsPlayerConfig, OnCardPicked);
        (pickCardText.Value, allAcquiredText.Value) = (LocalizationManager.JokerPickCard(), LocalizationManager.JokerAllAcquired());
        okeyButton.Text = LocalizationManager.PopupGeneralOk();
        okeyButton.Clicked = HidePanel;
        takeButton.Clicked = OnButtonClickedRequestCard;
        frame.Closed = HidePanel;

        var timeLeft = new Text
        {
            Name = "TimeLeft", Position = new(0, -2), Size = new(200, 40), FontSize = 30, Style = PanelColor.Night.TextStyle,
        };
        panelTimer.Children.Add(timeLeft);
        panelTimer.Components.Add(new PanelHandlerTimer
        {
            TextCountdown = timeLeft, CountdownData = CountdownDataJokerCard, Plate = panelTimer,
        });
        frame.Content.Children.Add(
            CardScreenParts.Well(new Vector2(0, 24), new Vector2(574, 804), recyclableScrollRectCardDecks), panelBannerJoker,
            panelBannerTeam, pickCardText, panelTimer, allAcquiredText, takeButton, okeyButton);
        return frame;
    }
}
