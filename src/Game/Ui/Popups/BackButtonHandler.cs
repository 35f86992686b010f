using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;

namespace Bistro.Game.Ui;

/// <summary>
/// The back key closes what is open. Where nothing is, it leads back from a side screen or page, or asks whether the player wants to
/// leave.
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
    public BoolVariable IsPriorityQueueActive = null!, IsChestOpeningActive = null!;

    /// <summary>
    /// Popups and prizes follow each other, and who closes them may press once too often. Between them the game is held;
    /// a mini-game among the prizes is free, and a chest waits for the player.
    /// </summary>
    private bool IsPopupOnItsWay => LockStateController.IsAnyObjectIdLocking() && !IsChestOpeningActive.Value
        && (IsPriorityQueueActive.Value || !PendingRewardsStateMachine.IsIdle || IsPopupOpening);

    /// <summary>Also one that has only made way, as a list does for a visit.</summary>
    private bool IsPopupOpening => AllScenes.SelectMany(scene => scene.GetAll<PanelHandler>())
        .Any(static popup => popup.IsOpening || popup.CurrentPanelStatus == PanelStatus.Visible);

    private BackTap? WayBack => AllScenes.SelectMany(scene => scene.GetAll<BackTap>())
        .FirstOrDefault(way => Game.Scenes.IsWithinReach(way.Object));

    private IEnumerable<SceneObject> AllScenes => Game.Scenes.Loaded.Append(Game.Scenes.Persistent);

    protected override void Update()
    {
        if (Game.Input.IsPressed(Key.Back)) ObserveOnButtonBack();
    }

    public void ObserveOnButtonBack()
    {
        // A popup that opens meanwhile lies below the question, or waits until coins have landed: it isn't to go unseen.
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
