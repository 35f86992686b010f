using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>A request got no answer: the player says when to try again.</summary>
public sealed class PanelHandlerNoInternet : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public GameEvent ResendLastWebRequest = null!;

    protected internal override bool IsBackButtonFunctional => false;

    [Hears("FailedToSendLastRequest")]
    public void ShowAfterFailedRequest() => ShowPanel();

    public void RetryConnectionClicked()
    {
        HidePanel();
        ResendLastWebRequest.Raise();
    }

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.PopupNoInternetTitle(), Info = LocalizationManager.PopupNoInternetInfo(), Picture = "NoConnection",
        Button = { Text = LocalizationManager.PopupNoInternetRetry(), Clicked = RetryConnectionClicked },
    };
}
