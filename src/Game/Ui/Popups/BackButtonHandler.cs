using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// The back key closes what is open. Where nothing is, it asks whether the player wants to leave.
public sealed class BackButtonHandler : Component
{
    public VisiblePanels VisiblePanels = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_LeaveApp = null!;

    protected override void Update()
    {
        if (Game.Input.IsPressed(Key.Back)) ObserveOnButtonBack();
    }

    public void ObserveOnButtonBack()
    {
        if (VisiblePanels.Top is not { } top) PopupOpener.Open(ID_Popup_LeaveApp);
        else if (top.ClosesOnBack && top.PopupTypeID != ID_Popup_LeaveApp) top.HidePanel();
    }
}
