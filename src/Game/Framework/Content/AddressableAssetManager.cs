using Bistro.Engine;
using Bistro.Game.Slot;

namespace Bistro.Game.Framework;

/// Brings the art that the player needs to this device, and tells the loading screen how far it is.
public sealed class AddressableAssetManager : Component
{
    public ContentStore ContentStore = null!;
    public IntVariable PlayerLevel = null!;
    public CoreSpriteData CurrentCoreSpriteData = null!;

    /// Progress from 0 to 100, sizes in bytes.
    public FloatVariable LoadingProgressRequiredAddressablesDownload = null!, LoadingProgressAddressablesDownload = null!;
    public LongVariable LoadingProgressRequiredAddressableSize = null!, LoadingProgressAddressableSize = null!;

    public GameEvent RequiredAddressablesDownloadCompleted = null!, AddressableRequestedDownloadStarted = null!;
    public GameEvent PlayerMetaDownloadCompleted = null!, AddressableDownloadFailed = null!;

    private Routine? levelDownload;
    private int lastLevelTriedToDownload = 1;

    protected override void Start() => StartRoutine(DownloadRequired());

    /// Fetches the art of the player's level.
    [Hears("ResponseInitialConfig")]
    public void CheckAndDownloadPlayerData()
    {
        lastLevelTriedToDownload = PlayerLevel.Value;
        RetryCheckAndDownloadAddressableData();
    }

    [Hears("ResendLastAddressableRequest")]
    public void RetryCheckAndDownloadAddressableData()
    {
        // Only the level asked for last is shown.
        levelDownload?.Stop();
        levelDownload = StartRoutine(DownloadLevel(lastLevelTriedToDownload));
    }

    private IEnumerator<Wait> DownloadRequired()
    {
        var download = ContentStore.Download("RequiredAssets");
        return Follow(download, LoadingProgressRequiredAddressablesDownload, LoadingProgressRequiredAddressableSize,
            RequiredAddressablesDownloadCompleted.Raise);
    }

    private IEnumerator<Wait> DownloadLevel(int level)
    {
        AddressableRequestedDownloadStarted.Raise();
        var download = ContentStore.Download(CoreSpriteData.LabelOf(level));
        return Follow(download, LoadingProgressAddressablesDownload, LoadingProgressAddressableSize, () =>
        {
            if (!CurrentCoreSpriteData.SetSprites(level)) AddressableDownloadFailed.Raise();
            PlayerMetaDownloadCompleted.Raise();
        });
    }

    private static IEnumerator<Wait> Follow(ContentDownload download, FloatVariable progress, LongVariable size, Action ended)
    {
        progress.Value = 0;
        while (!download.IsDone)
        {
            size.Value = download.Size;
            progress.Value = download.Progress * 100;
            yield return Wait.Frame;
        }
        progress.Value = 100;
        ended();
    }
}
