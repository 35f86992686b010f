using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Downloads the content of the screen that a transition leads to. The transition goes on even if the download fails.</summary>
public sealed class TransitionContent : Component
{
    public ContentStore ContentStore = null!;
    public LockStateController LockStateController = null!;
    public TransitionStateMachine TransitionStateMachine = null!;

    /// <summary>The progress of the download: from 0 to 1 while it runs, 100 at its end.</summary>
    public FloatVariable LoadingProgressAddressablesDownload = null!;
    public GameEvent AddressableRequestedDownloadStarted = null!, AddressablesDownloadCompletedForTransition = null!;

    [Hears("DownloadAddressablesForTransition")]
    public void ObserveDownloadAddressablesTransition()
    {
        if (TransitionStateMachine.Current?.Label is { } label) StartRoutine(CheckAndDownloadDependencies(label));
    }

    private IEnumerator<Wait> CheckAndDownloadDependencies(string label)
    {
        LockStateController.Lock(this, LockTypes.WebRequest);
        var download = ContentStore.Download(label);
        yield return Wait.Until(() => download.IsDone || download.Size > 0);
        if (download.Size > 0) AddressableRequestedDownloadStarted.Raise();
        while (!download.IsDone)
        {
            LoadingProgressAddressablesDownload.Value = download.Progress;
            yield return Wait.Frame;
        }
        LoadingProgressAddressablesDownload.Value = 100;
        LockStateController.Unlock(this);
        AddressablesDownloadCompletedForTransition.Raise();
    }
}
