using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>
/// Loads and opens the map whenever it is wanted. When the player comes back from his way to the next level, the level's prize follows.
/// </summary>
public sealed class MapOpener : Component
{
    public Transitions Transitions = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public LockStateController LockStateController = null!;
    public BoolVariable IsTutorialCompleted = null!;
    public GameEvent LoadMapViewScene = null!, ShowMapView = null!, StartLevelUpPendingRewardsQueue = null!;
    public GameEvent RequestFriendshipList = null!;

    private Action? whenLoaded;

    /// <summary>Opens the map to look at it, and asks the server for the friends, who may have reached new levels.</summary>
    [Hears("OpenMapView")]
    public void OpenForViewing()
    {
        WithMap(ShowMapView.Raise);
        RequestFriendshipList.Raise();
    }

    [Hears("OpenMapViewAfterLevelAdvancement")]
    public void OpenForAdvance() => WithMap(() => Transitions.Play(TransitionType.SceneTransitionToDisplayMapForLevelAdvancementClosed));

    [Hears("OnLoadingCompletedMapView")]
    public void ReceivedOnLoadingCompletedMapView()
    {
        var action = whenLoaded;
        whenLoaded = null;
        action?.Invoke();
    }

    /// <summary>Gives the player the prize for the new level when he comes back from the map, except in the tutorial.</summary>
    [Hears(nameof(TransitionType.GoingFromMapLevelAdvancementToCore) + "Covered")]
    public void ObserveReturn()
    {
        if (IsTutorialCompleted.Value) StartRoutine(CollectPrize());
    }

    private void WithMap(Action action)
    {
        if (Game.Scenes.Find(AdditiveSceneLoader.MapView) != null)
        {
            action();
            return;
        }
        whenLoaded = action;
        LoadMapViewScene.Raise();
    }

    private IEnumerator<Wait> CollectPrize()
    {
        LockStateController.Lock(this, LockTypes.Map);
        while (TransitionStateMachine.Current != null) yield return Wait.Frame;
        LockStateController.Unlock(this);
        StartLevelUpPendingRewardsQueue.Raise();
    }
}
