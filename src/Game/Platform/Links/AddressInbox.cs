using System.Security.Cryptography;
using System.Text;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Platform;

/// <summary>
/// How links and notifications reach the game on a desktop: as files in a folder, which it looks into once a second.
/// A file stays until somebody takes it, so a link waits for the login through any number of starts. The login already says who sent it.
/// </summary>
public sealed class AddressInbox : Component
{
    private const string Extension = ".address";

    public AttributionService AttributionService = null!;
    public PushService PushService = null!;
    public StringVariable PlayerReferenceId = null!;

    /// <summary>The file is named after the address: sent twice, it waits once.</summary>
    public static void Send(string dataFolder, string address)
    {
        byte[] text = Encoding.UTF8.GetBytes(address);
        string path = Path.Combine(FolderIn(dataFolder), Convert.ToHexStringLower(SHA256.HashData(text)) + Extension);
        try { WholeFile.Write(path, text); }
        catch (DirectoryNotFoundException)
        {
            // The game has just cleared the empty folder away.
            WholeFile.Write(path, text);
        }
    }

    protected override void Start() => StartRoutine(Watch(FolderIn(Game.Options.DataFolder)));

    private static string FolderIn(string dataFolder) => Path.Combine(StandIn.FolderIn(dataFolder), "inbox");

    /// <summary>The folder is only there while something is in it, so most looks cost next to nothing.</summary>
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

    /// <summary>The file goes first: one that can't be deleted must not act every second.</summary>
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
