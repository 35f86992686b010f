/*
 * Shows a popup when a download of game content has failed, and starts the download again from its
 * button. The event AddressableDownloadFailed leads to ShowPanel, and the button to
 * RetryDownloadClicked, which raises ResendLastAddressableRequest only if the server can be
 * reached.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// Pictures or sounds of the game couldn't be fetched: the player says when to try again.
public sealed class PanelHandlerNoAddressable : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public ServerConnection ServerConnection = null!;
    public GameEvent ResendLastAddressableRequest = null!;

    /// <summary>
    /// Set by CreatePanel and used by ShowPanel before it calls the base class, so the panel must
    /// exist by then.
    /// </summary>
    private MessageFrame frame = null!;

    protected internal override bool IsBackButtonFunctional => false;

    [Hears("AddressableDownloadFailed")]
    public override void ShowPanel()
    {
        frame.Title = LocalizationManager.NoContentTitle();
        frame.Info = LocalizationManager.NoContentInfo();
        frame.Button.Text = LocalizationManager.PopupNoInternetRetry();
        base.ShowPanel();
    }

    /// Without a connection the popup stays, and shakes its head.
    public void RetryDownloadClicked()
    {
        if (!ServerConnection.IsReachable)
        {
            // Ends a shake that is still running, so that quick taps don't start the next one from
            // a shifted position.
            frame.CompleteTweens();
            frame.PunchPosition(new(14, 0), 0.4f);
            return;
        }
        // Hiding comes first: if the new request fails at once, its event can open the popup again
        // without this call closing it.
        HidePanel();
        ResendLastAddressableRequest.Raise();
    }

    protected override SceneObject CreatePanel() => frame = new MessageFrame
    {
        Illustration = new Picture { Source = "Pizza", IsGray = true, Size = new(180, 180) },
        Button = { Clicked = RetryDownloadClicked },
    };
}
