using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Platform;

/// <summary>Stands in for a phone's share sheet: the text goes to the clipboard, and the player is told so.</summary>
public sealed class NativeShare : StandIn
{
    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;

    /// <summary>The clipboard takes no file, so it gets the place where the file lies.</summary>
    public void ShareFile(string path, string subject, string text, string link)
    {
        Log.Write($"Sharing {Path.GetFileName(path)} by the clipboard", "Share");
        Share($"{subject}\n{text}\n{link}\n{path}");
    }

    public void Share(string text) => Later(() =>
    {
        Game.Clipboard.Text = text;
        NotificationControllerLocator.ObjectHeld?.DisplayNotification(LocalizationManager.ShareCopied());
    });
}
