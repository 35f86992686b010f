using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// A popup whose rewards may be a chest or a mini-game. Both play below the popups, so it makes way for them and then comes back.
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

    /// <summary>The game needs the screen free of locks, also of the queue's.</summary>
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
