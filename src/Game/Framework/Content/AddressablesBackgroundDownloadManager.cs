using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Fetches the art of all cards while the player plays, once the tutorial no longer needs the connection.</summary>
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
