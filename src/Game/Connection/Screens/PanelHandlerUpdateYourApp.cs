using System.Diagnostics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

/// This version can't talk to the server any more: leads to the newer one.
public sealed class PanelHandlerUpdateYourApp : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public ServerConnection ServerConnection = null!;

    protected internal override bool IsBackButtonFunctional => false;

    [Hears("ShowNeedToUpdateYourAppPopup")]
    public void Open() => ShowPanel();

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.UpdateTitle(),
        Picture = "GiftBox",
        Info = LocalizationManager.UpdateInfo(),
        Button = { Text = LocalizationManager.UpdateButton(), Clicked = OnButtonClickUpdate },
    };

    private void OnButtonClickUpdate()
    {
        if (!Uri.TryCreate(ServerConnection.Settings.AppStorePageUrl, UriKind.Absolute, out var page)) return;
        Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true });
    }
}
