using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Game.Cards;

/// <summary>A deck in the list of cards to choose from: its name and prize, and the cards in lines of three.</summary>
public sealed class UIPanelDeckCardSelection : Component, ICell
{
    private const int CardsInLine = 3;
    private const float Width = 568, TopHeight = 100, LineHeight = 185;

    public LocalizationManager LocalizationManager = null!;
    public StringVariable SelectedCardId = null!;

    private readonly Panel imageSetBackgroundRow = new()
    {
        Color = PanelColor.White, RelativeSize = Vector2.One, Size = new(-16, -8), Position = new(0, 3), Radius = 20, EdgeDepth = 6,
        HasShadow = false,
    };

    private readonly Text textDeckName = new()
    {
        Anchor = Place.Top, Position = new(-92, 38), Size = new(330, 42), FontSize = 32, MaxLines = 1, Align = Place.Left,
        Style = PanelColor.Night.TextStyle,
    };

    private readonly Text textReward = new()
    {
        Anchor = Place.Top, Position = new(-92, 72), Size = new(330, 28), FontSize = 20, MaxLines = 1, Align = Place.Right,
        Style = CardScreenParts.Ink,
    };

    private readonly UIRewardBackground prize = new()
    {
        Anchor = Place.Top, Position = new(176, 48), Size = new(180, 84), ShouldEnableHalo = false,
    };

    private readonly List<UIPanelCollectibleCard> uiPanelCollectibleCards = [];
    private readonly List<UIPanelCollectibleIngredient> uiPanelCollectibleCardsSeasonal = [];
    private readonly List<CardView> shown = [];

    public UIPanelDeckCardSelection() => Object.Size = new Vector2(Width, TopHeight + LineHeight);

    /// <summary>Shows a deck. Picked is called when the player has tapped a card, whose name is then in SelectedCardId.</summary>
    public void SetPanelData(DeckChoice choice, Action picked)
    {
        var deck = choice.Deck;
        Object.Size = Object.Size with { Y = ((choice.Offered.Count - 1) / CardsInLine + 1) * LineHeight + TopHeight };
        imageSetBackgroundRow.Tint = Colors.Mix(DeckColors.Of(deck.NumberDeck), SKColors.White, 0.45f);
        textDeckName.Value = $"{LocalizationManager.DeckNames($"Deck_{deck.NameDeck}")} {choice.Collected}/{deck.Cards.Count}";
        textReward.Value = choice.IsSeasonal
            ? LocalizationManager.PopupJokerSeasonalCardSetReward()
            : LocalizationManager.PopupJokerCardSetReward();
        prize.SetRewards(new RewardData($"CollectibleCardsDeckConfig_Reward_{deck.NameDeck}", -1, deck.Rewards));
        prize.SetRewardGridCellSizesAutomatically();
        EnableCards(choice, picked);
        ShowSelection();
    }

    /// <summary>Marks the card whose name is in SelectedCardId as chosen, and no other card.</summary>
    public void ShowSelection()
    {
        foreach (var view in shown)
            if (view.Card.Name == SelectedCardId.Value) view.SelectCard();
            else if (view.IsSelected) view.UnselectCard();
    }

    protected override void Layout() => Object.Children.Add(imageSetBackgroundRow, textDeckName, textReward, prize);

    private void EnableCards(DeckChoice choice, Action picked)
    {
        foreach (var view in shown) view.Object.IsActive = false;
        shown.Clear();
        foreach (var (i, card) in choice.Offered.Index())
        {
            if (choice.IsSeasonal) Take(uiPanelCollectibleCardsSeasonal, i).SetCardData(card, isCollected: true);
            else Take(uiPanelCollectibleCards, i).SetCardData(card, isCollected: true);
            var view = shown[i];
            (view.Object.Name, view.Clicked) = ($"Pick_{card.NameCard}", picked);
            if (!choice.IsSeasonal) view.ToggleJokerPanels(isLastCard: choice.Collected + 1 == choice.Deck.Cards.Count, isNewEnabled: true);
        }
    }

    private T Take<T>(List<T> views, int index) where T : CardView, new()
    {
        if (index == views.Count)
        {
            var place = new Vector2((index % CardsInLine - 1) * 172, TopHeight + (index / CardsInLine + 0.44f) * LineHeight);
            views.Add(new T { Object = { Anchor = Place.Top, Position = place, Size = new(150, 174) } });
            Object.Children.Add(views[index]);
            views[index].ToggleClickability(true);
        }
        views[index].Object.IsActive = true;
        shown.Add(views[index]);
        return views[index];
    }
}
