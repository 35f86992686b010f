using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.Game.World;

/// <summary>
/// Loads the map whenever it is wanted. After an advance, it hands over to the level's prize once the curtain is open again.
/// </summary>
public sealed class MapOpener : Component
{
    public Transitions Transitions = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public LockStateController LockStateController = null!;
    public GameEvent LoadMapViewScene = null!, ShowMapView = null!, StartLevelUpPendingRewardsQueue = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public PendingRewardsController PendingRewardsController = null!;

    private Action? whenLoaded;

    [Hears("OpenMapView")]
    public void OpenForViewing() => WithMap(ShowMapView.Raise);

    [Hears("OpenMapViewAfterLevelAdvancement")]
    public void OpenForAdvance() => WithMap(() => Transitions.Play(TransitionType.SceneTransitionToDisplayMapForLevelAdvancementClosed));

    [Hears("OnLoadingCompletedMapView")]
    public void ReceivedOnLoadingCompletedMapView()
    {
        var action = whenLoaded;
        whenLoaded = null;
        action?.Invoke();
    }

    [Hears(nameof(TransitionType.GoingFromMapLevelAdvancementToCore) + "Covered")]
    public void ObserveReturn() => StartRoutine(CollectPrize(StartLevelUpPendingRewardsQueue.Raise));

    /// <summary>The last restaurant leads to the arena, and its prize waits until the first pick there.</summary>
    [Hears(nameof(TransitionType.GoingFromArenaLevelSelectionToCore) + "Covered")]
    public void ObserveReturnFromArena()
    {
        if (PlayerPendingRewards.Has(Trigger.LevelUpReward))
            StartRoutine(CollectPrize(PendingRewardsController.CheckPendingRewardsKitchenLevelUp));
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

    private IEnumerator<Wait> CollectPrize(Action collect)
    {
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Map);
        while (TransitionStateMachine.Current != null) yield return Wait.Frame;
        LockStateController.RestorePreservedLockStates(this);
        collect();
    }
}
