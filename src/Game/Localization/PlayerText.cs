namespace Bistro.Game.Localization;

/// <summary>Makes text that players typed safe to show within the texts of the game.</summary>
public static class PlayerText
{
    private const string InvisibleJoiner = "\uFEFF";

    /// <summary>
    /// Keeps markup in a player's text from taking effect, so that nobody can send giant letters or false pictures to others. An invisible
    /// character after each "&lt;" keeps it from opening a tag.
    /// </summary>
    public static string Plain(string text) => text.Replace("<", "<" + InvisibleJoiner);
}
