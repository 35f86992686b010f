using Bistro.Wire;

namespace Bistro.GameServer.Platform;

/// <summary>
/// Stands in for both servers of players' photographs, at the addresses that each would use.
/// It has those of the test accounts and of the tutorial's rivals.
/// </summary>
internal static class Portraits
{
    /// <summary>The file on the disk, or null when the address is no known portrait.</summary>
    public static string? Find(string? contentFolder, string address)
    {
        string? id = address.Split('/') switch
        {
            ["portraits", "social", var account, "picture"] => account,
            ["portraits", "uploaded", var file] when file.EndsWith(".jpg", StringComparison.Ordinal) => file[..^4],
            _ => null,
        };
        bool isRival = id is TutorialRules.Rarer or TutorialRules.Divurid or TutorialRules.Dazevi or TutorialRules.Vuvazivo;
        string? known = isRival ? id : TestAccount.Find(id)?.Id;
        return contentFolder == null || known == null ? null : Path.Combine(contentFolder, "portraits", $"{known}.jpg");
    }
}
