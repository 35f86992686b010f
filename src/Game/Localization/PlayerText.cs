namespace Bistro.Game.Localization;

/// <summary>Makes names, messages and search words fit to stand in a text of the game.</summary>
public static class PlayerText
{
    private const string InvisibleJoiner = "\uFEFF";

    /// <summary>
    /// Shows markup as the player typed it, so that nobody sends giant letters or false pictures to other players' screens.
    /// An invisible character after each "&lt;" keeps it from opening a tag.
    /// </summary>
    public static string Plain(string text) => text.Replace("<", "<" + InvisibleJoiner);
}
