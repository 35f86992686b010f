using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Platform;

/// Stands in for a phone's share sheet: the text goes to the clipboard, and the player is told so.
public sealed class NativeShare : StandIn
{
    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;

    public void Share(string text) => Later(() =>
    {
        Game.Clipboard.Text = text;
        NotificationControllerLocator.ObjectHeld?.DisplayNotification(LocalizationManager.ShareCopied());
    });
}
