namespace Bistro.Game.Localization;

/// Makes names, messages and search words fit to stand in a text of the game.
public static class PlayerText
{
    private const string InvisibleJoiner = "\uFEFF";

    /// Shows markup as the player typed it, so that nobody sends giant letters or false pictures to other players' screens.
    /// An invisible character after each "<" keeps it from opening a tag.
    public static string Plain(string text) => text.Replace("<", "<" + InvisibleJoiner);
}
