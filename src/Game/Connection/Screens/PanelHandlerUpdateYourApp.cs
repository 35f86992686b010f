using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

/// <summary>The popup that leads to a newer version. The player can close it only if this version still works with the server.</summary>
public sealed class PanelHandlerUpdateYourApp : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public OutsideLinks OutsideLinks = null!;
    public BoolVariable MustUpdateApp = null!;

    protected internal override bool IsBackButtonFunctional => !MustUpdateApp.Value;

    private PopupFrame paper = null!;

    [Hears("ShowNeedToUpdateYourAppPopup")]
    public void Open() => ShowPanel();

    /// <summary>Opens the popup that leads to a newer version. Only now is it known whether the player may close it.</summary>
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
