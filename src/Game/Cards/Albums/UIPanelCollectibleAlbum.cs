/*
 * Shows one album as a tile in one of three states: open, locked by the player's level, or
 * expired. Layout builds the tile once, and SetPanelData chooses the state and sets size, colours
 * and texts to match. Only an open album gets its recipes and progress bar, which sit together
 * under panelBaseActive so that one switch hides them. A click either explains the lock or hands
 * the album to the popup through SelectedAlbumId.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>
/// An album above the decks. During its season it shows its best recipes and the player's progress, else it is a slim strip.
/// </summary>
public sealed class UIPanelCollectibleAlbum : Component
{
    /// <summary>
    /// An upper limit; an album with fewer valuable decks shows fewer.
    /// </summary>
    private const int RecipesShown = 3;
    private const float Width = 544, OpenHeight = 620, SlimHeight = 116;

    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public DesignConfigHolderSeasonalAlbum DesignConfigHolderSeasonalAlbum = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public LocalizationManager LocalizationManager = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable SelectedAlbumId = null!, ID_Popup_CardCollectionSeasonal = null!;

    private readonly Panel plate = new() { RelativeSize = Vector2.One, Radius = 22, EdgeDepth = 8, HasShadow = false };
    private readonly Picture albumCover = new() { Name = "Cover", Anchor = Place.TopLeft, Position = new(62, 55), Size = new(98) };
    private readonly Title albumName = new() { Anchor = Place.Top, Size = new(330, 52), FontSize = 40 };
    private readonly Text status = new() { Name = "Status", Position = new(10, 24), Size = new(330, 34), FontSize = 24, MaxLines = 1 };
    private readonly Picture padlock = new() { Source = "Lock", Position = new(222, -4), Size = new(68) };
    private readonly SceneObject panelBaseActive = new();
    private readonly UIProgressBarController progress = new() { Object = { Position = new(-6, 264), Size = new(420, 46) } };
    private readonly List<UIPanelCollectibleRecipe> recipes = [];
    /// <summary>
    /// Null until SetPanelData has run. IsFilled, IsLocked and the click handler all need it.
    /// </summary>
    private CollectibleCardsDeckConfig.Album? album;

    /// <summary>
    /// Judged by the player's own decks, each of which must be completed. With no decks at all it
    /// would be true.
    /// </summary>
    private bool IsFilled => CollectibleCardsPlayerConfig.Albums[$"{album!.Id}"].Decks.Values.All(static deck => deck.IsCompleted);

    private bool IsLocked => !album!.IsOpenTo(FeatureUnlockController);

    public void SetPanelData(CollectibleCardsDeckConfig.Album itsAlbum)
    {
        // Must come first, because IsLocked and ShowRecipes read the field and not the parameter.
        album = itsAlbum;
        var design = DesignConfigHolderSeasonalAlbum.Of(album.Id);
        bool isOpen = !album.IsExpired && !IsLocked;
        (Object.Name, Object.Size) = ($"Album_{album.Id}", new Vector2(Width, isOpen ? OpenHeight : SlimHeight));
        // Set before the text styles below, which are taken from the plate's colour.
        plate.Color = album.IsExpired ? ButtonColor.Grey : design.Color;
        albumCover.Show(design.Cover);
        (albumName.Value, albumName.Position) = (LocalizationManager.AlbumNames(design.Number), new Vector2(10, isOpen ? 46 : 40));
        // Expiry is tested before the level, so an expired album never names an unlock level. A
        // finished one reads as completed, an unfinished one as expired, and only a running but
        // locked one shows its MinLevel.
        status.Value = isOpen ? ""
            : album.IsExpired && IsFilled ? LocalizationManager.PopupGeneralCompleted()
            : album.IsExpired ? LocalizationManager.PopupCollectibleCardsExpired()
            : LocalizationManager.PopupCollectibleCardsUnlocksAt($"{album.MinLevel}");
        (status.Style, albumName.Style) = (plate.Color.TextStyle, album.IsExpired ? plate.Color.TextStyle : Title.Golden);
        albumCover.IsGray = album.IsExpired;
        // An expired album has no padlock, even if the player's level is too low for it.
        padlock.IsActive = IsLocked && !album.IsExpired;
        panelBaseActive.IsActive = isOpen;
        // On a slim strip the recipes and the progress are hidden, so they keep their old contents
        // until the album is open again.
        if (!isOpen) return;

        ShowRecipes(album.MostValuableDecks);
        progress.ShowAlbum(album, CollectibleCardsPlayerConfig.Albums[$"{album.Id}"].GetCollectedCardAmount(), design.ProgressIcon);
    }

    protected override void Layout()
    {
        panelBaseActive.Children.Add(progress);
        Object.Children.Add(new FlatButton
        {
            RelativeSize = Vector2.One, Clicked = OnButtonClickedAlbum,
            Children = { plate, albumCover, albumName, status, padlock, panelBaseActive },
        });
    }

    private void ShowRecipes(List<CollectibleCardsDeckConfig.Deck> decks)
    {
        // Starts at the number of existing views, so a second call adds only what is missing. The
        // views lie at y = -137, 14 and 165, above the progress bar at 264.
        for (int i = recipes.Count; i < Math.Min(RecipesShown, decks.Count); i++)
        {
            recipes.Add(new() { Object = { Position = new(0, i * 151 - 137), Scale = new(0.8f) } });
            panelBaseActive.Children.Add(recipes[i]);
        }
        foreach (var (i, recipe) in recipes.Index())
        {
            recipe.Object.IsActive = i < decks.Count;
            if (i < decks.Count) recipe.SetPanelData(album!, decks[i]);
        }
    }

    private void OnButtonClickedAlbum()
    {
        // The lock is tested again at the click, because the level may have risen since the tile
        // was filled.
        if (IsLocked)
        {
            padlock.ShakeLock();
            // Without a notification controller at hand, the shaking padlock is the only answer.
            NotificationControllerLocator.ObjectHeld?.DisplayNotificationFloatingIconUnlock($"{album!.MinLevel}");
            return;
        }
        // An expired album can be opened too; the popup then shows it as a closed book.
        SelectedAlbumId.Value = $"{album!.Id}";
        PopupOpener.Open(ID_Popup_CardCollectionSeasonal);
    }
}
