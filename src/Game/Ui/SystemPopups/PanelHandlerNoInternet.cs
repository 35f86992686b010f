using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The popup for a request without an answer. The player decides when to try again.</summary>
public sealed class PanelHandlerNoInternet : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public BaseRequestList BaseRequestList = null!;
    public ServerConnection ServerConnection = null!;
    public GameEvent ResendLastWebRequest = null!;

    protected internal override bool IsBackButtonFunctional => false;

    [Hears("FailedToSendLastRequest")]
    public void ShowAfterFailedRequest()
    {
        ((Notice)PanelContent).Info = BaseRequestList.LastLoss switch
        {
            ServerCallEnd.Distrust => LocalizationManager.PopupNoInternetDistrust(),
            ServerCallEnd.ProxyRefusal => LocalizationManager.PopupNoInternetProxy(),
            _ when ServerConnection is { IsInternetReachable: true, HasAnswered: false } =>
                LocalizationManager.PopupNoInternetAddress(ServerConnection.Settings.ApiBaseUrl),
            _ => LocalizationManager.PopupNoInternetInfo(),
        };
        ShowPanel();
    }

    public void RetryConnectionClicked()
    {
        HidePanel();
        ResendLastWebRequest.Raise();
    }

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.PopupNoInternetTitle(), Picture = "NoConnection",
        Button = { Text = LocalizationManager.PopupNoInternetRetry(), Clicked = RetryConnectionClicked },
    };
}
