using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;

namespace Bistro.Game.Ui;

/// <summary>
/// Handles the back key. It closes the popup on top. Without a popup, it leads back from a side screen or page, or asks whether the player
/// wants to leave the game.
/// </summary>
public sealed class BackButtonHandler : Component
{
    public VisiblePanels VisiblePanels = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_LeaveApp = null!;
    public GameEvent OnButtonClickedTopBarBack = null!;
    public TopBarLocator TopBarLocator = null!;
    public LockStateController LockStateController = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public BoolVariable IsPriorityQueueActive = null!, IsChestOpeningActive = null!;

    /// <summary>
    /// Whether something else will come up soon, like the prize when the curtain opens at a new level, or a lesson after the greetings. The
    /// back key does nothing then, as a player who closes several popups may press it once too often. While a chest is opened, it works.
    /// </summary>
    private bool IsPopupOnItsWay => LockStateController.IsAnyObjectIdLocking() && !IsChestOpeningActive.Value
        && (IsPriorityQueueActive.Value || !PendingRewardsStateMachine.IsIdle || TransitionStateMachine.Current != null
            || IsLessonComing || IsPopupOpening);

    /// <summary>Whether a popup is opening, or was put aside and will come back, like the list of friends during a visit.</summary>
    private bool IsPopupOpening => AllScenes.SelectMany(scene => scene.GetAll<PanelHandler>())
        .Any(static popup => popup.IsOpening || popup.CurrentPanelStatus == PanelStatus.Visible);

    /// <summary>Whether a lesson begins in a moment, or the game celebrates that the player can now hold more energy or shields.</summary>
    private bool IsLessonComing => LockStateController.IsBottomMenuLocked.Value && !LockStateController.IsTutorialActive.Value;

    private BackTap? WayBack => AllScenes.SelectMany(scene => scene.GetAll<BackTap>())
        .FirstOrDefault(way => Game.Scenes.IsWithinReach(way.Object));

    private IEnumerable<SceneObject> AllScenes => Game.Scenes.Loaded.Append(Game.Scenes.Persistent);

    protected override void Update()
    {
        if (Game.Input.IsPressed(Key.Back)) ObserveOnButtonBack();
    }

    public void ObserveOnButtonBack()
    {
        // A popup that is still invisible would open below this question, where the player wouldn't see it.
        if (VisiblePanels.Contains(ID_Popup_LeaveApp) || VisiblePanels.Top is { IsSeen: false }) return;
        if (VisiblePanels.Top is not { } top) Leave();
        else if (!top.ClosesOnBack) WayBack?.Press();
        else top.OnBackKey();
    }

    private void Leave()
    {
        if (WayBack is { } wayBack) wayBack.Press();
        else if (OnButtonClickedTopBarBack.EventListeners.Count > 0) TopBarLocator.ObjectHeld?.OnButtonClickReceivedTopBarBack();
        else if (!IsPopupOnItsWay) PopupOpener.Open(ID_Popup_LeaveApp);
    }
}
