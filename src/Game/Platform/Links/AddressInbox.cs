using System.Security.Cryptography;
using System.Text;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Platform;

/// <summary>
/// Brings links and notifications to the game on a desktop. Each comes as a file in a folder, which is checked once a second. The file
/// stays until a part of the game has taken its link, even if the program is closed before.
/// </summary>
public sealed class AddressInbox : Component
{
    private const string Extension = ".address";

    public AttributionService AttributionService = null!;
    public PushService PushService = null!;
    public StringVariable PlayerReferenceId = null!;

    /// <summary>Puts an address into the inbox. The file is named after the address: one that is sent twice waits only once.</summary>
    public static void Send(string dataFolder, string address)
    {
        byte[] text = Encoding.UTF8.GetBytes(address);
        string path = Path.Combine(FolderIn(dataFolder), Convert.ToHexStringLower(SHA256.HashData(text)) + Extension);
        try { WholeFile.Write(path, text); }
        catch (DirectoryNotFoundException)
        {
            // The game may have just deleted the empty folder.
            WholeFile.Write(path, text);
        }
    }

    protected override void Start() => StartRoutine(Watch(FolderIn(Game.Options.DataFolder)));

    private static string FolderIn(string dataFolder) => Path.Combine(StandIn.FolderIn(dataFolder), "inbox");

    /// <summary>Looks for new links in the folder once a second. The folder exists only while a link is in it.</summary>
    private IEnumerator<Wait> Watch(string folder)
    {
        while (true)
        {
            if (Directory.Exists(folder)) Empty(folder);
            yield return Wait.RealSeconds(1);
        }
    }

    private void Empty(string folder)
    {
        try
        {
            foreach (var file in new DirectoryInfo(folder).GetFiles($"*{Extension}").OrderBy(file => file.LastWriteTimeUtc)) Deliver(file);
            if (!Directory.EnumerateFileSystemEntries(folder).Any()) Directory.Delete(folder);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception, "Services");
        }
    }

    /// <summary>Passes on the link in a file, and deletes the file. If the file can't be deleted, the link is ignored.</summary>
    private void Deliver(FileInfo file)
    {
        var address = GameAddress.Read(File.ReadAllText(file.FullName));
        var receive = address?.Kind == GameAddress.Open ? AttributionService.DeepLinkReceived : PushService.MessageReceived;
        if (address != null && receive == null)
        {
            PlayerReferenceId.Value = address.Referrer ?? PlayerReferenceId.Value;
            return;
        }
        file.Delete();
        if (address == null) Log.Write("Deep link error", "Services");
        else Game.Post(() => receive!(address));
    }
}
