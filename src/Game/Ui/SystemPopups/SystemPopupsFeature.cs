namespace Bistro.Game.Ui;

/// <summary>Adds the popup that asks whether the player wants to leave the game.</summary>
public sealed class SystemPopupsFeature : Feature
{
    protected override void Declare() => Popup<PanelHandlerLeaveApp>("ID_Popup_LeaveApp", "leave_app");
}
