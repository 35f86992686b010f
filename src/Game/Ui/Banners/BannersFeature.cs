namespace Bistro.Game.Ui;

public sealed class BannersFeature : Feature
{
    protected override void Declare() => InMainScene(() => new PanelHandlerPushNotification());
}
