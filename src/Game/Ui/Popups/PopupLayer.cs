using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// Everything that comes up over the scenes: popups, short messages, trouble with the connection, the waiting circle.
public sealed class PopupLayer : SceneObject
{
    public PopupLayer()
    {
        RelativeSize = Vector2.One;
        Components.Add(new BackButtonHandler());
        Children.Add(
            new InstantiatorPopup(), new NotificationController(),
            new PanelHandlerNoAddressable(), new PanelHandlerNoInternet(), new PanelHandlerWaitingCircle());
    }
}
