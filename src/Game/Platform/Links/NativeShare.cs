using Bistro.Engine;

namespace Bistro.Game.Platform;

/// <summary>
/// Stands in for a phone's share sheet: the text goes to the clipboard. The screen that shares says so, for as long as the player needs
/// to understand that he has to send it himself.
/// </summary>
public sealed class NativeShare : StandIn
{
    /// <summary>The clipboard takes no file, so it gets the place where the file lies.</summary>
    public void ShareFile(string path, string subject, string text, string link)
    {
        Log.Write($"Sharing {Path.GetFileName(path)} by the clipboard", "Share");
        Share($"{subject}\n{text}\n{link}\n{path}");
    }

    public void Share(string text) => Later(() => Game.Clipboard.Text = text);
}
