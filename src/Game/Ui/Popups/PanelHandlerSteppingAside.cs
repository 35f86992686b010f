using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// The base of popups whose rewards may be a chest or a mini-game. Popups would cover these, so the popup hides meanwhile.
/// </summary>
public abstract class PanelHandlerSteppingAside : PanelHandler
{
    private const float ReturnDelay = 0.6f;

    public TransitionStateMachine TransitionStateMachine = null!;

    private bool isAwayForGame, isAwayForChest, unlockedByPanel;

    [Hears("ChestOpeningPhaseStart")]
    public void ChestScreenShowed()
    {
        if (CurrentPanelStatus != PanelStatus.Visible || isAwayForGame) return;
        isAwayForChest = true;
        Leave();
    }

    [Hears("ChestOpeningPhaseEnded")]
    public void ChestCollected()
    {
        if (isAwayForChest) BringBack();
        isAwayForChest = false;
    }

    /// <summary>
    /// Hides the popup for a mini-game. The mini-game needs an unlocked screen, so the locks of this popup and of the queue of popups are
    /// released.
    /// </summary>
    [Hears("MiniGameSplashDisplayed")]
    public void MiniGameSplashScreenShowed()
    {
        if (CurrentPanelStatus != PanelStatus.Visible || isAwayForGame) return;
        (isAwayForGame, unlockedByPanel) = (true, LockStateController.ContainsId(PopupPriorityQueueManager.BaseObjectID.ID));
        Leave();
        if (unlockedByPanel) LockStateController.Unlock(PopupPriorityQueueManager.BaseObjectID);
        LockStateController.Unlock(this);
    }

    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        if (TransitionStateMachine is { IsTransitionShellGame: true } or { IsTransitionEagleGame: true } or { IsTransitionPearlGame: true })
            MiniGameCollected();
    }

    [Hears("MinigameQueueCancellation")]
    public void MiniGameCollected()
    {
        if (!isAwayForGame) return;
        isAwayForGame = false;
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        if (unlockedByPanel) LockStateController.Lock(PopupPriorityQueueManager.BaseObjectID, LockTypes.Popup);
        LockStateController.Lock(this, LockTypes.Popup);
        Invoke(BringBack, ReturnDelay);
    }

    private void Leave()
    {
        MoveAside();
        VisiblePanels.Remove(this);
    }
}
