using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Downloads the pictures of all cards while the player plays. It starts only after the tutorial.</summary>
public sealed class AddressablesBackgroundDownloadManager : Component
{
    private const string LabelCards = "Cards", LabelDecks = "Decks";

    public ContentStore ContentStore = null!;
    public BoolVariable IsTutorialCompleted = null!;

    [Hears("FirstTimeSceneOpeningPassedTutorial")]
    public void StartBackgroundDownloads()
    {
        if (!IsTutorialCompleted.Value) return;
        ContentStore.Download(LabelCards);
        ContentStore.Download(LabelDecks);
    }
}
