/*
 * Chooses what the explanation popup says and how it looks. Each public Show method packs a
 * design, a title and a source of step texts into an Explanation, and the private Show hands it to
 * the layout half of the class, which arranges the objects and loads the pictures. The seasonal
 * album goes another way: CheckQueueAvailability picks an album and leaves its id in
 * SelectedAlbumId, from where ShowPanel reads it. The field shown links the opening to the
 * slide-in and to the event raised after closing.
 */
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.MiniGames;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>
/// The popup that explains a feature in up to three pictures, which move in one after the other. The default is the seasonal album.
/// </summary>
public sealed partial class PanelHandlerGenericInfoPopup : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupChef = null!, DesignConfigGenericInfoPopupCard = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupTeamTournament = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupMerchantMadness = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupTreasureTomb = null!, DesignConfigGenericInfoPopupPearlGame = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupEagleGame = null!, DesignConfigGenericInfoPopupOutfits = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupFriendsWheel = null!;
    public DesignConfigGenericInfoPopupSeasons DesignConfigGenericInfoPopupCardCollectionSeasonal = null!;
    public GameEvent AddressablePopupSetOperationCompleted = null!, OnClosedEagleGameInfo = null!, OnButtonClickedFriendship = null!;
    public TreasureTombConfig TreasureTombConfig = null!;
    public CollectibleCardsDeckConfig CollectibleCardsDeckConfig = null!;
    public DesignConfigHolderSeasonalAlbum DesignConfigHolderSeasonalAlbum = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public StringVariable SelectedAlbumId = null!;
    public IntVariable PlayerLevel = null!;
    public AudioClip StepSlide = null!;

    /// <summary>
    /// The explanation last prepared. It isn't cleared on closing, because OnPanelPostClose still
    /// needs its Closed event; the next one replaces it.
    /// </summary>
    private Explanation? shown;

    private LocalizationManager Texts => LocalizationManager;

    /// <summary>Whether there is a seasonal album to explain. Each album is explained once, but not if it ends soon.</summary>
    public override bool CheckQueueAvailability()
    {
        // Below the level, and away from the arena, the answer is no, and SelectedAlbumId keeps
        // its value.
        if (!FeatureUnlockController.IsOnArena() && PlayerLevel.Value < OpensAt.Arena) return false;
        var album = CollectibleCardsDeckConfig.Albums.Values.FirstOrDefault(
            album => !album.IsExpired && album.IsEnabled && album.GetQueueAvailabilitySeasonInfo() && !album.IsAlbumSeasonAboutToEnd());
        // Besides answering, this check stores its choice for ShowPanel. If no album fits, no id
        // is stored, and ShowPanel would search for itself.
        SelectedAlbumId.Value = $"{album?.Id}";
        return album != null;
    }

    public override void ShowPanel()
    {
        // This search is wider than the one for the queue: any album that hasn't expired will do,
        // even one that is about to end.
        if (SelectedAlbumId.Value == "")
            SelectedAlbumId.Value = $"{CollectibleCardsDeckConfig.Albums.Values.FirstOrDefault(album => !album.IsExpired)?.Id}";
        // Shows nothing if there is no album or the id isn't a whole number. The same goes for an
        // album whose design number has no entry in Albums.
        if (!int.TryParse(SelectedAlbumId.Value, out int id)) return;
        int number = DesignConfigHolderSeasonalAlbum.Of(id).Number;
        if (!DesignConfigGenericInfoPopupCardCollectionSeasonal.Albums.TryGetValue(number, out var design)) return;
        string title = Texts.InfoCollectibleCardsSeasonalTitle(number);
        // A season without a title of its own in the table gets the general title for unlocked
        // features.
        Show(new(design, title == StringTable.NotFound ? Texts.TutorialUnlockedTitle() : title, Texts.InfoCollectibleCardsSeasonal,
            FirstStep: 0)
        {
            Top = Texts.InfoCollectibleCardsSeasonalTopInfo(), Bottom = Texts.InfoCollectibleCardsSeasonalBottomInfo(),
        });
    }

    /// <summary>
    /// FirstStep is 0 here because these texts are numbered from 0, while the record's default is
    /// 1. A wrong start would shift every text by one picture.
    /// </summary>
    public void ShowPanelCollectibleCardsUnlocked() => Show(
        new(DesignConfigGenericInfoPopupCard, Texts.TutorialUnlockedTitleCollectibleCards(), Texts.TutorialUnlockedCollectibleCards,
            FirstStep: 0));

    public void ShowPanelChefsUnlocked() =>
        Show(new(DesignConfigGenericInfoPopupChef, Texts.TutorialUnlockedTitleChefs(), Texts.TutorialUnlockedChefs, FirstStep: 0));

    public void ShowPanelTeamTournamentInfo() =>
        Show(new(DesignConfigGenericInfoPopupTeamTournament, Texts.TeamTournamentTitle(), Texts.TeamTournamentInfo, FirstStep: 0));

    public void ShowPanelMerchantMadnessInfo() =>
        Show(new(DesignConfigGenericInfoPopupMerchantMadness, Texts.MerchantMadnessTitle(), Texts.MerchantMadnessInfo)
        {
            Bottom = Texts.MerchantMadnessBottomInfo(),
        });

    /// <summary>
    /// The countdown only appears if the design sets TimerPosition, which is null by default.
    /// </summary>
    public void ShowTreasureTombInfo() =>
        Show(new(DesignConfigGenericInfoPopupTreasureTomb, Texts.TreasureTombTitle(), Texts.TreasureTombInfo)
        {
            Top = Texts.TreasureTombTopInfo(), Countdown = TreasureTombConfig.CountdownData,
        });

    public void ShowPearlGameInfo() =>
        Show(new(DesignConfigGenericInfoPopupPearlGame, Texts.PearlGameTitle(), Texts.PearlGameInfo)
        {
            Bottom = Texts.PearlGameBottomInfo(),
        });

    /// <summary>
    /// The event is raised after closing only if the caller asks for it, so callers that have
    /// nothing to continue pass false.
    /// </summary>
    public void ShowEagleGameInfo(bool isObserveCloseEvent) =>
        Show(new(DesignConfigGenericInfoPopupEagleGame, Texts.RewardTitle("eagle_game"), Texts.EagleGameInfo)
        {
            Closed = isObserveCloseEvent ? OnClosedEagleGameInfo : null,
        });

    public void ShowOutfitsInfo() => Show(new(DesignConfigGenericInfoPopupOutfits, Texts.OutfitsInfoTitle(), Texts.OutfitsInfo));

    /// <summary>
    /// When asked to observe the closing, the popup raises the friendship button's event, so
    /// closing it has the same effect as that event from elsewhere.
    /// </summary>
    public void ShowFriendsWheelInfo(bool isObserveCloseEvent) =>
        Show(new(DesignConfigGenericInfoPopupFriendsWheel, Texts.FriendsWheelTitle(), Texts.FriendsWheelInfo)
        {
            Closed = isObserveCloseEvent ? OnButtonClickedFriendship : null,
        });

    protected override void OnPanelPostClose()
    {
        // The buttons already work while the arrows are still growing, so the player can close the
        // popup before the sequence has ended.
        slideIn?.Kill();
        shown?.Closed?.Raise();
    }

    private void Show(Explanation explanation) => ShowWhenReady(
        wait =>
        {
            // Set before the popup opens, because ObservePanelPostOpenEvent takes the design for
            // the slide-in from here and does nothing when it is null.
            shown = explanation;
            Arrange(explanation);
            LoadPictures(explanation.Design, wait);
        },
        AddressablePopupSetOperationCompleted.Raise);

    /// <summary>The texts and the look of one explanation. FirstStep is the number of its first text in the table of texts.</summary>
    private sealed record Explanation(DesignConfigGenericInfoPopup Design, string Title, Func<int, string> StepText, int FirstStep = 1)
    {
        public string Top { get; init; } = "";
        public string Bottom { get; init; } = "";
        public CountdownData? Countdown { get; init; }
        public GameEvent? Closed { get; init; }
    }
}
