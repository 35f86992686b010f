using Bistro.Wire;

namespace Bistro.GameServer.Platform;

/// Stands in for both servers of players' photographs, at the addresses that each would use. It has those of the test accounts.
internal static class Portraits
{
    /// The file on the disk, or null when the address is no known portrait.
    public static string? Find(string? contentFolder, string address)
    {
        string? id = address.Split('/') switch
        {
            ["portraits", "social", var account, "picture"] => account,
            ["portraits", "uploaded", var file] when file.EndsWith(".jpg", StringComparison.Ordinal) => file[..^4],
            _ => null,
        };
        if (contentFolder == null || TestAccount.Find(id) is not { } known) return null;
        return Path.Combine(contentFolder, "portraits", $"{known.Id}.jpg");
    }
}
