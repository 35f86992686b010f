using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

/// This version can't talk to the server any more: leads to the newer one.
public sealed class PanelHandlerUpdateYourApp : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public OutsideLinks OutsideLinks = null!;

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

    private void OnButtonClickUpdate() => OutsideLinks.Open(OutsideLink.StorePage);
}
