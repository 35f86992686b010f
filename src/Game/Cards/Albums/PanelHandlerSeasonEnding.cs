/*
 * Warns about an album whose season is ending, with a running countdown and a button to the album.
 * CheckQueueAvailability decides whether the popup is due and leaves its choice in
 * SelectedAlbumId. ShowPanel reads that choice, keeps the album in a field and fills the panel.
 * From then on the ticks and the button work with the kept album, not with the shared variable.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>Warns that an album's season is about to end, once on each of its last eight days.</summary>
public sealed class PanelHandlerSeasonEnding : CardPopup
{
    public DesignConfigHolderSeasonalAlbum DesignConfigHolderSeasonalAlbum = null!;
    public StringVariable SelectedAlbumId = null!, ID_Popup_CardCollectionSeasonal = null!;
    public PopupOpener PopupOpener = null!;
    public LongVariable ServerTime = null!;

    private readonly PopupFrame frame = new() { Position = new(0, -10), Size = new(560, 760) };
    private readonly Picture background = new() { RelativeSize = new(1), Fit = PictureFit.Cover };
    private readonly Picture cover = new() { Position = new(0, -96), Size = new(330), Rotation = -6 };
    private readonly Title timer = new() { Name = "TimeLeft", Position = new(0, 136), Size = new(440, 84), FontSize = 68 };
    /// <summary>
    /// Set in ShowPanel before the popup is shown. The countdown and OpenAlbum rely on it, so they
    /// stay with the same album even if SelectedAlbumId changes meanwhile.
    /// </summary>
    private CollectibleCardsDeckConfig.Album? album;

    private IEnumerable<CollectibleCardsDeckConfig.Album> Unexpired =>
        CollectibleCardsDeckConfig.Albums.Values.Where(each => !each.IsExpired);

    /// <summary>
    /// Has a side effect: once an unexpired album is open to the player, SelectedAlbumId is
    /// overwritten, even if no album turns out to be due.
    /// </summary>
    public override bool CheckQueueAvailability()
    {
        if (!Unexpired.Any(each => each.IsOpenTo(FeatureUnlockController))) return false;
        // The first album that matches wins. If none does, the null Id becomes an empty text and
        // the answer is false.
        SelectedAlbumId.Value = $"{Unexpired.FirstOrDefault(each => each.IsEnabled && each.GetQueueAvailabilitySeasonEnding())?.Id}";
        return SelectedAlbumId.Value != "";
    }

    public override void ShowPanel()
    {
        // If the selected album is gone, the first unexpired one takes its place. If there is none
        // either, the popup doesn't open.
        album = CollectibleCardsDeckConfig.Albums.GetValueOrDefault(SelectedAlbumId.Value) ?? Unexpired.FirstOrDefault();
        if (album == null) return;
        var design = DesignConfigHolderSeasonalAlbum.Of(album.Id);
        frame.Title = LocalizationManager.PopupSeasonalEndingTitle(design.Number);
        frame.FontWrapper.SetFontType(FontConfig.FontType.Face_White_Outline_Red_Shadow_Purple);
        background.Show(design.Background);
        cover.Show(design.Cover);
        base.ShowPanel();
        // Fills the timer at once instead of at the next tick. It must come after the base method,
        // because it does nothing until IsShown is true.
        ObserveCountdownTimerTicked();
    }

    [Hears("CountdownTimerTicked")]
    public void ObserveCountdownTimerTicked()
    {
        if (IsShown) timer.Value = TimeFormat.ToHMS(album!.SecondsLeftAt(ServerTime.Value), shouldAlwaysDisplayMinutes: true);
    }

    protected override SceneObject CreatePanel()
    {
        frame.Closed = HidePanel;
        // The mask holds the background and the halo. The cover is added outside it, so its tilted
        // corners aren't cut off.
        frame.Content.Children.Add(
            new Mask
            {
                Position = new(0, -74), Size = new(524, 576), Radius = 22,
                Children =
                {
                    background, new Skeleton("Halo") { Position = new(0, -22), Size = new(600), Skin = "Yellow", Animation = "Loop" },
                },
            },
            cover,
            new Text
            {
                Value = LocalizationManager.PopupSeasonalTimeRunningOut(), Position = new(0, -312), Size = new(440, 50), FontSize = 38,
                MaxLines = 1, Style = PanelColor.Night.TextStyle,
            },
            timer,
            new Text
            {
                Value = LocalizationManager.PopupSeasonalCompleteAlbumNow(), Position = new(0, 286), Size = new(480, 100), FontSize = 34,
                Style = CardScreenParts.Ink,
            },
            new PushButton
            {
                Name = "Answer", Text = LocalizationManager.PopupSeasonalToTheAlbum(), Anchor = Place.Bottom, Position = new(0, 82),
                Size = new(400, 108), Clicked = OpenAlbum,
            });
        return frame;
    }

    /// <summary>Opens the album in front of this popup. The next popup of the queue comes when the player has closed both.</summary>
    private void OpenAlbum()
    {
        // Written again, because ShowPanel may have fallen back to another album, or another
        // screen may have changed the selection since. The album popup reads it when it opens.
        SelectedAlbumId.Value = $"{album!.Id}";
        PopupOpener.Open(ID_Popup_CardCollectionSeasonal);
    }
}
