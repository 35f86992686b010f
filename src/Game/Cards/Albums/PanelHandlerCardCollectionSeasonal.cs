/*
 * Fills the album popup from the album that SelectedAlbumId names, and fills it again when a new
 * collection arrives. ShowPanel and ObserveNewCollection both go through InstantiateAlbumItems,
 * which chooses the open or the closed book and then updates the time and the recipes. The arrows
 * of the open book lead on to the deck popup, which gets its recipe through SelectedDeckId.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>Shows the album in SelectedAlbumId as a cookbook, which is open while the season runs and closed afterwards.</summary>
public sealed partial class PanelHandlerCardCollectionSeasonal : CardPopup
{
    public DesignConfigHolderSeasonalAlbum DesignConfigHolderSeasonalAlbum = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable SelectedAlbumId = null!, SelectedDeckId = null!, ID_Popup_CardCollectionDeckSeasonal = null!;
    public LongVariable ServerTime = null!;

    /// <summary>
    /// Grows when an album needs more views and never shrinks; views left over are switched off and
    /// used again later.
    /// </summary>
    private readonly List<UIPanelCollectibleRecipe> recipes = [];

    /// <summary>
    /// Looked up at each use, so a new collection or another SelectedAlbumId counts at once. It is
    /// null if no album has that id.
    /// </summary>
    private CollectibleCardsDeckConfig.Album? Album => CollectibleCardsDeckConfig.Albums.GetValueOrDefault(SelectedAlbumId.Value);

    /// <summary>
    /// Without an album it returns before the base method, so nothing opens.
    /// </summary>
    public override void ShowPanel()
    {
        if (Album is not { } album) return;
        InstantiateAlbumItems(album);
        panelContentCardDecks.ScrollTo(0, 0);
        base.ShowPanel();
    }

    /// <summary>Shows the new collection. If the season has ended meanwhile, the album may be gone; then the popup closes.</summary>
    [Hears("ResponseCardCollectionConfig")]
    public void ObserveNewCollection()
    {
        if (!IsShown) return;
        if (Album is { } album) InstantiateAlbumItems(album);
        else HidePanel();
    }

    [Hears("CountdownTimerTicked")]
    public void ObserveCountdownTimerTicked()
    {
        // A tick changes only the text. Which book is shown is decided in InstantiateAlbumItems.
        if (IsShown && Album is { } album) ShowTimeLeft(album);
    }

    private void InstantiateAlbumItems(CollectibleCardsDeckConfig.Album album)
    {
        var design = DesignConfigHolderSeasonalAlbum.Of(album.Id);
        wallpaper.Show(design.Background);
        closedCover.Show(design.Cover);
        cookbookPanelActive.IsActive = !album.IsExpired;
        cookbookPanelInactive.IsActive = album.IsExpired;
        wallpaper.IsGray = album.IsExpired;
        cookbookPanelActive.Color = design.Color;
        cookbookTitle.Value = closedTitle.Value = LocalizationManager.AlbumCookbookNames(design.Number);
        if (!album.IsExpired)
            progress.ShowAlbum(album, CollectibleCardsPlayerConfig.Albums[$"{album.Id}"].GetCollectedCardAmount(), design.ProgressIcon);
        ShowTimeLeft(album);
        ShowRecipes(album);
    }

    private void ShowRecipes(CollectibleCardsDeckConfig.Album album)
    {
        panelContentCardDecks.Position = album.IsExpired ? ListBelowCover : ListOnPage;
        while (recipes.Count < album.Decks.Count)
        {
            recipes.Add(new UIPanelCollectibleRecipe());
            panelContentCardDecks.Content.Children.Add(recipes[^1]);
        }
        // With 6 views from an earlier album and 4 decks now, views 0 to 3 are filled and views 4
        // and 5 are switched off.
        foreach (var (i, recipe) in recipes.Index())
        {
            recipe.Object.IsActive = i < album.Decks.Count;
            if (i < album.Decks.Count) recipe.SetPanelData(album, album.Decks.GetAt(i).Value);
        }
    }

    private void ShowTimeLeft(CollectibleCardsDeckConfig.Album album) =>
        endsText.Value = $"{LocalizationManager.PopupSeasonalCardEnd()} {LocalizationManager.ToDH(album.SecondsLeftAt(ServerTime.Value))}";

    /// <summary>
    /// From the album page, forward starts at the lowest deck number and backward at the highest.
    /// </summary>
    private void OnButtonClickedNextAlbum() => OpenCardDeckPopup(Album?.AlbumMinDeckNumber);

    private void OnButtonClickedPreviousAlbum() => OpenCardDeckPopup(Album?.AlbumMaxDeckNumber);

    private void OpenCardDeckPopup(int? deck)
    {
        // An expired or missing album has no pages to open. SelectedDeckId must be set before the
        // popup opens, because the deck popup looks its recipe up in ShowPanel.
        if (Album is not { IsExpired: false } || deck == null) return;
        SelectedDeckId.Value = CardId.CreateDeckName(deck.Value);
        PopupOpener.Open(ID_Popup_CardCollectionDeckSeasonal);
    }
}
