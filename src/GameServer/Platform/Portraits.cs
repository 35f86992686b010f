using Bistro.Wire;

namespace Bistro.GameServer.Platform;

/// <summary>
/// Replaces the two servers for players' photographs, at their usual addresses. It has those of the test accounts and of the opponents in
/// the tutorial.
/// </summary>
internal static class Portraits
{
    /// <summary>Finds the file of a portrait. It is null if the address is unknown.</summary>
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
