using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// What can come up over every scene: short notices, trouble with the connection, the waiting circle. The back key is heard here too.
public sealed class SystemPopups : SceneObject
{
    public SystemPopups()
    {
        RelativeSize = Vector2.One;
        Children.Add(
            new BackButtonHandler(), new NotificationController(),
            new PanelHandlerNoAddressable(), new PanelHandlerNoInternet(), new PanelHandlerWaitingCircle());
    }
}
