using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>Everything that is shown above the scenes: popups, short messages, connection problems and the waiting circle.</summary>
public sealed class PopupLayer : SceneObject
{
    public PopupLayer()
    {
        RelativeSize = Vector2.One;
        Layer = Layers.Popups;
        Components.Add(new BackButtonHandler());
        Components.Add(new EnterKeyHandler());
        Children.Add(
            new InstantiatorPopup(),
            new NotificationController { Object = { Layer = Layers.Toasts } },
            new PanelHandlerNoAddressable { Object = { Layer = Layers.Trouble } },
            new PanelHandlerNoInternet { Object = { Layer = Layers.Trouble } },
            new PanelHandlerWaitingCircle { Object = { Layer = Layers.WaitingCircle } },
            new ChoiceRing { Layer = Layers.Trouble + 1 });
    }
}
