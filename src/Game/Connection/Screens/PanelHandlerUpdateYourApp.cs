using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

/// <summary>Leads to the newer version of the game. It stays only when this one can't talk to the server any more.</summary>
public sealed class PanelHandlerUpdateYourApp : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public OutsideLinks OutsideLinks = null!;
    public BoolVariable MustUpdateApp = null!;

    protected internal override bool IsBackButtonFunctional => !MustUpdateApp.Value;

    private PopupFrame paper = null!;

    [Hears("ShowNeedToUpdateYourAppPopup")]
    public void Open() => ShowPanel();

    /// <summary>The popup is there before the server has said whether it can be closed.</summary>
    public override void ShowPanel()
    {
        paper.Closed = MustUpdateApp.Value ? null : HidePanel;
        base.ShowPanel();
    }

    protected override SceneObject CreatePanel() => paper = new Notice
    {
        Title = LocalizationManager.UpdateTitle(),
        Picture = "GiftBox",
        Info = LocalizationManager.UpdateInfo(),
        Button = { Text = LocalizationManager.UpdateButton(), Clicked = OnButtonClickUpdate },
    };

    private void OnButtonClickUpdate() => OutsideLinks.Open(OutsideLink.StorePage);
}
