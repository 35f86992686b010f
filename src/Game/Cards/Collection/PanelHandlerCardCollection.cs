using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>The main screen of the collection, with totals, the albums of the seasons, and all decks on their shelves.</summary>
public sealed partial class PanelHandlerCardCollection : CardPopup
{
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public CardNews CardNews = null!;
    public GameEvent OnButtonClickedShop = null!, ResetShopContentPositionToChests = null!, OnButtonClickedUseExtraCardStars = null!;
    public GameEvent OnButtonClickedCollectibleCardsInfo = null!, OnButtonClickedJokerCardSelection = null!;

    private readonly List<UIPanelCollectibleAlbum> albums = [];
    private readonly List<DeckShelf> shelves = [];

    /// <summary>Whether taps are ignored, because the page of a deck is open or a tutorial leads the player.</summary>
    private bool isPanelLocked;

    /// <summary>Whether the player can use the screen. He can't from the moment he uses a joker until its result is shown.</summary>
    public bool IsPanelInteractionsEnabled { get; private set; } = true;

    public override void ShowPanel()
    {
        if (!AreCardsEnabled) return;
        ShowWithFreshCollection(() =>
        {
            UpdatePanels();
            ResetContentPositionToTop();
        });
    }

    public override void HidePanel()
    {
        if (!isPanelLocked && IsPanelInteractionsEnabled && !(IsShown && IsVisibilityAnimationOngoing)) HidePanelForShop();
    }

    /// <summary>Closes the card collection, even while it is locked.</summary>
    public void HidePanelForShop()
    {
        base.HidePanel();
        CardNews.ForgetNewCards();
    }

    /// <summary>Closes the screen when a mini-game begins, such as one from the shop, because mini-games are drawn behind popups.</summary>
    [Hears("MiniGameSplashDisplayed")]
    public void MakeWayForGame()
    {
        if (IsShown) HidePanelForShop();
    }

    public void UpdatePanels()
    {
        SetTopData();
        ShowAlbums();
        ShowDecks();
        TogglePanelInteractions(true);
    }

    public void UpdateAllDecksNewCardNotifications()
    {
        foreach (var shelf in shelves)
            foreach (var deck in shelf.Decks) deck.ShowNewMark();
    }

    [Hears("RequestJokerCardUse")]
    public void ObserveRequestJokerCardUse() => TogglePanelInteractions(!IsShown);

    [Hears("ResponseCardCollectionConfig")]
    [Hears("ResponseCardCollectionUseStars")]
    public void ObserveNewCollection()
    {
        if (IsShown) UpdatePanels();
    }

    public void TogglePanelInteractions(bool isEnabled) => IsPanelInteractionsEnabled = scroll.IsEnabled = isEnabled;

    public void ToggleButtonLocks(bool isLocked) => isPanelLocked = isLocked;

    public void ResetContentPositionToTop() => scroll.ScrollTo(0, 0);

    public SceneObject GetFirstDeck() => shelves[0].Decks[0];

    public void OpenFirstDeck() => ShowDeck("001");

    /// <summary>Lets the player choose a card for his joker. Called when this screen has opened, so that the choice is on top.</summary>
    private void OfferJoker()
    {
        if (IsShown && !isPanelLocked && CollectibleCardsPlayerConfig.HasCurrentlyActiveJokerCard)
            OnButtonClickedJokerCardSelection.Raise();
    }

    private void SetTopData()
    {
        var (catalogue, collection) = (CollectibleCardsDeckConfig, CollectibleCardsPlayerConfig);
        cardDeckInfo00.Value = $"{collection.GetCompletedSetCount()}/{catalogue.GetTotalDeckCount()}";
        cardDeckInfo01.Value = $"{collection.GetCollectedUniqueCardCount()}/{catalogue.GetTotalUniqueCardCount()}";
    }

    /// <summary>Shows the albums that have started. Running ones come before ended ones.</summary>
    private void ShowAlbums()
    {
        var started = CollectibleCardsDeckConfig.Albums.Values.Where(album => album.IsEnabled).OrderBy(album => album.IsExpired).ToList();
        while (albums.Count < started.Count)
        {
            albums.Add(new UIPanelCollectibleAlbum());
            albumColumn.Children.Add(albums[^1]);
        }
        foreach (var (i, card) in albums.Index())
        {
            card.Object.IsActive = i < started.Count;
            if (i < started.Count) card.SetPanelData(started[i]);
        }
    }

    private void ShowDecks()
    {
        var rows = CollectibleCardsDeckConfig.Decks.Values.Chunk(DeckShelf.Places).ToList();
        while (shelves.Count < rows.Count)
        {
            shelves.Add(new DeckShelf(shelves.Count, OnDeckClicked));
            scroll.Content.Children.Add(shelves[^1]);
        }
        foreach (var (i, shelf) in shelves.Index()) shelf.Show(rows.ElementAtOrDefault(i) ?? []);
    }

    private void OnDeckClicked(string deckKey) => IfFree(() =>
    {
        isPanelLocked = true;
        ShowDeck(deckKey).PanelPostCloseQueueAction = () => isPanelLocked = false;
    });

    private PanelHandlerCardDeck ShowDeck(string deckKey)
    {
        var page = IDToInstantiatorDictionary.Get<PanelHandlerCardDeck>();
        page.SetDeckData(deckKey);
        page.ShowPanel();
        return page;
    }

    /// <summary>Opens the shop over this screen. When the player closes the shop, he is back here.</summary>
    private void OnButtonClickedCardCollectionShop() => IfFree(() =>
    {
        OnButtonClickedShop.Raise();
        ResetShopContentPositionToChests.Raise();
    });

    private void OnButtonClickedCardCollectionTrade() => IfFree(OnButtonClickedUseExtraCardStars.Raise);

    private void OnButtonClickedCardCollectionInfo() => IfFree(OnButtonClickedCollectibleCardsInfo.Raise);

    private void IfFree(Action action)
    {
        if (!isPanelLocked && IsPanelInteractionsEnabled) action();
    }
}
