using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

/// Asks who plays, as long as this device doesn't know it yet.
public sealed partial class PanelHandlerLogin : Component
{
    public LocalizationManager LocalizationManager = null!;
    public GameEvent GuestLoginConfirmed = null!;

    private SceneObject panel = null!;
    private PushButton guestButton = null!;

    /// Also when a login was refused: the player may try again.
    [Hears("ShowLoginPanels"), Hears("ServerLoginFailed")]
    public void ShowLoginPanels() => panel.IsActive = guestButton.IsInteractable = true;

    [Hears("ResponsePlayerLogin")]
    public void HideLoginPanels() => panel.IsActive = false;

    private void GuestButtonClicked()
    {
        guestButton.IsInteractable = false;
        GuestLoginConfirmed.Raise();
    }
}
