using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Slot;

namespace Bistro.Game.Framework;

/// <summary>
/// Downloads the pictures that the player needs, tells the loading screen how far the download is, and deletes those of old levels.
/// </summary>
public sealed class AddressableAssetManager : Component
{
    private const int MinMetaCount = 3, LevelsKeptBehind = 10;
    private const string ColorEmojiFont = "bundles/Fonts/Emoji.ttf.gz";

    public ContentStore ContentStore = null!;
    public IntVariable PlayerLevel = null!, PlayerLevelActualWhenOnArena = null!, MaxMetaCount = null!;
    public CollectibleCardsDeckConfig CollectibleCardsDeckConfig = null!;
    public MetaLevelMapDictionary MetaLevelMapDictionary = null!;
    public CoreSpriteData CurrentCoreSpriteData = null!;

    /// <summary>Skeletons on the content service that must be downloaded before the game begins.</summary>
    public ListVariable<SkeletalData> SkeletalDataToLoad = null!;

    /// <summary>The restaurant levels of the player's friends. He may visit them, so their pictures aren't deleted.</summary>
    public IntListVariable FriendLevels = null!;

    /// <summary>How far the downloads are: progress in percent, sizes in bytes.</summary>
    public FloatVariable LoadingProgressRequiredAddressablesDownload = null!, LoadingProgressAddressablesDownload = null!;
    public LongVariable LoadingProgressRequiredAddressableSize = null!, LoadingProgressAddressableSize = null!;

    public GameEvent RequiredAddressablesDownloadCompleted = null!, AddressableRequestedDownloadStarted = null!;
    public GameEvent PlayerMetaDownloadCompleted = null!, AddressableDownloadFailed = null!;
    public GameEvent HeistPlayerMetaDownloadCompleted = null!, SabotagePlayerMetaDownloadCompleted = null!;
    public GameEvent PlayerMetaDataDownloadForVisitingCompleted = null!;

    private Routine? levelDownload;
    private int lastLevelTriedToDownload = 1;

    public static string GetDeckLabel(string deckName) => $"Deck_{deckName}";

    /// <summary>Downloads the pictures of the player's level.</summary>
    [Hears("ResponseInitialConfig"), Hears("CheckAndDownloadPlayerData")]
    public void CheckAndDownloadPlayerData()
    {
        lastLevelTriedToDownload = MetaLevelMapDictionary.ArtLevelOf(PlayerLevel.Value);
        RetryCheckAndDownloadAddressableData();
    }

    [Hears("ResendLastAddressableRequest")]
    public void RetryCheckAndDownloadAddressableData()
    {
        // Only the level that was asked for last is shown.
        levelDownload?.Stop();
        levelDownload = StartRoutine(DownloadLevel(lastLevelTriedToDownload));
    }

    // The view of another player's restaurant fetches its pictures itself, so these three events are answered at once.
    [Hears("CheckAndDownloadHeistPlayerData")]
    public void CheckAndDownloadHeistPlayerData() => HeistPlayerMetaDownloadCompleted.Raise();

    [Hears("CheckAndDownloadSabotagePlayerData")]
    public void CheckAndDownloadSabotagePlayerData() => SabotagePlayerMetaDownloadCompleted.Raise();

    [Hears("CheckAndDownloadPlayerVisitingData")]
    public void CheckAndDownloadPlayerVisitingData() => PlayerMetaDataDownloadForVisitingCompleted.Raise();

    /// <summary>Downloads the font for emoji. Only texts of players contain them, so the start of the game doesn't wait for it.</summary>
    [Hears("FirstTimeSceneOpeningPassedTutorial")]
    public void ObserveFirstTimeSceneOpeningPassedTutorial() => ContentStore.Download("Fonts").Then(() =>
    {
        if (ContentStore.Find(ColorEmojiFont) is not "" and var path) EmojiFont.Register(path);
    });

    /// <summary>Downloads the pictures of all card decks that the player's level has opened. Nothing waits for them.</summary>
    [Hears("FirstTimeSceneOpeningPassedTutorial"), Hears("ResponseRestaurantLevelUp")]
    public void DownloadCardsAndDecks()
    {
        var albumDecks = CollectibleCardsDeckConfig.Albums.Values.SelectMany(album => album.Decks.Values);
        foreach (var deck in CollectibleCardsDeckConfig.Decks.Values.Concat(albumDecks))
            if (PlayerLevelActualWhenOnArena.Value >= deck.MinLevel) ContentStore.Download(GetDeckLabel(deck.NameDeck));
    }

    [Hears("FirstTimeSceneOpeningPassedTutorial")]
    public void ClearLevelsCache() => StartRoutine(ClearLevels());

    /// <summary>Logs for developers how many bytes each level still has to download.</summary>
    public void CheckAllDownloadSizes()
    {
        for (int level = MinMetaCount; level <= MaxMetaCount.Value; level++)
        {
            string label = MetaLevelMapDictionary.LabelOf(level);
            Log.Write($"Download size ({label}) {ContentStore.GetDownloadSize(label)}", "Addressables");
        }
    }

    /// <summary>Downloads the pictures of a level, and logs the end of the download for developers.</summary>
    public void DownloadLevelDependenciesAsync(int artLevel)
    {
        var download = ContentStore.Download(MetaLevelMapDictionary.LabelOf(artLevel));
        download.Then(() => Log.Write($"DownloadLevelDependenciesAsyncCompleted level:{artLevel}. {download.Error}", "Addressables"));
    }

    protected override void Start() => StartRoutine(DownloadRequired());

    private IEnumerator<Wait> DownloadRequired()
    {
        var download = ContentStore.Download("RequiredAssets");
        var skeletons = SkeletalDataToLoad.Value.ConvertAll(skeleton => skeleton.LoadSkeletalDataFromAddressable(ContentStore));
        var steps = Follow(download, LoadingProgressRequiredAddressablesDownload, LoadingProgressRequiredAddressableSize);
        foreach (var step in steps) yield return step;
        while (skeletons.Exists(skeleton => !skeleton.IsDone)) yield return Wait.Frame;
        RequiredAddressablesDownloadCompleted.Raise();
    }

    private IEnumerator<Wait> DownloadLevel(int artLevel)
    {
        AddressableRequestedDownloadStarted.Raise();
        var download = ContentStore.Download(MetaLevelMapDictionary.LabelOf(artLevel));
        foreach (var step in Follow(download, LoadingProgressAddressablesDownload, LoadingProgressAddressableSize)) yield return step;
        if (!CurrentCoreSpriteData.SetSprites(artLevel)) AddressableDownloadFailed.Raise();
        PlayerMetaDownloadCompleted.Raise();
    }

    private IEnumerator<Wait> ClearLevels()
    {
        for (int level = 1; level <= Math.Min(MaxMetaCount.Value, PlayerLevel.Value - LevelsKeptBehind - 1); level++)
        {
            yield return Wait.Seconds(0.1f);
            var kept = FriendLevels.Value.Concat(Enumerable.Range(PlayerLevel.Value - LevelsKeptBehind, LevelsKeptBehind + 1));
            if (!kept.Select(MetaLevelMapDictionary.ArtLevelOf).Contains(level)) ContentStore.Remove(MetaLevelMapDictionary.LabelOf(level));
        }
    }

    private static IEnumerable<Wait> Follow(ContentDownload download, FloatVariable progress, LongVariable size)
    {
        progress.Value = 0;
        while (!download.IsDone)
        {
            size.Value = download.Size;
            progress.Value = download.Progress * 100;
            yield return Wait.Frame;
        }
        progress.Value = 100;
    }
}
