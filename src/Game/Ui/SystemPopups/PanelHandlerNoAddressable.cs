using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The popup for a failed download of pictures or sounds. The player decides when to try again.</summary>
public sealed class PanelHandlerNoAddressable : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public ServerConnection ServerConnection = null!;
    public GameEvent ResendLastAddressableRequest = null!;

    private Notice notice = null!;

    protected internal override bool IsBackButtonFunctional => false;

    [Hears("AddressableDownloadFailed")]
    public void ShowAddressableFailedPopupAfterFailingToDownload() => ShowPanel();

    /// <summary>Tries the download again. Without an internet connection, the popup only shakes and stays open.</summary>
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
