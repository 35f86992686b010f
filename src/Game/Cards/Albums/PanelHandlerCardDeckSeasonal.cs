/*
 * Shows the deck that SelectedDeckId names within the running album, and lets the player turn to
 * its neighbours. ShowPanel, TurnPage and ObserveNewCollection all fill the page through
 * InstantiateCardDeckItems, which calls SetRecipeInfo first and then fills the cards.
 * SelectedDeckId is shared, so TurnPage writes the new deck back to it, and later lookups through
 * Deck find the page that is on show.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>Shows one recipe as a page of its cookbook. Turning beyond the first or the last page closes the popup.</summary>
public sealed partial class PanelHandlerCardDeckSeasonal : CardPopup
{
    /// <summary>
    /// How long the turning page stays visible, and so how long further clicks on the arrows are
    /// ignored.
    /// </summary>
    private const float TurnSeconds = 0.26f;

    public DesignConfigHolderSeasonalAlbum DesignConfigHolderSeasonalAlbum = null!;
    public CardNews CardNews = null!;
    public StringVariable SelectedAlbumId = null!, SelectedDeckId = null!;
    public AudioClip PageTurnSFX = null!;

    private readonly List<UIPanelCollectibleIngredient> cards = [];

    /// <summary>The album that the recipe belongs to. Null when its season is over.</summary>
    private CollectibleCardsDeckConfig.Album? Album =>
        CollectibleCardsDeckConfig.Albums.GetValueOrDefault(SelectedAlbumId.Value) is { IsExpired: false } album ? album : null;

    /// <summary>
    /// Null if the album is missing or expired, or if the album has no deck of that name. A deck
    /// found here therefore also proves that Album isn't null.
    /// </summary>
    private CollectibleCardsDeckConfig.Deck? Deck => Album?.Decks.GetValueOrDefault(SelectedDeckId.Value);

    public override void ShowPanel()
    {
        if (Deck is not { } deck) return;
        InstantiateCardDeckItems(deck);
        base.ShowPanel();
    }

    [Hears("ResponseSendCard")]
    public void ObserveResponseSendCard() => HidePanel();

    [Hears("ResponseCardCollectionConfig")]
    public void ObserveNewCollection()
    {
        if (!IsShown) return;
        // The season may have ended or the deck may be gone since the page was opened; then there
        // is nothing left to show.
        if (Deck is { } deck) InstantiateCardDeckItems(deck);
        else HidePanel();
    }

    private void OnButtonClickedNextDeck() => TurnPage(+1, "PageTurn-Loop");

    private void OnButtonClickedPreviousDeck() => TurnPage(-1, "PageTurn-Loop2");

    private void TurnPage(int step, string animation)
    {
        // A second click during the animation would skip a page and start the animation again.
        if (turningPage.IsActive) return;
        // Neighbours are found by number. If an album held decks 4 to 6, a step of +1 from 6 would
        // look for deck 7, find none and close the popup.
        if (Deck is not { } deck || Album!.Decks.GetValueOrDefault(CardId.CreateDeckName(deck.NumberDeck + step)) is not { } target)
        {
            HidePanel();
            return;
        }
        SelectedDeckId.Value = target.NameDeck;
        // The new recipe is filled in before the animation starts, so it is already there when the
        // turning page disappears.
        InstantiateCardDeckItems(target);
        (turningPage.IsActive, turningPage.Animation) = (true, animation);
        AudioSourceHolder.PlaySFX(PageTurnSFX);
        Invoke(() => turningPage.IsActive = false, TurnSeconds);
    }

    private void InstantiateCardDeckItems(CollectibleCardsDeckConfig.Deck deck)
    {
        SetRecipeInfo(deck);
        while (cards.Count < deck.Cards.Count)
        {
            cards.Add(new() { Object = { Name = $"Ingredient{cards.Count + 1}", Size = panelContentCards.CellSize } });
            panelContentCards.Children.Add(cards[^1]);
        }
        // Views beyond the deck's cards are switched off and skipped, since GetAt has no card for
        // them.
        foreach (var (i, view) in cards.Index())
        {
            view.Object.IsActive = i < deck.Cards.Count;
            if (i >= deck.Cards.Count) continue;
            var card = deck.Cards.GetAt(i).Value;
            view.SetCardData(card, isCollected: false);
            view.ToggleClickability(true);
            if (CardNews.IsNew(card.NameCard)) view.ActivateAndSetNewNotificationCount(LocalizationManager.PopupGeneralNew());
        }
    }

    /// <summary>
    /// Needs a running album, which its callers have ensured by finding a deck first.
    /// </summary>
    private void SetRecipeInfo(CollectibleCardsDeckConfig.Deck deck)
    {
        var design = DesignConfigHolderSeasonalAlbum.Of(Album!.Id);
        wallpaper.Show(design.Background);
        book.Color = design.Color;
        textRecipeName.Value = LocalizationManager.DeckNames($"Deck_{deck.NameDeck}");
        imageCurrentRecipe.Show(CardAddresses.GetCollectibleCardSeasonalDeckResourceAddress(deck.NumberDeck));
        prize.Show(deck.Rewards, CollectibleCardsPlayerConfig.Albums[SelectedAlbumId.Value].Decks[deck.NameDeck].IsCompleted,
            LocalizationManager);
        // Lines without a card are emptied, so that no ingredient of the previous recipe remains.
        foreach (var (i, line) in textIngredientNames.Index())
            line.Value = i < deck.Cards.Count ? $"-{LocalizationManager.CardNames(deck.Cards.GetAt(i).Key)}" : "";
    }
}
