using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Game.Cards;

/// <summary>
/// What the regular and the seasonal face of a card have in common. A card fits itself into its object's size.
/// A view is used again for other cards: every SetCardData takes the marks of the card before away.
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

    /// <summary>What a tap does instead of opening the card's detail, in a list to choose from.</summary>
    public Action? Clicked { get; set; }

    public Picture ImageCard { get; } = new() { Name = "ImageCard" };

    public bool IsSelected => tick.IsActive;

    protected bool IsCardCollected { get; private set; }

    /// <summary>Raised by a tap, with the card's name in SelectedCardId.</summary>
    protected abstract GameEvent DetailRequest { get; }

    /// <summary>"New", or how many spare copies there are.</summary>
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

    /// <summary>A card takes no taps unless it is told to.</summary>
    public void ToggleClickability(bool isClickable) => button.IsTouchable = isClickable;

    /// <summary>The two labels of the joker's choice.</summary>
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

    /// <summary>Where a star stands that is so many places from the middle of the row, and how it is turned.</summary>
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
