using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// The back key closes what is open. Where nothing is, it asks whether the player wants to leave.
public sealed class BackButtonHandler : Component
{
    public VisiblePanels VisiblePanels = null!;
    public GameEvent OpenPanel = null!;
    public IDVariableHolder ID_Clicked = null!;
    public StringVariable ID_Popup_LeaveApp = null!;

    protected override void Update()
    {
        if (Game.Input.IsPressed(Key.Back)) ObserveOnButtonBack();
    }

    public void ObserveOnButtonBack()
    {
        if (VisiblePanels.Top is { } top)
        {
            if (top.IsBackButtonFunctional && top.PopupTypeID != ID_Popup_LeaveApp) top.HidePanel();
            return;
        }
        ID_Clicked.Value = ID_Popup_LeaveApp;
        OpenPanel.Raise();
    }
}
