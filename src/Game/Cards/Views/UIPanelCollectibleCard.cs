using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Game.Cards;

/// <summary>A card of a regular deck, or a joker. A card that the player doesn't have lies face down.</summary>
public sealed class UIPanelCollectibleCard : CardView
{
    public GameEvent OnButtonClickedCard = null!;

    private readonly Picture window = new() { Source = "cards/CardWindow", Size = new(148, 176), Position = new(0, -19) };
    private readonly Picture back = new() { Name = "Back", Source = "cards/CardBack", Size = new(154, 210), Position = new(0, -4) };
    private readonly Text textCardUnlocksAt = new()
    {
        RelativeSize = Vector2.One, Size = new(-16, -14), Position = new(0, -3), FontSize = 22, Style = PanelColor.Night.TextStyle,
    };
    private readonly Panel panelBaseUnlocksAt = new()
    {
        Name = "UnlocksAt", Color = PanelColor.Night, Size = new(150, 76), Position = new(0, 8),
        Radius = 14, EdgeDepth = 5, HasShadow = false,
    };
    private CardType type;

    protected override GameEvent DetailRequest => OnButtonClickedCard;

    /// <summary>Shows a card as a prize: face up, without stars.</summary>
    public void SetCardData(int cardRewardValue) => ShowAsPrize(CardId.FromRewardValue(cardRewardValue));

    public void SetCardData(string cardName) => ShowAsPrize(CardId.Parse(cardName));

    /// <summary>Shows a card that was won. It lies face up if isCollected is true or the player has this card already.</summary>
    public void SetCardData(CardData card, bool isCollected)
    {
        Show(card.Id, card.Star, isCollected);
        SetCardBgFaceElements(card.Type, IsCardCollected);
    }

    public void SetCardData(CollectibleCardsDeckConfig.Card card, bool isCollected)
    {
        Show(card.Id, card.Star, isCollected);
        SetCardBgFaceElements(card.Type, isCollected);
    }

    public void ForceResetCardToBack() => SetCardBgFaceElements(type, isFaceUp: false);

    protected override void Layout()
    {
        (ImageCard.Size, ImageCard.Position) = (new Vector2(142), new Vector2(0, -16));
        panelBaseUnlocksAt.Children.Add(textCardUnlocksAt);
        back.IsActive = panelBaseUnlocksAt.IsActive = false;
        LayOut(window, ImageCard, back, panelBaseUnlocksAt);
    }

    protected override (Vector2, float) PlaceOfStar(float fromMiddle) => (new Vector2(fromMiddle * 32, -106), 0);

    private void ShowAsPrize(CardId id)
    {
        var card = CollectibleCardsDeckConfig.GetCard(id);
        Show(id, card?.Star ?? 0, isCollected: true);
        SetCardBgFaceElements(id.IsJoker ? CardType.Joker : card?.Type ?? CardType.Common, isFaceUp: true);
        ToggleStarPanel(false);
    }

    private void SetCardBgFaceElements(CardType cardType, bool isFaceUp)
    {
        type = cardType;
        ImageBackgroundCard.Show(
            type switch { CardType.Joker => "cards/CardJoker", CardType.Gold => "cards/CardGold", _ => "cards/CardCommon" });
        if (type == CardType.Joker) ToggleFaceElements(false);
        window.IsActive = ImageCard.IsActive = isFaceUp && type != CardType.Joker;
        window.Tint = type == CardType.Gold ? PaletteColors.GoldLight : Colors.Mix(DeckColors.Of(Card.Deck), SKColors.White, 0.5f);
        back.IsActive = !isFaceUp;
        ShowUnlockLevel(isFaceUp ? null : CollectibleCardsDeckConfig.GetCard(Card));
        if (!ImageCard.IsActive) return;
        // An unused joker may have become a card of an album.
        ImageCard.Show(CollectibleCardsDeckConfig.IsDeckSeasonal(Card.Deck)
            ? CardAddresses.GetCollectibleCardSeasonalCardResourceAddress(Card)
            : CardAddresses.GetCollectibleCardResourceAddress(Card));
    }

    private void ShowUnlockLevel(CollectibleCardsDeckConfig.Card? card)
    {
        panelBaseUnlocksAt.IsActive = card is { IsUnlockedCard: false };
        if (panelBaseUnlocksAt.IsActive)
            textCardUnlocksAt.Value = LocalizationManager.PopupCollectibleCardsUnlocksAt($"{card!.MinLevelCard}");
    }
}
