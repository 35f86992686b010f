namespace Bistro.Game.Ui;

/// <summary>The popups that belong to no part of the game.</summary>
public sealed class SystemPopupsFeature : Feature
{
    protected override void Declare() => Popup<PanelHandlerLeaveApp>("ID_Popup_LeaveApp", "leave_app");
}
