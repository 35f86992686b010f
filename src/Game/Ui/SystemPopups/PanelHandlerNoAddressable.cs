using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>Pictures or sounds of the game couldn't be fetched: the player says when to try again.</summary>
public sealed class PanelHandlerNoAddressable : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public ServerConnection ServerConnection = null!;
    public GameEvent ResendLastAddressableRequest = null!;

    private Notice notice = null!;

    protected internal override bool IsBackButtonFunctional => false;

    [Hears("AddressableDownloadFailed")]
    public void ShowAddressableFailedPopupAfterFailingToDownload() => ShowPanel();

    /// <summary>Without a connection the popup stays, and shakes its head.</summary>
    public void RetryDownloadClicked()
    {
        if (!ServerConnection.IsInternetReachable)
        {
            notice.CompleteTweens();
            notice.PunchPosition(new(14, 0), 0.4f);
            return;
        }
        HidePanel();
        ResendLastAddressableRequest.Raise();
    }

    protected override SceneObject CreatePanel() => notice = new Notice
    {
        Title = LocalizationManager.NoContentTitle(), Info = LocalizationManager.NoContentInfo(),
        Content =
        {
            Children = { new Picture { Source = "Pizza", IsGray = true, Anchor = Place.Top, Position = new(0, 170), Size = new(250) } },
        },
        Button = { Text = LocalizationManager.PopupNoInternetRetry(), Clicked = RetryDownloadClicked },
    };
}
