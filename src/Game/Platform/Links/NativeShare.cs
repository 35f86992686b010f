using Bistro.Engine;

namespace Bistro.Game.Platform;

/// <summary>
/// Stands in for a phone's share sheet by copying the text to the clipboard. The screen from which the player shares must tell him that he
/// has to send the text himself.
/// </summary>
public sealed class NativeShare : StandIn
{
    /// <summary>Shares a file. The clipboard takes no files, so it gets the file's path.</summary>
    public void ShareFile(string path, string subject, string text, string link)
    {
        Log.Write($"Sharing {Path.GetFileName(path)} by the clipboard", "Share");
        Share($"{subject}\n{text}\n{link}\n{path}");
    }

    public void Share(string text) => Later(() => Game.Clipboard.Text = text);
}
