using Bistro.Engine;
using Bistro.Game.Framework;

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

    protected override void Update()
    {
        if (Game.Input.IsPressed(Key.Back)) ObserveOnButtonBack();
    }

    public void ObserveOnButtonBack()
    {
        if (VisiblePanels.Top is not { } top) Leave();
        else if (top.ClosesOnBack && top.PopupTypeID != ID_Popup_LeaveApp) top.OnBackKey();
    }

    private void Leave()
    {
        var waysBack = Game.Scenes.Loaded.SelectMany(scene => scene.GetAll<BackTap>());
        var wayBack = waysBack.FirstOrDefault(way => Game.Scenes.IsWithinReach(way.Object));
        if (OnButtonClickedTopBarBack.EventListeners.Count > 0) TopBarLocator.ObjectHeld?.OnButtonClickReceivedTopBarBack();
        else if (wayBack != null) wayBack.Press();
        else PopupOpener.Open(ID_Popup_LeaveApp);
    }
}
