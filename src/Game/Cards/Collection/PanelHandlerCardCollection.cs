using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>The way into the collection: the totals, the albums of the seasons, and every deck on its shelf.</summary>
public sealed partial class PanelHandlerCardCollection : CardPopup
{
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public CardNews CardNews = null!;
    public GameEvent OnButtonClickedShop = null!, ResetShopContentPositionToChests = null!, OnButtonClickedUseExtraCardStars = null!;
    public GameEvent OnButtonClickedCollectibleCardsInfo = null!, OnButtonClickedJokerCardSelection = null!;

    private readonly List<UIPanelCollectibleAlbum> albums = [];
    private readonly List<DeckShelf> shelves = [];

    /// <summary>A deck's page is open, or a tutorial leads the way.</summary>
    private bool isPanelLocked;

    /// <summary>False from a joker's use until the screen shows what came of it.</summary>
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

    /// <summary>Closes it whatever is going on.</summary>
    public void HidePanelForShop()
    {
        base.HidePanel();
        CardNews.ForgetNewCards();
    }

    /// <summary>A game that was bought in the shop begins below the popups.</summary>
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

    /// <summary>It comes after the opening, so that the choice lies on top.</summary>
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

    /// <summary>Running albums stand before ended ones.</summary>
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

    /// <summary>The shop lies over it, so the player is back here when he closes that.</summary>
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
