/*
 * Shows a popup when a request couldn't be sent, and repeats that request when the player taps the
 * button. FailedToSendLastRequest opens it, and ResendLastWebRequest is raised on the way out.
 */
using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// A request got no answer: the player says when to try again.
public sealed class PanelHandlerNoInternet : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public GameEvent ResendLastWebRequest = null!;

    /// <summary>
    /// Null until CreatePanel has run, which must happen before ShowPanel writes the texts.
    /// </summary>
    private MessageFrame frame = null!;

    protected internal override bool IsBackButtonFunctional => false;

    [Hears("FailedToSendLastRequest")]
    public override void ShowPanel()
    {
        frame.Title = LocalizationManager.PopupNoInternetTitle();
        frame.Info = LocalizationManager.PopupNoInternetInfo();
        frame.Button.Text = LocalizationManager.PopupNoInternetRetry();
        base.ShowPanel();
    }

    public void RetryConnectionClicked()
    {
        // Hides before raising, so that a failure reported at once can show the popup again.
        HidePanel();
        ResendLastWebRequest.Raise();
    }

    protected override SceneObject CreatePanel() => frame = new MessageFrame
    {
        Illustration = new Picture { Source = "NoConnection", Size = new(190, 190) },
        Button = { Clicked = RetryConnectionClicked },
    };
}
