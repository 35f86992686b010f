using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Game.Cards;

/// <summary>
/// What the regular cards and those of albums have in common. A card scales itself to the size of its object. A view is reused for other
/// cards: every SetCardData removes the tags of the card before.
/// </summary>
public abstract partial class CardView : Component
{
    public static readonly Vector2 CardSize = new(176, 240);

    private const float SelectionSeconds = 0.2f;
    private static readonly SKColor SelectedTint = new(128, 128, 128);

    public CollectibleCardsDeckConfig CollectibleCardsDeckConfig = null!;
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public StringVariable SelectedCardId = null!;

    protected CardView() => Object.Size = CardSize;

    public CardId Card { get; private set; }

    /// <summary>Called when the card is tapped. If this is null, a tap opens the popup that shows the card larger.</summary>
    public Action? Clicked { get; set; }

    public Picture ImageCard { get; } = new() { Name = "ImageCard" };

    public bool IsSelected => tick.IsActive;

    protected bool IsCardCollected { get; private set; }

    /// <summary>The event that opens the popup with the card. It is raised when the card's name is in SelectedCardId.</summary>
    protected abstract GameEvent DetailRequest { get; }

    /// <summary>Shows the tag "New" on the card, or else how many spare copies the player has.</summary>
    public void SetCardExtraData(int extraCount, bool isNew) =>
        cardExtraCount.Show(isNew ? LocalizationManager.PopupGeneralNew() : extraCount > 0 ? $"+{extraCount}" : "",
            isNew ? ButtonColor.Red : ButtonColor.Blue);

    public void ActivateAndSetNewNotificationCount(string text) => panelNewCardNotificationBase.Show(text, ButtonColor.Red);

    public void SetCardStars(int starCount)
    {
        for (int i = 0; i < imageStarsBase.Children.Count; i++)
        {
            var star = (Picture)imageStarsBase.Children[i];
            (star.IsActive, star.IsGray) = (i < starCount, !IsCardCollected);
            (star.Position, star.Rotation) = PlaceOfStar(i - (Math.Min(starCount, MostStars) - 1) / 2f);
        }
    }

    public void ToggleStarPanel(bool isShown) => imageStarsBase.IsActive = isShown;

    /// <summary>Sets whether the card can be tapped. At first it can't.</summary>
    public void ToggleClickability(bool isClickable) => button.IsTouchable = isClickable;

    /// <summary>Shows two tags on a card that help to choose it for a joker: that it completes its deck, and that it is new.</summary>
    public void ToggleJokerPanels(bool isLastCard, bool isNewEnabled)
    {
        imageJokerCompleteTheSet.Show(isLastCard ? LocalizationManager.PopupJokerCardCompleteTheSet() : "", ButtonColor.Green);
        ActivateAndSetNewNotificationCount(isNewEnabled ? LocalizationManager.PopupGeneralNew() : "");
    }

    public void SelectCard()
    {
        Dim(SelectedTint);
        (tick.IsActive, tick.Scale) = (true, Vector2.Zero);
        tick.ScaleTo(1, SelectionSeconds).Ease(Ease.OutBack);
    }

    public void UnselectCard()
    {
        Dim(SKColors.White);
        tick.IsActive = false;
    }

    /// <summary>Returns the place and rotation of one of the card's stars. FromMiddle is 0 for a star in the middle of the row.</summary>
    protected abstract (Vector2 Position, float Rotation) PlaceOfStar(float fromMiddle);

    protected void Show(CardId card, int starCount, bool isCollected)
    {
        Card = card;
        IsCardCollected = isCollected || CollectibleCardsPlayerConfig.GetCard(card)?.IsCollected == true;
        textCardName.Value = card.IsJoker ? "" : LocalizationManager.CardNames(card.Name);
        imageCardRibbon.Tint = DeckColors.Of(card.Deck);
        cardExtraCount.IsActive = panelNewCardNotificationBase.IsActive = imageJokerCompleteTheSet.IsActive = tick.IsActive = false;
        face.KillTweens();
        face.Tint = SKColors.White;
        SetCardStars(starCount);
        ToggleFaceElements(!card.IsJoker);
    }

    public virtual void ToggleFaceElements(bool isShown) =>
        ImageCard.IsActive = imageCardRibbon.IsActive = textCardName.IsActive = imageStarsBase.IsActive = isShown;

    private void Dim(SKColor tint)
    {
        face.KillTweens();
        face.TintTo(tint, SelectionSeconds);
    }

    private void OnButtonClickedCard()
    {
        SelectedCardId.Value = Card.IsJoker ? "" : Card.Name;
        if (Clicked != null) Clicked();
        else DetailRequest.Raise();
    }
}
