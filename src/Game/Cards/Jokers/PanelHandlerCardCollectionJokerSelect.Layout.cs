using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

public sealed partial class PanelHandlerCardCollectionJokerSelect
{
    private readonly PopupFrame frame = new() { Position = new(0, 92), Size = new(604, 1124) };

    private readonly Picture jokerBanner = new()
    {
        Source = "cards/CardJoker", Position = new(-206, -480), Size = new(126, 172), Rotation = -9,
    };

    private readonly Picture teamBanner = new() { Source = "MenuFriends", Position = new(-206, -474), Size = new(150) };
    private readonly Text pickCard = new() { Position = new(60, -496), Size = new(350, 84), FontSize = 30, Style = CardScreenParts.Ink };

    private readonly Text allAcquired = new()
    {
        Name = "AllAcquired", Size = new(460, 240), FontSize = 40, Style = PanelColor.Plum.TextStyle,
    };

    private readonly Panel timerPlate = new()
    {
        Color = PanelColor.Night, Position = new(60, -422), Size = new(220, 50), EdgeDepth = 4, HasShadow = false,
    };

    private readonly PushButton take = new() { Name = "TakeCard", Position = new(0, 486), Size = new(360, 96) };
    private readonly PushButton okay = new() { Name = "Okay", Position = new(0, 486), Size = new(360, 96) };

    private readonly RecyclableScrollRect list = new()
    {
        Name = "Choices", Size = new(568, 798), Radius = 20, Direction = DirectionType.UnevenVertical, BottomUp = false,
        MinUnevenPoolSize = 3,
        PrototypeCell = static () => new UIPanelDeckCardSelection(),
    };

    protected override byte BackgroundImageMaxAlphaValue => 235;

    protected override SceneObject CreatePanel()
    {
        choices = new UncollectedCardsDatabase(CollectibleCardsPlayerConfig, OnCardPicked);
        (pickCard.Value, allAcquired.Value) = (LocalizationManager.JokerPickCard(), LocalizationManager.JokerAllAcquired());
        (okay.Text, okay.Clicked, take.Clicked, frame.Closed) =
            (LocalizationManager.PopupGeneralOk(), HidePanel, OnButtonClickedRequestCard, HidePanel);

        var timeLeft = new Text
        {
            Name = "TimeLeft", Position = new(0, -2), Size = new(200, 40), FontSize = 30, Style = PanelColor.Night.TextStyle,
        };
        timerPlate.Children.Add(timeLeft);
        timerPlate.Components.Add(new PanelHandlerTimer
        {
            TextCountdown = timeLeft, CountdownData = CountdownDataJokerCard,
            DisplayTimesUpText = true
        });
        frame.Content.Children.Add(
            CardScreenParts.Well(new Vector2(0, 24), new Vector2(574, 804), list), jokerBanner, teamBanner, pickCard, timerPlate,
            allAcquired, take, okay);
        return frame;
    }
}
