using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Connection;

public sealed partial class InitializationController
{
    private readonly SceneObject splash = new SplashView();

    protected override void Layout()
    {
        Object.Size = GameHost.CanvasSize;
        Object.Components.Add(new WebLoginManager());
        Object.Components.Add(new AudioManagerInit());
        Object.Children.Add(
            splash,
            new PanelHandlerLogin(),
            new PanelHandlerUnderMaintenance(),
            new PanelHandlerUpdateYourApp());
    }
}
